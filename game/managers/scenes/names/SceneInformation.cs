/*
 * Describes a point at up to three levels of detail, by which the maps find a route and its
 * direction. The fields are read through nullable properties that turn unset values into null, and
 * the comparisons use these properties. HasSimilarities needs just one shared value, while Equals
 * needs all three to agree.
 */
using System;
using Engine;
using QuenbyCore.Assets;

/// <summary>A point on a map, defined by an entry point, a scene, a world, or several of them. Unset values match nothing.</summary>
[Serializable]
public struct SceneInformation : IEquatable<SceneInformation>
{
    [Serialized] private SceneEntryPoint _entryPoint;
    [Serialized] private SceneIdentifier _scene;
    [Serialized] private World _world;

    public SceneInformation(SceneMapping? mapping) : this(mapping.ToEntrypoint(), mapping.ToSceneIdentifier(), mapping.ToWorld())
    {
    }

    public SceneInformation(SceneIdentifier scene) : this(SceneEntryPoint.Splash, scene, default)
    {
    }

    public SceneInformation(SceneEntryPoint entryPoint, SceneIdentifier scene, World world)
    {
        _entryPoint = entryPoint;
        _scene = scene;
        _world = world;
    }

    /// <summary>
    /// Splash counts as unset, so a point constructed from a scene alone never matches by entry
    /// point.
    /// </summary>
    public readonly SceneEntryPoint? entryPoint => _entryPoint is <= 0 or SceneEntryPoint.Splash ? null : _entryPoint;
    public readonly SceneIdentifier? scene => _scene == default ? null : _scene;
    public readonly World? world => _world == World.None ? null : _world;

    /// <summary>
    /// Without the null check, two unset worlds would be equal and unrelated points would match.
    /// </summary>
    public readonly bool Contains(World? other) => other is not null && other == world;
    public readonly bool Contains(SceneIdentifier? other) => other is not null && other == scene;
    public readonly bool Contains(SceneEntryPoint? other) => other is not null && other == entryPoint;

    /// <summary>Returns whether the world, the scene or the entry point is the same in both objects.</summary>
    public readonly bool HasSimilarities(SceneInformation other) =>
        Contains(other.world) || Contains(other.scene) || Contains(other.entryPoint);

    /// <summary>
    /// Unlike in Contains, two unset scenes count as the same here.
    /// </summary>
    public readonly bool SameScene(SceneInformation other) => scene == other.scene;
    public readonly bool Equals(SceneInformation other) => world == other.world && SameScene(other) && entryPoint == other.entryPoint;
    public override readonly bool Equals(object? other) => other is SceneInformation information && Equals(information);
    /// <summary>
    /// Hashes the properties, as Equals compares them, so equal points get equal hashes even if
    /// their fields differ.
    /// </summary>
    public override readonly int GetHashCode() => HashCode.Combine(world, scene, entryPoint);
}
