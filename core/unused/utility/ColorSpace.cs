namespace QuenbyCore.Utility;

/// <summary>The meaning of a colour's components. Hues are in degrees.</summary>
public enum ColorSpace
{
    Rgba = 0,
    Hsva = 1,
    Hsla = 2,
}
