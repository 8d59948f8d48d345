using System;
using Engine;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>Lets a spawned orb jump to the ground, and reports its disappearance.</summary>
public sealed class OrbWrapper
{
    private const int SpawnAttempts = 8;
    private const float BlockedRadius = 2f;
    private const float SearchRadius = 2f;
    private const int SearchAngles = 16;
    private const int SearchRings = 8;
    private const float GroundTolerance = 0.2f;

    private static readonly int blockOrbsMask = 1 << GameLayers.BlockOrbs;

    private readonly SafeAction<OrbWrapper> onDespawned = new();
    private readonly OrbSpawnInfo spawnInfo;
    private Vector3 destination;
    private float t;

    private OrbWrapper(OrbSpawnInfo spawnInfo, Orb orb, Vector3 destination, float t)
    {
        (this.spawnInfo, Orb, this.destination, this.t) = (spawnInfo, orb, destination, t);
        orb.OnDespawned += HandleDespawned;
    }

    /// <summary>Raised when the orb has returned to the pool.</summary>
    public event Action<OrbWrapper> OnDespawned
    {
        add => onDespawned.Subscribe(value);
        remove => onDespawned.Unsubscribe(value);
    }

    public Orb Orb { get; }

    public static OrbWrapper? SpawnOrb(OrbSpawnInfo spawnInfo, Vector3 origin, int? orbValue)
    {
        if (!spawnInfo.orbTemplate.Exists()) return null;
        var destination = FindDestination(spawnInfo, spawnInfo.orbTemplate.Object, origin);
        if (PoolManager.Allocate(spawnInfo.orbTemplate, origin) is not { } orb) return null;
        orb.valuePoints = orbValue ?? orb.valuePoints;
        return new OrbWrapper(spawnInfo, orb, destination, 0f);
    }

    /// <summary>Moves the orb further along its jump. The origin of the jump may have moved since the last call.</summary>
    public void Update(Vector3 origin)
    {
        if (t >= 1f) return;
        t = MathUtility.MoveTowards(t, 1f, spawnInfo.moveDuration > 0f ? Time.Delta / spawnInfo.moveDuration : 1f);
        Orb.Position = spawnInfo.GetJumpPosition(origin, destination, t);
        if (t >= 1f) Orb.CanBeCollected = true;
    }

    public void Free() => Orb.Despawn();

    /// <summary>Returns a free position on the ground, or the origin if there is none.</summary>
    private static Vector3 FindDestination(OrbSpawnInfo spawnInfo, SceneObject template, Vector3 origin)
    {
        for (var attempt = 0; attempt < SpawnAttempts; attempt++)
        {
            var wanted = spawnInfo.GetDestination(origin);
            if (Physics.CheckSphere(wanted, BlockedRadius, blockOrbsMask, TriggerRule.Report)) continue;
            if (SearchUtility.PositionCircleSearch(IsFree, SearchRadius, SearchAngles, SearchRings, out var offset)) return wanted + offset;

            bool IsFree(Vector3 offset) =>
                !template.Check(wanted + offset, spawnInfo.LayerMask, spawnInfo.queryTriggerInteraction) && IsWalkable(wanted + offset);
        }

        return origin;
    }

    /// <summary>Returns whether the hero can reach a position: it is on the navmesh, or the room has none.</summary>
    private static bool IsWalkable(Vector3 place) =>
        Navigation.Triangles.Indices.Length == 0 || Navigation.FindNearest(place, GroundTolerance, out _);

    private void HandleDespawned()
    {
        onDespawned.Invoke(this);
        onDespawned.Clear();
    }

    public void GetState(IWriter writer)
    {
        writer.WriteFlags(t.IsEnd(), t > 0f);
        writer.WriteUnlessEnd(t);
        if (spawnInfo.HasRandomDestination) writer.Write(destination);
        Orb.GetState(writer);
    }

    /// <summary>Restores a saved orb. Returns null if the orb can't be created.</summary>
    public static OrbWrapper? Read(IReader reader, OrbSpawnInfo spawnInfo, Vector3 origin)
    {
        var (isAtEnd, hasBegun) = reader.ReadFlags();
        var t = MathUtility.Clamp01(reader.ReadUnlessEnd(isAtEnd, hasBegun));
        var destination = spawnInfo.HasRandomDestination ? reader.ReadVector3() : origin + spawnInfo.originOffset;
        if (PoolManager.Allocate(spawnInfo.orbTemplate, spawnInfo.GetJumpPosition(origin, destination, t)) is not { } orb) return null;
        orb.SetState(reader);
        // The hero had touched the orb, but it hadn't reached him yet. He can collect it again, so that its value isn't lost.
        if (t >= 1f && !orb.CanBeCollected && orb is not HealthOrb { IsWaitingToHeal: true }) orb.CanBeCollected = true;
        return new OrbWrapper(spawnInfo, orb, destination, t);
    }
}
