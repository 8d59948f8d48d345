using System;
using Engine;

/// <summary>What kind of orb is spawned, and how it hops onto the ground.</summary>
[Serializable]
public sealed class OrbSpawnInfo
{
    public Orb? orbTemplate;

    /// <summary>Where it lands, as seen from where it comes from, and how far it may stray from there.</summary>
    public Vector3 originOffset = Vector3.Forward;
    public float randomRadius;

    public float height = 0.5f;
    public ExtendedCurve moveInterpolation = new();
    public float moveDuration;

    /// <summary>What must not lie where it lands: all that the orb meets, or these layers.</summary>
    public TriggerRule queryTriggerInteraction;
    public bool overrideSpawnLayermask;
    public LayerMask spawnLayerMask;

    public int? LayerMask => overrideSpawnLayermask ? spawnLayerMask : null;
    public bool HasRandomDestination => randomRadius > 0f;

    public void PreAllocate(int count) => PoolManager.PreAllocate(orbTemplate, count);

    /// <summary>The same hop; what tests for free space begins anew.</summary>
    public OrbSpawnInfo Copy() => new()
    {
        orbTemplate = orbTemplate,
        originOffset = originOffset,
        height = height,
        randomRadius = randomRadius,
        moveInterpolation = moveInterpolation,
        moveDuration = moveDuration,
    };

    /// <summary>Nothing, when there is no template.</summary>
    public OrbWrapper? SpawnOrb(Vector3 origin) => OrbWrapper.SpawnOrb(this, origin, null);
    public OrbWrapper? SpawnOrb(Vector3 origin, int orbValue) => OrbWrapper.SpawnOrb(this, origin, orbValue);

    /// <summary>A place on the walkable ground around the origin.</summary>
    /// <param name="seed">The same seed gives the same place; 0 draws anew.</param>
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
