/*
 * Stores a colour as four consecutive bytes in the order r, g, b, a, and converts implicitly from
 * and to Color. The sequential layout makes the order of the fields part of the memory format, so
 * they can't be rearranged freely.
 */
using System;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A colour with four bytes, the format of textures and meshes.</summary>
[Serializable]
[StructLayout(LayoutKind.Sequential)]
public struct Color32 : IEquatable<Color32>
{
    public byte r;
    public byte g;
    public byte b;
    public byte a;

    public Color32(byte r, byte g, byte b, byte a = 255)
    {
        this.r = r;
        this.g = g;
        this.b = b;
        this.a = a;
    }

    /// <summary>
    /// Loses glow, because channels are clamped first: 1.5 becomes 255. A channel of 0.5 gives
    /// 127.5, is rounded to 128, and returns as about 0.502.
    /// </summary>
    public static implicit operator Color32(Color color) => new(ToByte(color.r), ToByte(color.g), ToByte(color.b), ToByte(color.a));
    public static implicit operator Color(Color32 color) => new(color.r / 255f, color.g / 255f, color.b / 255f, color.a / 255f);

    // Rounds half to even, like saved colours.
    private static byte ToByte(float value) => (byte)MathF.Round(Math.Clamp(value, 0f, 1f) * 255f);

    public static bool operator ==(Color32 a, Color32 b) => a.r == b.r && a.g == b.g && a.b == b.b && a.a == b.a;
    public static bool operator !=(Color32 a, Color32 b) => !(a == b);

    public readonly bool Equals(Color32 other) => this == other;
    public override readonly bool Equals(object? other) => other is Color32 color && Equals(color);
    public override readonly int GetHashCode() => HashCode.Combine(r, g, b, a);
    public override readonly string ToString() => $"RGBA({r}, {g}, {b}, {a})";
}
