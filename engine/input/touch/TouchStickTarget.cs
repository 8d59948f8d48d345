namespace Engine;

/// <summary>The controls that an on-screen stick operates.</summary>
public enum TouchStickTarget
{
    LeftStick,
    RightStick,
    DPad,
}
