using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Utility;

/// <summary>Selects the position where the tentacle comes out of the ground.</summary>
public sealed partial class Ratacle
{
    private const int PlaceTries = 6;

    /// <summary>
    /// If the hero is outside the guarded area, the tentacle appears inside it, at most this distance in metres from its edge.
    /// </summary>
    private const float EdgeRadius = 0.3f;

    public LayerMask cannotSpawnOn;

    /// <summary>The positions that the tentacle guards; <see cref="spawnRadius"/> is the radius around each of them.</summary>
    public List<Transform> areas = [];
    public float spawnRadius = 8f;
    public bool useStartPositionAsArea;

    /// <summary>
    /// Whether the tentacle also moves close to the hero when it appears for the first time; <see cref="relocateOnAppear"/> determines
    /// whether it ever does so.
    /// </summary>
    public bool relocateOnFirstSpawn = true;
    public bool relocateOnAppear = true;

    private readonly List<Vector3> areaPositions = [];
    private Func<Ratacle, Vector3, float, bool>? externalSpaceCheck;
    private float orgSpawnRadius;
    private bool hasAppeared;

    public float ActiveRadius => spawnRadius + attackRadius;
    public float CombatRadius => ActiveRadius;

    /// <summary>
    /// Sets a function that receives the tentacle, a position and the required radius, and returns whether it can appear there.
    /// </summary>
    public void SetSpaceCheck(Func<Ratacle, Vector3, float, bool>? check) => externalSpaceCheck = check;

    /// <summary>Adds areas to guard, and moves the tentacle to one of them.</summary>
    public void SetAreas(List<Transform> added, float? overrideRadius)
    {
        areas.AddRange(added);
        TakeAreaPositions();
        spawnRadius = overrideRadius ?? spawnRadius;
        if (added.Count == 0) return;
        // Every area gets a try, because others may already be occupied.
        var first = SharedRandom.Range(0, added.Count);
        for (var i = 0; i < Math.Max(PlaceTries, added.Count); i++)
        {
            var place = OnGround(added[(first + i) % added.Count].Position + Disc(spawnRadius));
            if (!HasRoom(place)) continue;
            SetPosition(place);
            return;
        }
    }

    protected override void OnEdited() => spawnRadius = MathF.Max(spawnRadius, 0f);

    private void TakeAreaPositions()
    {
        areaPositions.Clear();
        foreach (var area in areas)
            if (area.Exists()) areaPositions.Add(area.Position);
    }

    private bool IsPlayerNearArea()
    {
        foreach (var area in areaPositions)
            if (IsPlayerWithin(area, ActiveRadius)) return true;
        return false;
    }

    private static bool IsPlayerWithin(Vector3 place, float radius) =>
        PlayerManager.PlayerExists && Vector3.Distance(PlayerManager.Position, place) < radius;

    /// <summary>Moves the tentacle close to the hero if he stands in an area, or else to the nearest point on an area's edge.</summary>
    private void Relocate()
    {
        if (!TryRelocate(spawnRadius)) TryRelocate(ActiveRadius);
    }

    private bool TryRelocate(float within)
    {
        foreach (var area in areaPositions)
        {
            if (!IsPlayerWithin(area, within) || GetValidPosition(area) is not { } place) continue;
            SetPosition(place);
            return true;
        }

        return false;
    }

    private Vector3? GetValidPosition(Vector3 origin)
    {
        var hero = PlayerManager.Position;
        var way = (hero - origin).x0z();
        for (var i = 0; i < PlaceTries; i++)
        {
            Vector3 place;
            if (way.Length > spawnRadius) place = origin + way.Normalized * (spawnRadius - EdgeRadius) + Disc(EdgeRadius);
            else
            {
                // The maximum distance grows with each try.
                float near = PlayerManager.SkinWidth, far = spawnRadius / (3f - 0.5f * i);
                place = hero + Flat(MathUtility.RandomOnUnitCircle() * SharedRandom.Range(near, MathF.Max(near, far)));
            }

            place = OnGround(place);
            if (HasRoom(place)) return place;
        }

        return null;
    }

    private bool HasRoom(Vector3 place)
    {
        var radius = setup.baseCollider.Radius;
        return externalSpaceCheck?.Invoke(this, place, radius) != false
            && !Physics.CheckSphere(place, radius, cannotSpawnOn, TriggerRule.Report);
    }

    private void SetPosition(Vector3 place)
    {
        setup.controlledTransform.WarpPosition(place);
        if (setup.modelRoot.Exists()) setup.modelRoot.LocalPosition = default;
    }

    private static Vector3 OnGround(Vector3 place) => NavMeshUtility.GetClosestPosition(Navigation.AllAreas, place);
    private static Vector3 Disc(float radius) => Flat(SharedRandom.InsideUnitCircle * radius);
    private static Vector3 Flat(Vector2 way) => new(way.x, 0f, way.y);
}
