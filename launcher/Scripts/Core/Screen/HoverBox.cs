/*
 * Shows or hides a text box through an interpolator and stores a hide deadline, which the frame
 * callback checks to close the box again.
 */
using Engine;

namespace Quenby.Launcher;

/// <summary>A tooltip that disappears after some time.</summary>
public sealed class HoverBox : Component
{
    [Serialized] internal TextElement? _text;
    [Serialized] internal Interpolator? _interpolator;
    [Serialized] internal float _hoverTime = 2f;
    private float _lastHoverTime = float.NegativeInfinity;

    /// <summary>A tooltip without text is never shown.</summary>
    public void SetActive(bool active, bool instant = false)
    {
        active &= _text.OrNull()?.Text.Length > 0;
        // Shown at time 10 with the default of 2, the box hides in the first frame after 12.
        // Negative infinity means no deadline, so the timed hide runs just once.
        _lastHoverTime = active ? Time.UnscaledNow + _hoverTime : float.NegativeInfinity;
        if (instant) _interpolator.OrNull()?.SetT(active ? 1f : 0f);
        else _interpolator.OrNull()?.SetTarget(active);
    }

    public void SetText(string text)
    {
        if (_text.Exists()) _text.Text = text;
    }

    protected override void OnCreated() => _interpolator.OrNull()?.SetT(0f);

    protected override void OnFrame()
    {
        if (_lastHoverTime > float.NegativeInfinity && Time.UnscaledNow > _lastHoverTime) SetActive(false);
    }
}
