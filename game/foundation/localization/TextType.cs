/// <summary>The purpose of a text.</summary>
public enum TextType
{
    Header = 0,
    Body = 1,
}
