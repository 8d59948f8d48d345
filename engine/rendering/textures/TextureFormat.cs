namespace Engine;

/// <summary>How texels are stored.</summary>
public enum TextureFormat
{
    /// <summary>Four bytes: red, green, blue, opacity.</summary>
    Rgba32,

    /// <summary>One byte of opacity; the colour reads white.</summary>
    Alpha8,

    /// <summary>Four half floats: colours above 1 stay.</summary>
    RgbaHalf,

    /// <summary>Four floats.</summary>
    RgbaFloat,
}
