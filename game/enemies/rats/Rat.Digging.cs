using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>Selects the position where the rat surfaces, and lets it burrow again.</summary>
public sealed partial class Rat
{
    private const int SurfacingTries = 3;

    /// <summary>Minimum distance between a surfacing rat and a knocked-out one, whose gas cloud would hide it.</summary>
    private const float SleeperDistance = 1.6f;

    private static readonly Vector3 GROUND_OFFSET = new(0f, 0.001f, 0f);

    /// <summary>
    /// Minimum distance from the hero at which the rat surfaces; <see cref="maxPlayerSurfacingDistance"/> is the maximum.
    /// </summary>
    public float minPlayerSurfacingDistance;
    public float maxPlayerSurfacingDistance;

    /// <summary>Minimum time that the rat stays underground, in seconds; <see cref="maxBurrowedDelay"/> is the maximum.</summary>
    public float minBurrowedDelay;
    public float maxBurrowedDelay;

    private double surfaceTime = double.PositiveInfinity;

    private void ListenToAnimator()
    {
        AnimationEventHandler.Subscribe(Transform, HandleAnimationEvent, this);
        animator.AddStateEnterListener("Burrowed", BurrowedEnterHandler);
        animator.AddStateEnterListener("BeginDigging", BeginDiggingEnterHandler);
        animator.AddStateEnterListener("Burrowing", BurrowingEnterHandler);
        animator.AddStateEnterListener("Targeting", TargetingEnterHandler);
        animator.AddStateEnterListener("Dead", DeadEnterHandler);
    }

    private void BurrowedEnterHandler()
    {
        // Ignored, because the animator reports its previous state again after loading a save.
        if (state == RatState.Surfaced) return;
        HideGroundEffect();
        sneezes = 0;
        ShowShadow(false);
        StopDigging();
        DrawSurfaceTime();
        if (inCombat) State = RatState.Surfacing;
    }

    private void DrawSurfaceTime() => surfaceTime = Time.Now + SharedRandom.Range(minBurrowedDelay, maxBurrowedDelay);

    private void HandleSurfacing()
    {
        if (!IsAlive || !inCombat || Time.Now < surfaceTime || !FindSurfacingPosition(out var place)) return;
        modelTransform.LocalPosition = default;
        Transform.Position = place;
        var way = (PlayerManager.Position - place).x0z();
        if (way.SqrLength > 0f) modelTransform.Rotation = Quaternion.LookRotation(way);
        parameters.SetTrigger(RatAnimatorParameter.ReadyToSurface);
        surfaceTime = double.PositiveInfinity;
        PlayAny(ratFXAudioSource, appearSounds);
        State = RatState.Surfaced;
        if (digUpTemplate.Exists() && PoolManager.Allocate(digUpTemplate, place) is { } dirt) dirt.Activate();
        cachedSphereCollider.Enabled = true;
        ShowShadow(true);
        OpenGround();
    }

    private void OpenGround() => groundEffectInstance = groundEffect.Exists() ? PoolManager.Allocate(groundEffect, Position) : null;

    private bool FindSurfacingPosition(out Vector3 place)
    {
        place = default;
        for (var i = 0; i < SurfacingTries; i++)
        {
            if (PickArea() is not { } area)
            {
                this.Warning("Unassigned rat dig area.");
                continue;
            }

            if (!PlayerManager.PlayerExists || !GetRandomSurfacingLocation(area, out var point)) return false;
            place = new Vector3(point.x, area.DigCenter.y, point.y);
            if (IsValidRatPosition(place) && !IsNearSleeper(place)) return true;
        }

        return false;
    }

    private RatDigAreaPingable? PickArea()
    {
        var open = 0;
        foreach (var area in areas)
            if (area is { IsDestroyed: false, Triggered: true }) open++;
        var chosen = open > 0 ? SharedRandom.Range(0, open) : -1;
        foreach (var area in areas)
            if (area is { IsDestroyed: false, Triggered: true } && chosen-- == 0) return area;
        return null;
    }

    /// <summary>Finds a random position on a circle around the hero, within the area. Returns false if there is none.</summary>
    private bool GetRandomSurfacingLocation(RatDigAreaPingable area, out Vector2 point)
    {
        var radius = SharedRandom.Range(minPlayerSurfacingDistance, maxPlayerSurfacingDistance);
        Vector2 hero = PlayerManager.Position.xz(), way = area.DigCenter.xz() - hero;
        var distance = way.Length;
        var half = Angles.ToDegrees(MathF.Acos((radius * radius + distance * distance - area.digRadius * area.digRadius)
            / (2f * radius * distance)));
        point = hero;
        // No position if the circle around the hero doesn't intersect the edge of the area.
        if (!(half > 0f)) return false;
        point += way.Normalized.Rotate(SharedRandom.Range(-half, half)) * radius;
        return true;
    }

    private bool IsValidRatPosition(Vector3 place)
    {
        var radius = cachedSphereCollider.Radius * Transform.WorldScale.Largest();
        if (Physics.CheckSphere(place + cachedSphereCollider.Center + GROUND_OFFSET, radius, ratLayerMask)) return false;
        return VectorUtility.SquareDistanceXZ(NavMeshUtility.GetClosestPosition(Navigation.AllAreas, place), place) < 0.04f;
    }

    private static bool IsNearSleeper(Vector3 place)
    {
        foreach (var other in HarmableManager.Instance)
            if (other is Rat { State: RatState.Pacified } sleeper
                && VectorUtility.SquareDistanceXZ(sleeper.Position, place) < SleeperDistance * SleeperDistance) return true;
        return false;
    }

    private void BeginDiggingEnterHandler()
    {
        StopDigging();
        if (!digDownTemplate.Exists() || PoolManager.Allocate(digDownTemplate, Position) is not { } dirt) return;
        digDownParticles = dirt;
        (dirt.target, dirt.matchPosition) = (Transform, true);
        dirt.Activate();
    }

    private void BurrowingEnterHandler()
    {
        cachedSphereCollider.Enabled = false;
        if (IsAlive) PlayAny(ratFXAudioSource, disappearSounds);
    }

    private void StopDigging()
    {
        digDownParticles.OrNull()?.Deactivate();
        digDownParticles = null;
    }

    private void HideGroundEffect()
    {
        groundEffectInstance.OrNull()?.Hide();
        groundEffectInstance = null;
    }
}
