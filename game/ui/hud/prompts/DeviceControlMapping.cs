using System;
using Engine;

/// <summary>A control of a gamepad family. Families with similar buttons share their icons.</summary>
[Serializable]
public struct DeviceControlMapping(DeviceFamily style, DeviceControl type) : IEquatable<DeviceControlMapping>
{
    public DeviceFamily style = style;
    public DeviceControl type = type;

    public readonly bool Equals(DeviceControlMapping other) => type == other.type && Canonical(style) == Canonical(other.style);
    public override readonly bool Equals(object? other) => other is DeviceControlMapping mapping && Equals(mapping);
    public override readonly int GetHashCode() => (int)type | ((int)Canonical(style) << 16);

    private static DeviceFamily Canonical(DeviceFamily family) => family switch
    {
        DeviceFamily.Xbox360 or DeviceFamily.AppleMFi => DeviceFamily.XboxOne,
        DeviceFamily.PlayStation2 or DeviceFamily.PlayStation3 => DeviceFamily.PlayStation4,
        _ => family,
    };
}
