using Engine;

namespace Quenby.Launcher;

/// <summary>An entry of the launcher that can be highlighted by keyboard, gamepad, mouse or touch.</summary>
public sealed class HighlightableItem : Component, IPointerEnterListener, IPointerExitListener
{
    /// <summary>Maximum duration of a tap in seconds. A longer touch scrolls the row instead.</summary>
    private const float TAP_TIME_THRESHOLD = 0.2f;

    [Serialized] internal Interpolator? _highlightinterpolator;

    /// <summary>The row of the entry on the screen, from 0 (top) to 2.</summary>
    [Serialized] internal int _row;

    private float _tapTime;

    public int Row => _row;

    public void OnPointerEnter(PointerEvent data)
    {
        if (Touches.Count > 0)
        {
            // On a touch screen, this event is raised at the start and at the end of a touch. Only the end of a short touch highlights the
            // entry.
            var phase = Touches.Get(0).Phase;
            if (phase == TouchPhase.Began) _tapTime = Time.UnscaledNow;
            if (phase != TouchPhase.Ended || Time.UnscaledNow - _tapTime >= TAP_TIME_THRESHOLD) return;
        }

        Navigation.TryHighlight(Object);
    }

    /// <summary>Does nothing, because an entry stays highlighted until another entry is highlighted.</summary>
    public void OnPointerExit(PointerEvent data)
    {
    }

    protected override void OnCreated()
    {
        Navigation.HighlightChanged += HighlightChanged;
        HighlightChanged(Navigation.Highlight);
    }

    private void HighlightChanged(SceneObject? highlighted) =>
        _highlightinterpolator.OrNull()?.SetTarget(ReferenceEquals(highlighted, Object));
}
