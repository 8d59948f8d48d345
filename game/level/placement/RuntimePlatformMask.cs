using System;
using Engine;

/// <summary>A set of platforms: the listed ones or all others.</summary>
[Serializable]
public struct RuntimePlatformMask
{
    /// <summary>Names as in <see cref="DeviceInfo.Platform"/>.</summary>
    public string[]? platforms;

    public Match match;

    public enum Match
    {
        IsPlatform = 0,
        IsNotPlatform = 1,
    }

    /// <summary>Whether the current platform belongs to the set.</summary>
    public readonly bool IsMatch =>
        (platforms is not null && Array.IndexOf(platforms, DeviceInfo.Platform) >= 0) != (match == Match.IsNotPlatform);
}
