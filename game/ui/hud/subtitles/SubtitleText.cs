using Engine;

/// <summary>One line of subtitles: a text, and perhaps its shadow.</summary>
public sealed class SubtitleText : Component
{
    public TextElement?[] texts = [];

    public string? Text
    {
        get => texts.Length > 0 ? texts[0].OrNull()?.Text : null;
        set
        {
            foreach (var text in texts)
                if (text.Exists()) text.Text = value ?? "";
        }
    }
}
