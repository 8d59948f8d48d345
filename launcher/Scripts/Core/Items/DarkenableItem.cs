using Engine;

namespace Quenby.Launcher;

/// <summary>Darkens an entry of the launcher: a news card while it isn't selected, or a game while its news isn't shown.</summary>
public sealed class DarkenableItem : Component
{
    [Serialized] internal DarkenMode _darkenMode;

    /// <summary>Controls the darkness; 1 is dark.</summary>
    [Serialized] internal Interpolator? _interpolator;

    private DownloadableItem? _downloadableItem;

    public enum DarkenMode
    {
        /// <summary>For news cards, which are bright only while they are selected.</summary>
        News = 0,

        /// <summary>For entries of games: the entry is dark unless the launcher shows the news of its game.</summary>
        Game = 1,
    }

    public void Initialize(DownloadableItem downloadableItem, LauncherView view)
    {
        _downloadableItem = downloadableItem;
        if (_darkenMode == DarkenMode.News) Navigation.SelectionChanged += selected => Darken(!ReferenceEquals(selected, Object));
        else view.ActiveGameChanged += game => Darken(game is null || !ReferenceEquals(game, _downloadableItem.Downloadable));
    }

    private void Darken(bool isDark) => _interpolator.OrNull()?.SetTarget(isDark);
}
