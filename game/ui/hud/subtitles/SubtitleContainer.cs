using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>The lines in which subtitles appear; the newest takes line 0.</summary>
public sealed class SubtitleContainer : Component
{
    private readonly SafeAction<bool> onSubtitleStateChanged = new();

    /// <summary>Whether any line has a text now.</summary>
    public event Action<bool> OnSubtitleStateChanged
    {
        add => onSubtitleStateChanged.Subscribe(value);
        remove => onSubtitleStateChanged.Unsubscribe(value);
    }

    public int Count => 0;

    public string? this[int line]
    {
        get => null;
        set { }
    }
}
