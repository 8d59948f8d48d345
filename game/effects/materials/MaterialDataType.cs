/// <summary>The kinds of values that a material keeps. Levels hold the numbers.</summary>
public enum MaterialDataType
{
    Color = 0,
    Float = 1,
    Int = 2,
    Matrix = 3,
    Texture = 4,
    Vector = 5,
}
