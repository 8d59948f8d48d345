using System.Collections.Generic;

namespace Engine;

/// <summary>
/// The fonts of one script and role: font files in the order in which a character is looked for. What none of them has
/// is taken from the engine's other fonts.
/// </summary>
public sealed class FontAsset : DataAsset
{
    [Serialized] private string[] faces = [];
    [Serialized] private bool bold;
    [Serialized] private float lineHeight = 1f;
    [Serialized] private List<Sprite> sprites = [];

    /// <summary>An empty font, to be filled from a stored asset.</summary>
    public FontAsset()
    {
    }

    public FontAsset(string name, params string[] faces)
    {
        Name = name;
        this.faces = faces;
    }

    /// <summary>The names of the font files, without extension.</summary>
    public IReadOnlyList<string> Faces => faces;

    /// <summary>Thickens the letters where the script has no bold file of its own.</summary>
    public bool Bold
    {
        get => bold;
        init => bold = value;
    }

    /// <summary>The distance from line to line, as a share of what the font asks for.</summary>
    public float LineHeight
    {
        get => lineHeight;
        init => lineHeight = value;
    }

    /// <summary>The pictures that a text can name between its words.</summary>
    public IList<Sprite> Sprites => sprites;

    /// <summary>The engine's own font for running text of a script.</summary>
    public static FontAsset Body(FontScript script) => BuiltInFonts.Get(script, header: false);

    /// <summary>The engine's own font for titles of a script.</summary>
    public static FontAsset Header(FontScript script) => BuiltInFonts.Get(script, header: true);
}
