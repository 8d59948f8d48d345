using Engine;

/// <summary>A line of subtitles. A second text can serve as its shadow.</summary>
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
