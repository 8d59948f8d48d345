using System.Collections.Generic;

namespace Engine;

/// <summary>The result of the text layout, in units of the canvas. The lists are reused when the text changes.</summary>
internal sealed class ShapedText
{
    public List<ShapedGlyph> Glyphs { get; } = [];
    public List<ShapedCharacter> Characters { get; } = [];

    /// <summary>The width of each line, without spaces at its end.</summary>
    public List<float> LineWidths { get; } = [];

    /// <summary>The width of the widest line.</summary>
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
