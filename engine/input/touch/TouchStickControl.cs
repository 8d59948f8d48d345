using System;

namespace Engine;

/// <summary>A stick on the screen: the ring comes to the finger, the knob follows it.</summary>
public class TouchStickControl : TouchControl
{
    private Vector2 ringPosition;
    private Vector2 value;

    // On a screen of another size the finger's last place says nothing, until it moves again.
    private bool isUprooted;

    // The finger that held the stick when it went, and where the ring stood then.
    private (long Finger, Vector2 Ring)? lost;

    [field: Serialized] public TouchStickTarget Target { get; set; }
    [field: Serialized] public TouchSprite Ring { get; set; } = new() { Size = new Vector2(20f, 20f) };
    [field: Serialized] public TouchSprite Knob { get; set; } = new() { Size = new Vector2(10f, 10f) };

    /// <summary>Where a touch grabs the stick, in percent of the screen from its lower left corner.</summary>
    [field: Serialized] public Rect ActiveArea { get; set; } = new(0f, 0f, 50f, 100f);

    /// <summary>How far the knob moves, in percent of the screen's height.</summary>
    [field: Serialized] public float KnobRange { get; set; } = 7.5f;

    /// <summary>The ring follows a finger that goes further than the knob can.</summary>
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

    /// <summary>Puts ring and knob back to where they rest.</summary>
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
        // A quick thumb has moved before the first frame sees it.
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
    /// A thumb that stayed where it was while the stick was away holds it again, as if nothing had been; so does one that came meanwhile.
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

    /// <summary>Screens number their fingers anew: one that touches again is another.</summary>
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
