namespace Engine;

/// <summary>The controls of a gamepad. The numbers are stored with the button icons and in saved bindings, and must not change.</summary>
public enum DeviceControl
{
    None = 0,

    LeftStickUp = 1,
    LeftStickDown = 2,
    LeftStickLeft = 3,
    LeftStickRight = 4,
    LeftStickButton = 5,
    RightStickUp = 6,
    RightStickDown = 7,
    RightStickLeft = 8,
    RightStickRight = 9,
    RightStickButton = 10,
    DPadUp = 11,
    DPadDown = 12,
    DPadLeft = 13,
    DPadRight = 14,
    LeftTrigger = 15,
    RightTrigger = 16,
    LeftBumper = 17,
    RightBumper = 18,

    /// <summary>The bottom face button.</summary>
    Action1 = 19,

    /// <summary>The right face button.</summary>
    Action2 = 20,

    /// <summary>The left face button.</summary>
    Action3 = 21,

    /// <summary>The top face button.</summary>
    Action4 = 22,

    Back = 100,
    Start = 101,
    Select = 102,
    System = 103,
    Options = 104,
    Pause = 105,
    Menu = 106,
    Share = 107,
    Home = 108,
    View = 109,
    Power = 110,
    Capture = 111,
    Plus = 112,
    Minus = 113,

    /// <summary>
    /// Virtual button that counts as pressed while any of the buttons from <see cref="Back"/> to <see cref="Minus"/> is pressed.
    /// </summary>
    Command = 114,

    // Complete axes from -1 to 1. A binding to an axis responds to both directions.
    LeftStickX = 120,
    LeftStickY = 121,
    RightStickX = 122,
    RightStickY = 123,

    TouchPadButton = 130,
    TouchPadX = 131,
    TouchPadY = 132,

    // Additional buttons of known gamepads, and all buttons of unknown ones.
    Button0 = 140,
    Button1 = 141,
    Button2 = 142,
    Button3 = 143,
    Button4 = 144,
    Button5 = 145,
    Button6 = 146,
    Button7 = 147,
    Button8 = 148,
    Button9 = 149,
    Button10 = 150,
    Button11 = 151,
    Button12 = 152,
    Button13 = 153,
    Button14 = 154,
    Button15 = 155,
    Button16 = 156,
    Button17 = 157,
    Button18 = 158,
    Button19 = 159,
}
