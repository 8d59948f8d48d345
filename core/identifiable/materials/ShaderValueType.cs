namespace QuenbyCore.Rendering;

/// <summary>The types of shader values. Save games contain the numbers.</summary>
public enum ShaderValueType
{
    Color = 0,
    Float = 1,
    Int = 2,
    Matrix = 3,
    Texture = 4,
    Vector = 5,
}
