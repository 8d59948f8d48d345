/// <summary>Which keys walk. The engine knows keys by their place, so the first fits every keyboard.</summary>
public enum KeyboardLayout
{
    Qwerty = 0,
    Azerty = 1,
    Dvorak = 2,
}
