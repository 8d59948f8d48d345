using System;

namespace Engine;

/// <summary>An on-screen stick. The ring appears where the touch begins, and the knob follows the finger.</summary>
public class TouchStickControl : TouchControl
{
    private Vector2 ringPosition;
    private Vector2 value;

    // Set when the screen size changes during a touch. The touch's last position refers to the old size until the finger moves again.
    private bool isUprooted;

    // The touch that held the stick when the controls were hidden, and the ring's position.
    private (long Finger, Vector2 Ring)? lost;

    [field: Serialized] public TouchStickTarget Target { get; set; }
    [field: Serialized] public TouchSprite Ring { get; set; } = new() { Size = new Vector2(20f, 20f) };
    [field: Serialized] public TouchSprite Knob { get; set; } = new() { Size = new Vector2(10f, 10f) };

    /// <summary>The area in which a touch grabs the stick, in percent of the screen from its lower left corner.</summary>
    [field: Serialized] public Rect ActiveArea { get; set; } = new(0f, 0f, 50f, 100f);

    /// <summary>Maximum distance of the knob from the ring's centre, in percent of the screen's height.</summary>
    [field: Serialized] public float KnobRange { get; set; } = 7.5f;

    /// <summary>Whether the ring follows a finger that moves beyond the knob's range.</summary>
    [field: Serialized] public bool AllowDragging { get; set; }

    public override void CreateControl()
    {
        Ring.Build("Ring", Transform);
        Knob.Build("Stick", Transform);
    }

    public override void DestroyControl()
    {
        base.DestroyControl();
        Ring.Delete();
        Knob.Delete();
    }

    public override void ConfigureControl()
    {
        base.ConfigureControl();
        if (CurrentTouch is null) ResetPosition();
        else isUprooted = true;
    }

    /// <summary>Moves ring and knob back to their resting position.</summary>
    public void ResetPosition()
    {
        ringPosition = ScreenPosition;
        value = default;
        MovePictures();
    }

    public override void SubmitControlState(ulong updateTick, float deltaTime)
    {
        if (Target == TouchStickTarget.DPad)
        {
            Send(DeviceControl.DPadLeft, Math.Max(-value.x, 0f));
            Send(DeviceControl.DPadRight, Math.Max(value.x, 0f));
            Send(DeviceControl.DPadDown, Math.Max(-value.y, 0f));
            Send(DeviceControl.DPadUp, Math.Max(value.y, 0f));
            return;
        }

        Send(Target == TouchStickTarget.LeftStick ? DeviceControl.LeftStickX : DeviceControl.RightStickX, value.x);
        Send(Target == TouchStickTarget.LeftStick ? DeviceControl.LeftStickY : DeviceControl.RightStickY, value.y);
    }

    public override void TouchBegan(Touch touch)
    {
        var place = new Vector2(touch.Position.x / Display.Width, touch.Position.y / Display.Height) * 100f;
        if (CurrentTouch is not null || !ActiveArea.Contains(place)) return;
        // The ring is placed where the touch began, because a fast finger can already have moved in its first frame.
        ringPosition = touch.Position - touch.Movement;
        isUprooted = false;
        Follow(touch);
    }

    public override void TouchMoved(Touch touch) => Follow(touch);

    public override void TouchEnded(Touch touch)
    {
        lost = touch.HasEnded ? null : (touch.Id, ringPosition);
        base.TouchEnded(touch);
        ResetPosition();
    }

    /// <summary>
    /// Called for a touch that is still active when the controls are shown again. A touch that held the stick before continues as if
    /// nothing had happened; any other unused touch can grab the stick.
    /// </summary>
    internal bool TakeBack(Touch touch)
    {
        if (CurrentTouch is not null) return false;
        if (lost is { } before && before.Finger == touch.Id)
        {
            ringPosition = before.Ring;
            Follow(touch);
        }
        else if (!Touches.IsTaken(touch.Id))
        {
            TouchBegan(touch);
        }

        return CurrentTouch is not null;
    }

    /// <summary>
    /// Called when a new touch begins. Discards the remembered touch if it has the same identifier, because screens reuse identifiers for
    /// new touches.
    /// </summary>
    internal void Forget(long finger)
    {
        if (lost?.Finger == finger) lost = null;
    }

    internal override void Show(bool visible)
    {
        Ring.Show(visible);
        Knob.Show(visible);
    }

    private void Follow(Touch touch)
    {
        CurrentTouch = touch;
        var range = Pixels(KnobRange);
        if (isUprooted)
        {
            ringPosition = touch.Position - value * range;
            isUprooted = touch.Phase != TouchPhase.Moved;
        }

        value = range > 0f ? (touch.Position - ringPosition) / range : default;
        if (value.Length > 1f)
        {
            value = value.Normalized;
            if (AllowDragging) ringPosition = touch.Position - value * range;
        }

        MovePictures();
    }

    private void MovePictures()
    {
        Ring.Move(ringPosition - ScreenPosition);
        Knob.Move(ringPosition - ScreenPosition + value * Pixels(KnobRange));
    }
}
