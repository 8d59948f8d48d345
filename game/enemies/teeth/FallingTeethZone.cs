/*
 * Drops teeth on a timer while it is enabled, as long as there is room under the limit and the
 * current delay has passed. FallingTeethArea.TryAim finds the landing position and
 * FallingTooth.Drop starts the fall. The set fallingTeeth holds the teeth in the air: SpawnTooth
 * adds a tooth and makes this its Zone, and the tooth calls Forget when it is freed, which makes
 * room for another.
 */
using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;

/// <summary>Makes teeth fall onto its areas one after another while it is activated.</summary>
public sealed class FallingTeethZone : ActivatableStateBehaviour
{
    public FallingTooth toothTemplate = null!;
    public FallingTeethArea?[] fallingTeethAreas = [];

    /// <summary>The chance in percent that a tooth is aimed at the hero. 0 and all values above 50 aim every tooth at him.</summary>
    public int chanceOfHittingPlayer;

    public float timeToLocation;
    public float fallingHeight;

    public int maxSimultaneousTeeth;
    public float minimumDelayBetweenTeeth;
    public float maximumDelayBetweenTeeth;
    public int damagePerHit;

    /// <summary>Whether teeth only land on the navmesh.</summary>
    public bool snapToNavMesh;

    private readonly HashSet<FallingTooth> fallingTeeth = [];
    private float lastSpawnTime;
    private float currentDelay;

    public int ToothCount => fallingTeeth.Count;

    /// <summary>
    /// Drops one tooth without looking at isEnabled or the limit, which only OnFrame checks.
    /// Nothing is dropped if no area is active or the pool gives no tooth.
    /// </summary>
    public void SpawnTooth()
    {
        if (!FallingTeethArea.TryAim(fallingTeethAreas, chanceOfHittingPlayer, out var place)) return;
        // Done after aiming, so a tooth aimed at the hero lands beside him if he stands off the
        // navmesh.
        if (snapToNavMesh) place = NavMeshUtility.GetClosestPosition(Navigation.AllAreas, place);
        if (FallingTooth.Drop(toothTemplate, place, fallingHeight, timeToLocation, damagePerHit) is not { } tooth) return;
        tooth.Zone = this;
        fallingTeeth.Add(tooth);
    }

    public override void HandleEnabledChanged(ErrorLessStateBehaviour? sender, float animationDelay)
    {
    }

    public override void HandleAppearanceChanged(ErrorLessStateBehaviour? sender, bool enabled)
    {
    }

    internal void Forget(FallingTooth tooth) => fallingTeeth.Remove(tooth);

    protected override void OnCreated()
    {
        base.OnCreated();
        timeToLocation = MathF.Max(timeToLocation, 0f);
        fallingHeight = MathF.Max(fallingHeight, 0f);
        maxSimultaneousTeeth = Math.Max(maxSimultaneousTeeth, 0);
        minimumDelayBetweenTeeth = MathF.Max(minimumDelayBetweenTeeth, 0f);
        maximumDelayBetweenTeeth = MathF.Max(maximumDelayBetweenTeeth, 0f);
    }

    protected override void OnStart()
    {
        base.OnStart();
        PoolManager.PreAllocate(toothTemplate, maxSimultaneousTeeth);
    }

    protected override void OnFrame()
    {
        if (!isEnabled || fallingTeeth.Count >= maxSimultaneousTeeth || Time.Now - lastSpawnTime <= currentDelay) return;
        SpawnTooth();
        // The delay is drawn anew and counted from now even if no tooth was dropped, so a failed
        // attempt has to wait as well.
        currentDelay = SharedRandom.Range(minimumDelayBetweenTeeth, maximumDelayBetweenTeeth);
        lastSpawnTime = Time.Now;
    }
}
