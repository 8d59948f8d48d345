using Engine;
using ControlType = Quenby.Launcher.VideoControl.ControlType;

namespace Quenby.Launcher;

/// <summary>The control bar of the video player. The first button plays and pauses.</summary>
public sealed partial class VideoViewer
{
    /// <summary>
    /// Index of the highlighted button. An index after the last button selects the first one, and a negative index selects the last one.
    /// </summary>
    public int ActiveControl
    {
        get => _activeControl;
        set
        {
            UpdateInteractTimer();
            if (_controls.Count == 0) return;
            var next = value < 0 ? _controls.Count - 1 : value >= _controls.Count ? 0 : value;
            if (next == _activeControl) return;
            _controls[_activeControl].Hover(false);
            _activeControl = next;
            _controls[next].Hover(true);
        }
    }

    public void Navigate(InputNavigation inputNavigation)
    {
        if (!isOpen) return;
        switch (inputNavigation)
        {
            case InputNavigation.Left: Step(-1); break;
            case InputNavigation.Right: Step(1); break;
            case InputNavigation.Select: PerformControlAction(_controls[_activeControl].ActiveControlType); break;
            case InputNavigation.Back: Exit(); break;
        }
    }

    public void TogglePause()
    {
        if (!_player.Exists()) return;
        ActiveControl = 0;
        PerformControlAction(_controls[0].ActiveControlType);
    }

    public void PerformControlAction(ControlType type)
    {
        if (!_player.Exists()) return;
        switch (type)
        {
            case ControlType.Play:
                _player.Play();
                _pauseDarkenInterpolator!.SetTarget(false);
                break;
            case ControlType.Pause:
                _player.Pause();
                _pauseDarkenInterpolator!.SetTarget(true);
                break;
            case ControlType.Mute: _player.SetTrackMuted(0, false); break;
            case ControlType.Unmute: _player.SetTrackMuted(0, true); break;
            case ControlType.Youtube: PerformYoutubeAction(_youtubeLink); break;
            case ControlType.Minimize: Exit(); break;
        }

        _controls[_activeControl].ChangeType();
        UpdateInteractTimer();
    }

    public void PerformYoutubeAction(string? youtubeLink)
    {
        if (!string.IsNullOrEmpty(youtubeLink)) _webHelper!.ParseLink(youtubeLink).Open();
    }

    public void ResetControls()
    {
        ActiveControl = 0;
        foreach (var control in _controls) control.ResetControl();
        _controls[0].Hover(true);
        UpdateInteractTimer();
    }

    /// <summary>Shows the control bar and restarts its time-out.</summary>
    public void UpdateInteractTimer()
    {
        // The click on the button that closes the video must not show the control bar again.
        if (!isOpen) return;
        _lastInteractTime = Time.UnscaledNow + _controlsBarHoldTime;
        _controlsInterpolator!.SetTarget(true);
    }

    /// <summary>Highlights the next button that isn't hidden for this video.</summary>
    private void Step(int direction)
    {
        ActiveControl = _activeControl + direction;
        if (!_controls[_activeControl].Object.ActiveSelf) ActiveControl = _activeControl + direction;
    }

    private void ControlPointerHover(VideoControl control, bool state)
    {
        if (state) ActiveControl = _controls.IndexOf(control);
    }

    private void ControlPointerClicked(VideoControl control) => PerformControlAction(control.ActiveControlType);

    /// <summary>Pauses the video when the player switches to another program.</summary>
    private void ApplicationFocusChanged(bool hasFocus)
    {
        if (_player.OrNull()?.IsPlaying == true) TogglePause();
    }
}
