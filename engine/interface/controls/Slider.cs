using System;

namespace Engine;

/// <summary>A control that selects a value from a range. The player drags it, or presses left and right while it is selected.</summary>
public class Slider : Selectable, IDragListener
{
    /// <summary>Change per step to the left or right, as a fraction of the range.</summary>
    private const float Step = 0.1f;

    /// <summary>Maximum number of notifications per change, in case listeners keep changing the value.</summary>
    private const int MostRounds = 10;

    [Serialized] private float min;
    [Serialized] private float max = 1f;
    [Serialized] private float value;
    [Serialized] private RectTransform? fill;
    [Serialized] private RectTransform? handle;
    [Serialized] private WiredCalls wired = new();
    private bool isTelling;
    private bool isHeld;

    /// <summary>The actions defined in the scene, which run before the listeners of <see cref="ValueChanged"/>.</summary>
    public WiredCalls Wired => wired;

    /// <summary>Raised whenever the value has changed, both by the player and by code.</summary>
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

    /// <summary>The value as a fraction of the range, from 0 to 1.</summary>
    public float NormalizedValue
    {
        get => max > min ? (value - min) / (max - min) : 0f;
        set => Value = min + (max - min) * Math.Clamp(value, 0f, 1f);
    }

    /// <summary>The bar from the left end of its parent to the current value.</summary>
    public RectTransform? Fill
    {
        get => fill.OrNull();
        set
        {
            fill = value;
            ShowValue();
        }
    }

    /// <summary>The handle, at the current value within its parent.</summary>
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

    /// <summary>
    /// Whether a position is on the track, including half of the handle's width beyond both ends. Pressing a label next to the track must
    /// not change the value.
    /// </summary>
    private bool IsOnTrack(float share)
    {
        var over = (Handle?.Rect.width ?? 0f) * 0.5f / Track.Rect.width + 0.01f;
        return share >= -over && share <= 1f + over;
    }

    /// <summary>
    /// Notifies all listeners. If one of them changes the value, for example to round it, all are notified again, so that each receives the
    /// final value.
    /// </summary>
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
