namespace Engine;

/// <summary>What a stick on the screen drives.</summary>
public enum TouchStickTarget
{
    LeftStick,
    RightStick,
    DPad,
}
