namespace Engine;

/// <summary>The kind of a binding or of an input.</summary>
public enum BindingSourceType
{
    None = 0,
    Device = 1,
    Key = 2,
    Mouse = 3,
    UnknownDevice = 4,
    Touch = 5,
}
