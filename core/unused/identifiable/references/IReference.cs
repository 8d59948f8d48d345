using Engine;

namespace QuenbyCore.Reference;

/// <summary>A reference to an asset of one of four types; the values for the others are null.</summary>
public interface IReference
{
    ReferenceType Type { get; }
    Texture? TextureValue { get; }
    Material? MaterialValue { get; }
    SceneObject? SceneObjectValue { get; }
    EngineObject? ObjectValue { get; }
}
