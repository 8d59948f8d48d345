/// <summary>What a text is there for.</summary>
public enum TextType
{
    Header = 0,
    Body = 1,
}
