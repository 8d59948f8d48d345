using System.Collections.Generic;

namespace Engine;

/// <summary>A text as the shaper has laid it out, in the units of its canvas. The lists are reused when the text changes.</summary>
internal sealed class ShapedText
{
    public List<ShapedGlyph> Glyphs { get; } = [];
    public List<ShapedCharacter> Characters { get; } = [];

    /// <summary>The width of each line without the blanks at its end.</summary>
    public List<float> LineWidths { get; } = [];

    /// <summary>The widest line.</summary>
    public float Width { get; set; }

    public float Height { get; set; }
    public float Ascent { get; set; }
    public float Descent { get; set; }
    public float LineHeight { get; set; }

    public void Clear()
    {
        Glyphs.Clear();
        LineWidths.Clear();
        Characters.Clear();
        Width = Height = 0f;
    }
}
