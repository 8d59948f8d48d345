/*
 * Sets the interpolator to 0 at once when its entry is emptied and moves it towards 1 when the
 * entry is presented.
 */
using Engine;

namespace Quenby.Launcher;

/// <summary>Fades in an entry of the launcher when it is ready.</summary>
public sealed class FadeableItem : Component
{
    [Serialized] internal Interpolator? _interpolator;

    public void Initialize(DownloadableItem downloadableItem) => downloadableItem.StateChanged += StateChanged;

    private void StateChanged(DownloadableItem.State state, IDownloadable? downloadable)
    {
        // SetDownloadable doesn't raise None when one item directly replaces another, so the value
        // is then kept.
        if (state == DownloadableItem.State.None) _interpolator.OrNull()?.SetT(0f);
        else if (state == DownloadableItem.State.Presenting) _interpolator.OrNull()?.SetTarget(1f);
    }
}
