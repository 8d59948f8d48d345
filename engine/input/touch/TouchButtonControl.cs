/*
 * Holds a touch that begins inside the button's rectangle and sends 1 to the target until it ends,
 * even if the finger slides off.
 */
using System;

namespace Engine;

public class TouchButtonControl : TouchControl
{
    [field: Serialized] public DeviceControl Target { get; set; } = DeviceControl.Action1;
    [field: Serialized] public TouchSprite Button { get; set; } = new();
    public bool IsPressed => CurrentTouch is not null;

    public override void CreateControl() => Button.Build("Button", Transform);

    public override void DestroyControl()
    {
        // Ends a held touch, which sends 0 so the target isn't left pressed.
        base.DestroyControl();
        Button.Delete();
    }

    public override void SubmitControlState(ulong updateTick, float deltaTime) => Send(Target, IsPressed ? 1f : 0f);

    public override void TouchBegan(Touch touch)
    {
        var from = touch.Position - ScreenPosition;
        // With size 15 and a screen 1000 pixels high, the button reaches 75 pixels from its
        // centre.
        if (!IsPressed && Math.Abs(from.x) <= Pixels(Button.Size.x) * 0.5f && Math.Abs(from.y) <= Pixels(Button.Size.y) * 0.5f)
            CurrentTouch = touch;
    }

    internal override void Show(bool visible) => Button.Show(visible);
}
