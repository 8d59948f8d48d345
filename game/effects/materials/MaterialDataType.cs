/// <summary>The types of material properties. Levels store the numeric values.</summary>
public enum MaterialDataType
{
    Color = 0,
    Float = 1,
    Int = 2,
    Matrix = 3,
    Texture = 4,
    Vector = 5,
}
