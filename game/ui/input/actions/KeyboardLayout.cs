/// <summary>
/// The keyboard layout, which determines the keys for movement. Keys are identified by their position and not by their letter, so the first
/// value works with every keyboard.
/// </summary>
public enum KeyboardLayout
{
    Qwerty = 0,
    Azerty = 1,
    Dvorak = 2,
}
