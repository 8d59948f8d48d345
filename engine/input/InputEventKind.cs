namespace Engine;

public enum InputEventKind
{
    DeviceAttached,
    DeviceDetached,

    /// <summary>The value of a gamepad control has changed.</summary>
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
