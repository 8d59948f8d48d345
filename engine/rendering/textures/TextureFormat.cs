namespace Engine;

public enum TextureFormat
{
    /// <summary>Four bytes: red, green, blue, alpha.</summary>
    Rgba32,

    /// <summary>One byte for alpha. The colour is always white.</summary>
    Alpha8,

    /// <summary>Four half-precision floats, which can store colours above 1.</summary>
    RgbaHalf,

    RgbaFloat,
}
