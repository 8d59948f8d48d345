namespace Engine;

/// <summary>How a new colour meets the one that is there.</summary>
internal enum BlendMode
{
    None,

    /// <summary>Covers by its opacity.</summary>
    Alpha,

    /// <summary>The same for colours that have been multiplied by their opacity already, as whatever was drawn into a texture.</summary>
    Premultiplied,

    /// <summary>Adds light, by its opacity.</summary>
    Additive,

    /// <summary>Darkens like a tinted foil.</summary>
    Multiply,

    /// <summary>The shader gives a second colour, which says how much stays of what is there.</summary>
    Twofold,
}
