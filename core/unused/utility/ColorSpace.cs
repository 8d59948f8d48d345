namespace QuenbyCore.Utility;

/// <summary>What the numbers of a colour mean. Hues are in degrees.</summary>
public enum ColorSpace
{
    Rgba = 0,
    Hsva = 1,
    Hsla = 2,
}
