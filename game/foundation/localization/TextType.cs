/// <summary>
/// Selects the font, including the Latin fallback when loading one fails.
/// </summary>
public enum TextType
{
    Header = 0,
    Body = 1,
}
