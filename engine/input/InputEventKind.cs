namespace Engine;

public enum InputEventKind
{
    DeviceAttached,
    DeviceDetached,

    /// <summary>A control of a gamepad has another value.</summary>
    Control,

    KeyDown,
    KeyUp,
    MouseMoved,
    MouseDown,
    MouseUp,
    MouseWheel,
    TouchScreenFound,
    TouchBegan,
    TouchMoved,
    TouchEnded,
    TouchCanceled,
    FocusGained,
    FocusLost,
}
