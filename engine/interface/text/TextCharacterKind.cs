namespace Engine;

public enum TextCharacterKind
{
    Character,

    /// <summary>A sprite within the text, written as &lt;sprite=name&gt;.</summary>
    Sprite,
}
