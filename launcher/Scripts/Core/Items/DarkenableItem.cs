using Engine;

namespace Quenby.Launcher;

/// <summary>Darkens what is not meant now.</summary>
public sealed class DarkenableItem : Component
{
    [Serialized] internal DarkenMode _darkenMode;

    /// <summary>1 is dark.</summary>
    [Serialized] internal Interpolator? _interpolator;

    private DownloadableItem? _downloadableItem;

    public enum DarkenMode
    {
        /// <summary>Clear while it is selected.</summary>
        News = 0,

        /// <summary>Clear while its game is shown.</summary>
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
