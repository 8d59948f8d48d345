using System;

namespace Engine;

/// <summary>Chooses a value from a range: dragged with the pointer, or moved with left and right while selected.</summary>
public class Slider : Selectable, IDragListener
{
    /// <summary>A step to the left or right, as a share of the range.</summary>
    private const float Step = 0.1f;

    /// <summary>Listeners that never agree on a value are stopped.</summary>
    private const int MostRounds = 10;

    [Serialized] private float min;
    [Serialized] private float max = 1f;
    [Serialized] private float value;
    [Serialized] private RectTransform? fill;
    [Serialized] private RectTransform? handle;
    [Serialized] private WiredCalls wired = new();
    private bool isTelling;
    private bool isHeld;

    /// <summary>What the scene wants to happen when the value changes; it comes before the listeners.</summary>
    public WiredCalls Wired => wired;

    /// <summary>Raised whenever the value is another, whoever has changed it.</summary>
    public event Action<float>? ValueChanged;

    public float Min
    {
        get => min;
        set
        {
            min = value;
            Value = this.value;
            ShowValue();
        }
    }

    public float Max
    {
        get => max;
        set
        {
            max = value;
            Value = this.value;
            ShowValue();
        }
    }

    public float Value
    {
        get => value;
        set
        {
            var clamped = MathF.Max(MathF.Min(value, max), min);
            if (clamped == this.value) return;
            this.value = clamped;
            ShowValue();
            if (!isTelling) Tell();
        }
    }

    /// <summary>The value as a share of the range.</summary>
    public float NormalizedValue
    {
        get => max > min ? (value - min) / (max - min) : 0f;
        set => Value = min + (max - min) * Math.Clamp(value, 0f, 1f);
    }

    /// <summary>Reaches from the left end of its parent to the value.</summary>
    public RectTransform? Fill
    {
        get => fill.OrNull();
        set
        {
            fill = value;
            ShowValue();
        }
    }

    /// <summary>Stands at the value in its parent.</summary>
    public RectTransform? Handle
    {
        get => handle.OrNull();
        set
        {
            handle = value;
            ShowValue();
        }
    }

    public override void OnMove(MoveEvent data)
    {
        if (data.Used || !IsInteractable || data.Direction is not (MoveDirection.Left or MoveDirection.Right)) return;
        data.Used = true;
        Value += (max - min) * (data.Direction == MoveDirection.Left ? -Step : Step);
    }

    public override void OnPointerDown(PointerEvent data)
    {
        base.OnPointerDown(data);
        isHeld = FindShare(data) is { } share && IsOnTrack(share);
        Follow(data);
    }

    public void OnDragBegin(PointerEvent data) => Follow(data);
    public void OnDrag(PointerEvent data) => Follow(data);

    public void OnDragEnd(PointerEvent data)
    {
    }

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        ShowValue();
    }

    private RectTransform Track => (Handle ?? Fill)?.Parent as RectTransform ?? (RectTransform)Transform;

    private void Follow(PointerEvent data)
    {
        if (isHeld && data.Button == MouseControl.LeftButton && IsInteractable && FindShare(data) is { } share) NormalizedValue = share;
    }

    private float? FindShare(PointerEvent data) =>
        Track is { Rect: { width: > 0f } area } track && Canvases.TryGetLocalPoint(track, data.Position, out var point)
            ? (point.x - area.x) / area.width : null;

    /// <summary>The handle may stand half over the ends. Whoever presses a label beside the track means no value.</summary>
    private bool IsOnTrack(float share)
    {
        var over = (Handle?.Rect.width ?? 0f) * 0.5f / Track.Rect.width + 0.01f;
        return share >= -over && share <= 1f + over;
    }

    /// <summary>Who hears of the value may move it to the next stop; then all hear once more, and the last
    /// word is true for everybody.</summary>
    private void Tell()
    {
        isTelling = true;
        for (var round = 0; round < MostRounds; round++)
        {
            var told = value;
            if (wired.calls.Count > 0) wired.Invoke();
            ValueChanged.CallEach(told);
            if (told == value) break;
        }

        isTelling = false;
    }

    private void ShowValue()
    {
        var at = NormalizedValue;
        if (Fill is { } bar) bar.AnchorMax = new Vector2(at, bar.AnchorMax.y);
        if (Handle is not { } knob) return;
        knob.AnchorMin = new Vector2(at, knob.AnchorMin.y);
        knob.AnchorMax = new Vector2(at, knob.AnchorMax.y);
    }
}
