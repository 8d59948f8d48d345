using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>The lines of the subtitles, with the newest text first.</summary>
public sealed class SubtitleContainer : Component
{
    public SubtitleText?[] subtitles = [];

    private readonly SafeAction<bool> onSubtitleStateChanged = new();

    /// <summary>Raised after every change, with true if any line has a text.</summary>
    public event Action<bool> OnSubtitleStateChanged
    {
        add => onSubtitleStateChanged.Subscribe(value);
        remove => onSubtitleStateChanged.Unsubscribe(value);
    }

    public int Count => subtitles.Length;
    public bool SubtitlesInUse => Array.Exists(subtitles, static line => !string.IsNullOrEmpty(line.OrNull()?.Text));

    public string? this[int line]
    {
        get => subtitles[line].OrNull()?.Text;
        set
        {
            if (subtitles[line] is { } shown && shown.Exists()) shown.Text = value;
            onSubtitleStateChanged.Invoke(SubtitlesInUse);
        }
    }
}
