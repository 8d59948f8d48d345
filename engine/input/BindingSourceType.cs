namespace Engine;

/// <summary>The type of a control: key, mouse button, gamepad control or touch control.</summary>
public enum BindingSourceType
{
    None = 0,
    Device = 1,
    Key = 2,
    Mouse = 3,
    UnknownDevice = 4,
    Touch = 5,
}
