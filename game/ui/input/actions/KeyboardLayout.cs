/// <summary>Determines the keys for movement. Keys are identified by their position, so the first value suits every keyboard.</summary>
public enum KeyboardLayout
{
    Qwerty = 0,
    Azerty = 1,
    Dvorak = 2,
}
