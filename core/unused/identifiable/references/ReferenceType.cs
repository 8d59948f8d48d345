namespace QuenbyCore.Reference;

/// <summary>The types of assets that saved states can refer to.</summary>
public enum ReferenceType
{
    None = 0,
    Texture = 1,
    Material = 2,
    SceneObject = 3,
    Object = 4,
}
