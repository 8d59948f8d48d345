using Engine;

namespace QuenbyCore.Reference;

/// <summary>A reference to an asset of one of four types. The values for the other types are null.</summary>
public interface IReference
{
    ReferenceType Type { get; }
    Texture? TextureValue { get; }
    Material? MaterialValue { get; }
    SceneObject? SceneObjectValue { get; }
    EngineObject? ObjectValue { get; }
}
