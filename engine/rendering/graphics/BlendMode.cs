namespace Engine;

internal enum BlendMode
{
    None,

    /// <summary>Covers the existing colour according to the new colour's alpha.</summary>
    Alpha,

    /// <summary>
    /// Like <see cref="Alpha"/>, for colours that are already multiplied by their alpha, such as anything drawn into a texture.
    /// </summary>
    Premultiplied,

    /// <summary>Adds the new colour, multiplied by its alpha.</summary>
    Additive,

    /// <summary>Darkens the existing colour like a tinted foil.</summary>
    Multiply,

    /// <summary>Dual-source blending: the shader's second output colour determines how much of the existing colour remains.</summary>
    Twofold,
}
