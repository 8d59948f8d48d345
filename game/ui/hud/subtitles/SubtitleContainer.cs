using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>The lines in which subtitles are shown; the newest one stands in the first.</summary>
public sealed class SubtitleContainer : Component
{
    public SubtitleText?[] subtitles = [];

    private readonly SafeAction<bool> onSubtitleStateChanged = new();

    /// <summary>Tells after every change whether any line has a text.</summary>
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
