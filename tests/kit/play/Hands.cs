using System.Collections.Generic;
using Engine;

namespace Vimbrel.Tests.Kit;

/// <summary>What a player holds: a gamepad, unless it says otherwise.</summary>
public abstract class Hands
{
    /// <summary>Leads the hero, to the right and away, at most at full speed.</summary>
    public abstract void Steer(Vector3 way);

    /// <summary>Holds a button down, or lets it go.</summary>
    public abstract void Button(DeviceControl button, bool isDown);
}

public sealed class PadHands(FakeInput input) : Hands
{
    private readonly long pad = input.Attach();

    public override void Steer(Vector3 way)
    {
        input.Set(pad, DeviceControl.LeftStickX, way.x);
        input.Set(pad, DeviceControl.LeftStickY, way.z);
    }

    public override void Button(DeviceControl button, bool isDown) => input.Set(pad, button, isDown ? 1f : 0f);
}

/// <summary>Two thumbs on a touch screen. They know the controls by their places, wherever the player has them.</summary>
public sealed class Thumbs(FakeInput input) : Hands
{
    private readonly Dictionary<DeviceControl, Vector2> pressed = [];
    private Vector2? stick;

    // Each touch is another one to the machine.
    private long stickFinger = 1000;
    private bool isTapping;

    public override void Steer(Vector3 way)
    {
        if (way == default)
        {
            if (stick is { } held) input.EndTouch(stickFinger, held);
            stick = null;
            return;
        }

        if (Find(TouchControlType.TouchStick) is not { } middle)
        {
            Tap();
            return;
        }

        // The knob goes 11 percent of the screen's height at most.
        var place = middle + new Vector2(way.x, way.z) * (0.11f * Display.Height);
        if (stick is null) input.Touch(++stickFinger, middle);
        input.MoveTouch(stickFinger, place);
        stick = place;
    }

    public override void Button(DeviceControl button, bool isDown)
    {
        var finger = 10 + (long)button;
        if (!isDown)
        {
            if (pressed.Remove(button, out var held)) input.EndTouch(finger, held);
            return;
        }

        // Where there are no controls, a tap anywhere leads on.
        var place = Find(TypeOf(button)) ?? new Vector2(Display.Width, Display.Height) * 0.5f;
        if (pressed.TryAdd(button, place)) input.Touch(finger, place);
    }

    /// <summary>The first touch brings the controls.</summary>
    private void Tap()
    {
        const long finger = 5;
        var place = new Vector2(Display.Width, Display.Height) * 0.5f;
        if (!isTapping) input.Touch(finger, place);
        else input.EndTouch(finger, place);
        isTapping = !isTapping;
    }

    private static Vector2? Find(TouchControlType type) =>
        InputManager.TouchEnabled && InputManager.GetTouchControl(type) is { Control: { IsActiveAndEnabled: true } control }
            ? control.ScreenPosition : null;

    private static TouchControlType TypeOf(DeviceControl button) => button switch
    {
        DeviceControl.Action2 => TouchControlType.Dodge,
        DeviceControl.Action3 => TouchControlType.Attack,
        DeviceControl.Action4 => TouchControlType.Inventory,
        DeviceControl.Start => TouchControlType.Pause,
        _ => PlayerManager.IsInventoryOpen ? TouchControlType.UseInventoryItem : TouchControlType.Interact,
    };
}
