using Engine;

namespace QuenbyCore.Reference;

/// <summary>One asset of one of four kinds; the values of the other kinds are empty.</summary>
public interface IReference
{
    ReferenceType Type { get; }
    Texture? TextureValue { get; }
    Material? MaterialValue { get; }
    SceneObject? SceneObjectValue { get; }
    EngineObject? ObjectValue { get; }
}
