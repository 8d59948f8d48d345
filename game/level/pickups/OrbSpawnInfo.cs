using System;
using Engine;

/// <summary>The type of orb to spawn, and how it jumps to the ground.</summary>
[Serializable]
public sealed class OrbSpawnInfo
{
    public Orb? orbTemplate;

    /// <summary>Landing point relative to the orb's origin. The orb lands randomly within <see cref="randomRadius"/> of it.</summary>
    public Vector3 originOffset = Vector3.Forward;
    public float randomRadius;

    public float height = 0.5f;
    public ExtendedCurve moveInterpolation = new();
    public float moveDuration;

    /// <summary>
    /// Whether trigger colliders can block the position where an orb lands. The checked layers are those with which the orb collides, or
    /// <see cref="spawnLayerMask"/> if <see cref="overrideSpawnLayermask"/> is true.
    /// </summary>
    public TriggerRule queryTriggerInteraction;
    public bool overrideSpawnLayermask;
    public LayerMask spawnLayerMask;

    public int? LayerMask => overrideSpawnLayermask ? spawnLayerMask : null;
    public bool HasRandomDestination => randomRadius > 0f;

    public void PreAllocate(int count) => PoolManager.PreAllocate(orbTemplate, count);

    /// <summary>Returns a copy without the settings for blocked landing positions.</summary>
    public OrbSpawnInfo Copy() => new()
    {
        orbTemplate = orbTemplate,
        originOffset = originOffset,
        height = height,
        randomRadius = randomRadius,
        moveInterpolation = moveInterpolation,
        moveDuration = moveDuration,
    };

    /// <summary>Spawns an orb. Returns null if there is no template.</summary>
    public OrbWrapper? SpawnOrb(Vector3 origin) => OrbWrapper.SpawnOrb(this, origin, null);
    public OrbWrapper? SpawnOrb(Vector3 origin, int orbValue) => OrbWrapper.SpawnOrb(this, origin, orbValue);

    /// <summary>Returns a landing position on the navmesh near the origin.</summary>
    /// <param name="seed">The same seed always gives the same position; 0 gives a new random one.</param>
    public Vector3 GetDestination(Vector3 origin, int seed = 0)
    {
        var destination = origin + originOffset;
        if (HasRandomDestination)
        {
            var stray = (seed == 0 ? SharedRandom.InsideUnitCircle : new RandomSource(seed).InsideUnitCircle) * randomRadius;
            destination += new Vector3(stray.x, 0f, stray.y);
        }

        return Navigation.FindNearest(destination, float.PositiveInfinity, out var ground) ? ground.Position : destination;
    }

    public Vector3 GetJumpPosition(Vector3 origin, Vector3 destination, float t) =>
        Jump.JumpLerp(origin, destination, height, moveInterpolation.Get(t));
}
