/*
 * Cycles a button through its configured functions and shows the icon and hover text of the
 * current one. Clicks and hovering are only raised as events; VideoViewer carries out the function
 * and then calls back ChangeType and Hover. Each change of function goes through
 * ActiveControlType, which starts UpdateIcon without waiting for it.
 */
using System;
using System.Collections.Generic;
using System.Threading.Tasks;
using Engine;

namespace Quenby.Launcher;

/// <summary>A button of the video player. Each click switches to its next function, such as from play to pause.</summary>
public sealed partial class VideoControl : Component, IPointerEnterListener, IPointerExitListener, IPointerClickListener
{
    /// <summary>
    /// The icon is a name for IconUtility, the text a key for Localizations. For sound the two
    /// differ: the icon shows the state, the text what a click does. Mute has the text "unmute",
    /// and VideoViewer then unmutes the track.
    /// </summary>
    private static readonly Dictionary<ControlType, (string Icon, string Text)> Signs = new()
    {
        [ControlType.Play] = ("play", "play"),
        [ControlType.Pause] = ("pause", "pause"),
        [ControlType.Mute] = ("mute", "unmute"),
        [ControlType.Unmute] = ("unmute", "mute"),
        [ControlType.Youtube] = ("youtube", "youtube"),
        [ControlType.Minimize] = ("minimize", "minimize"),
    };

    [Serialized] internal Interpolator? _colorInterpolator;

    /// <summary>The button's functions in order, starting with the initial one.</summary>
    [Serialized] internal List<ControlType> _controls = [];

    [Serialized] internal RawImage? _image;
    [Serialized] internal AspectRatioFitter? _aspectRatioFitter;
    [Serialized] internal HoverBox? _hoverBox;
    private ControlType activeControlType;
    private bool _youtubeActive;

    public event Action<VideoControl>? PointerClicked;
    public event Action<VideoControl, bool>? PointerHover;

    public ControlType ActiveControlType
    {
        get => activeControlType;
        set
        {
            // Must be stored before the update starts, because UpdateIcon compares its argument
            // with this field after the download and drops an outdated icon.
            activeControlType = value;
            UpdateIcon(value).Forget();
        }
    }

    /// <summary>Whether the video is also on an external website. If not, the button that opens it is hidden.</summary>
    public bool YoutubeActive
    {
        get => _youtubeActive;
        set
        {
            _youtubeActive = value;
            // Only a button that has the Youtube function is shown or hidden here; the others just
            // store the value.
            if (_controls.Contains(ControlType.Youtube)) Object.SetActive(value);
        }
    }

    public async Task UpdateIcon(ControlType value)
    {
        var (icon, text) = Signs[value];
        _hoverBox.OrNull()?.SetText(Localizations.GetString(text) ?? "");
        var visual = await IconUtility.GetIcon(icon);
        // The button's function may have changed during the download.
        if (value != activeControlType || visual?.Texture is not { } texture || !_image.Exists()) return;
        _image.Texture = texture;
        if (_aspectRatioFitter.Exists()) _aspectRatioFitter.AspectRatio = Utils.GetAspectRatio(texture);
    }

    /// <summary>
    /// With Play and Pause, Pause at index 1 leads to (1 + 1) % 2 = 0, so Play. A function that
    /// isn't in the list gives -1 and thus the first entry. The list must not be empty, as the
    /// remainder by zero throws.
    /// </summary>
    public void ChangeType() => ActiveControlType = _controls[(_controls.IndexOf(activeControlType) + 1) % _controls.Count];

    public void Hover(bool active)
    {
        _hoverBox.OrNull()?.SetActive(active);
        _colorInterpolator.OrNull()?.SetTarget(active);
    }

    public void ResetControl()
    {
        _colorInterpolator.OrNull()?.SetT(0f);
        ActiveControlType = _controls[0];
        _hoverBox.OrNull()?.SetActive(false, instant: true);
    }

    public void OnPointerEnter(PointerEvent data) => PointerHover?.Invoke(this, true);
    public void OnPointerExit(PointerEvent data) => PointerHover?.Invoke(this, false);
    public void OnPointerClick(PointerEvent data) => PointerClicked?.Invoke(this);
}
