using System.Collections.Generic;
using Engine;

namespace Vimbrel.Tests.Kit;

/// <summary>The input device of a simulated player.</summary>
public abstract class Hands
{
    /// <summary>Moves the hero in a direction: x to the right, z away from the camera. Length 1 is full speed.</summary>
    public abstract void Steer(Vector3 way);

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

/// <summary>Simulates two thumbs on a touch screen. Controls are found by their current positions, because players can move them.</summary>
public sealed class Thumbs(FakeInput input) : Hands
{
    private readonly Dictionary<DeviceControl, Vector2> pressed = [];
    private Vector2? stick;

    // Identifier of the touch on the stick. The system gives each touch a new one.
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

        // The stick can be moved by at most 11 percent of the screen's height.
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

        // If no touch controls are shown, a tap anywhere on the screen continues.
        var place = Find(TypeOf(button)) ?? new Vector2(Display.Width, Display.Height) * 0.5f;
        if (pressed.TryAdd(button, place)) input.Touch(finger, place);
    }

    /// <summary>Touches the screen until the next call. The first touch makes the controls appear.</summary>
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
