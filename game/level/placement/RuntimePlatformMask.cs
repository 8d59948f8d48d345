using System;
using Engine;

/// <summary>Some of the systems on which the game runs, or all others.</summary>
[Serializable]
public struct RuntimePlatformMask
{
    /// <summary>Named as <see cref="DeviceInfo.Platform"/> names them.</summary>
    public string[]? platforms;

    public Match match;

    public enum Match
    {
        IsPlatform = 0,
        IsNotPlatform = 1,
    }

    /// <summary>Whether the running system is meant.</summary>
    public readonly bool IsMatch =>
        (platforms is not null && Array.IndexOf(platforms, DeviceInfo.Platform) >= 0) != (match == Match.IsNotPlatform);
}
