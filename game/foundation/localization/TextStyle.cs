/// <summary>How a text stands out from what lies behind it.</summary>
public enum TextStyle
{
    Default = 0,
    Outline = 1,
    Shadow = 2,
    UI = 3,
    LargeOutline = 4,
}
