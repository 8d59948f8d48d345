/// <summary>Effect that makes a text stand out from its background.</summary>
public enum TextStyle
{
    Default = 0,
    Outline = 1,
    Shadow = 2,
    UI = 3,
    LargeOutline = 4,
}
