/*
 * Pairs an asset with its type: the single-asset constructors fill one slot, leave the other three
 * null and derive the type. The primary constructor stores its arguments as given, so its caller
 * must keep type and slots consistent.
 */
using Engine;

namespace QuenbyCore.Reference;

public sealed class ObjectReference(EngineObject? objectValue, SceneObject? sceneObjectValue, Material? materialValue,
    Texture? textureValue, ReferenceType type) : IReference
{
    public ObjectReference(EngineObject? value) : this(value, null, null, null, TypeOf(value, ReferenceType.Object))
    {
    }

    public ObjectReference(SceneObject? template) : this(null, template, null, null, TypeOf(template, ReferenceType.SceneObject))
    {
    }

    public ObjectReference(Material? material) : this(null, null, material, null, TypeOf(material, ReferenceType.Material))
    {
    }

    public ObjectReference(Texture? texture) : this(null, null, null, texture, TypeOf(texture, ReferenceType.Texture))
    {
    }

    public ReferenceType Type { get; } = type;
    public Texture? TextureValue { get; } = textureValue;
    public Material? MaterialValue { get; } = materialValue;
    public SceneObject? SceneObjectValue { get; } = sceneObjectValue;
    public EngineObject? ObjectValue { get; } = objectValue;

    /// <summary>
    /// A missing asset gives None whatever type was asked for. This is decided once, at
    /// construction.
    /// </summary>
    private static ReferenceType TypeOf(EngineObject? asset, ReferenceType type) => asset.Exists() ? type : ReferenceType.None;
}
