namespace QuenbyCore.Rendering;

/// <summary>Save games contain these numbers.</summary>
public enum ShaderValueType
{
    Color = 0,
    Float = 1,
    Int = 2,
    Matrix = 3,
    Texture = 4,
    Vector = 5,
}
