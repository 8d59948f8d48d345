using System;
using System.Threading.Tasks;
using Engine;

namespace Quenby.Launcher;

/// <summary>
/// An entry of the launcher that shows a game or news item, hidden until the item has been downloaded. Other components show the icon,
/// texts and image, and are notified of the entry's state.
/// </summary>
public sealed class DownloadableItem : Component
{
    [Serialized] internal IconItem? _iconItem;
    [Serialized] internal TextItem? _textItem;
    [Serialized] internal VisualItem? _visualItem;
    [Serialized] internal DarkenableItem? _darkenableItem;
    [Serialized] internal FadeableItem? _fadeableItem;
    private IDownloadable? _downloadable;
    private State _currentState;

    public event Action<State, IDownloadable?>? StateChanged;

    public enum State
    {
        None = 0,
        Added = 1,
        Downloading = 2,
        Completed = 3,
        Presenting = 4,
        Failed = 5,
    }

    public State CurrentState
    {
        get => _currentState;
        set
        {
            if (_currentState == value) return;
            _currentState = value;
            foreach (var listener in Delegate.EnumerateInvocationList(StateChanged)) listener(value, _downloadable);
        }
    }

    public IDownloadable? Downloadable => _downloadable;
    public bool IsReady => _downloadable?.IsReady == true;
    public bool Selectable => Get<SelectableItem>() is not null;
    public bool Highlightable => Get<HighlightableItem>() is not null;

    public void Initialize(LauncherView view)
    {
        _textItem.OrNull()?.Initialize(this);
        _visualItem.OrNull()?.Initialize(this);
        _iconItem.OrNull()?.Initialize(this);
        _darkenableItem.OrNull()?.Initialize(this, view);
        _fadeableItem.OrNull()?.Initialize(this);
    }

    /// <summary>
    /// Shows an item when its images have been downloaded; null hides the entry. Only the item of the last call is shown.
    /// </summary>
    public async Task SetDownloadable(IDownloadable? downloadable)
    {
        if (downloadable is not null)
        {
            (_downloadable as IDisposable)?.Dispose();
            // The state is reset for a new item, so that the other components are notified about all of this item's states.
            if (!ReferenceEquals(_downloadable, downloadable)) _currentState = State.None;
        }

        _downloadable = downloadable;
        if (downloadable is null)
        {
            CurrentState = State.None;
            Object.SetActive(false);
            return;
        }

        Object.SetActive(false);
        CurrentState = State.Downloading;
        await downloadable.Download();
        if (IsDestroyed || !ReferenceEquals(_downloadable, downloadable)) return;
        CurrentState = State.Completed;
        Object.SetActive(true);
        CurrentState = State.Presenting;
    }

    protected override void OnStart()
    {
        if (_currentState == State.None) Object.SetActive(false);
    }
}
