using System.Collections.Generic;

namespace Engine;

/// <summary>A text as the shaper has laid it out, in the units of its canvas. The lists are reused when the text changes.</summary>
internal sealed class ShapedText
{
    public List<ShapedGlyph> Glyphs { get; } = [];
    public List<ShapedLine> Lines { get; } = [];
    public List<ShapedCharacter> Characters { get; } = [];

    /// <summary>The widest line.</summary>
    public float Width { get; set; }

    public float Height { get; set; }
    public float Ascent { get; set; }
    public float Descent { get; set; }
    public float LineHeight { get; set; }

    public void Clear()
    {
        Glyphs.Clear();
        Lines.Clear();
        Characters.Clear();
        Width = Height = 0f;
    }
}
