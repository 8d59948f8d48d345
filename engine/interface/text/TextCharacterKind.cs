namespace Engine;

public enum TextCharacterKind
{
    Character,

    /// <summary>A picture between the words, written as &lt;sprite=name&gt;.</summary>
    Sprite,
}
