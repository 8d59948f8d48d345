using Engine;

namespace Quenby.Launcher;

/// <summary>An entry that keys, buttons, mouse and fingers can go to.</summary>
public sealed class HighlightableItem : Component, IPointerEnterListener, IPointerExitListener
{
    /// <summary>A finger that stays longer drags the row.</summary>
    private const float TAP_TIME_THRESHOLD = 0.2f;

    [Serialized] internal Interpolator? _highlightinterpolator;

    /// <summary>0 to 2, from the top of the screen.</summary>
    [Serialized] internal int _row;

    private float _tapTime;

    public int Row => _row;

    public void OnPointerEnter(PointerEvent data)
    {
        if (Touches.Count > 0)
        {
            // A finger enters when it comes and once more when it goes.
            var phase = Touches.Get(0).Phase;
            if (phase == TouchPhase.Began) _tapTime = Time.UnscaledNow;
            if (phase != TouchPhase.Ended || Time.UnscaledNow - _tapTime >= TAP_TIME_THRESHOLD) return;
        }

        Navigation.TryHighlight(Object);
    }

    /// <summary>The highlight stays until something else has it.</summary>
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
