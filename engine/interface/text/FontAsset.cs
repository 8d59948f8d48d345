using System.Collections.Generic;

namespace Engine;

/// <summary>
/// A font for one writing system and purpose. Its font files are searched for a character in order, followed by the engine's other fonts.
/// </summary>
public sealed class FontAsset : DataAsset
{
    [Serialized] private string[] faces = [];
    [Serialized] private bool bold;
    [Serialized] private float lineHeight = 1f;
    [Serialized] private List<Sprite> sprites = [];

    /// <summary>For loading a stored font, whose values are set afterwards.</summary>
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

    /// <summary>Whether letters are thickened, for writing systems without a bold font file.</summary>
    public bool Bold
    {
        get => bold;
        init => bold = value;
    }

    /// <summary>The distance between lines, as a factor of the font's own line height.</summary>
    public float LineHeight
    {
        get => lineHeight;
        init => lineHeight = value;
    }

    /// <summary>The sprites that can be used within a text.</summary>
    public IList<Sprite> Sprites => sprites;

    /// <summary>Returns the engine's font for body text.</summary>
    public static FontAsset Body(FontScript script) => BuiltInFonts.Get(script, header: false);

    /// <summary>Returns the engine's font for titles.</summary>
    public static FontAsset Header(FontScript script) => BuiltInFonts.Get(script, header: true);
}
