namespace Engine;

/// <summary>A line of a laid out text: its width without the blanks at its end.</summary>
internal readonly record struct ShapedLine(float Width);
