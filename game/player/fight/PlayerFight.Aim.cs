using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>
/// Selects the target of an attack, and keeps the hero at a distance from this target. "Ahead" means the direction of the stick or, if the
/// stick is centred, the direction in which the hero faces. Bombs that he can hit away count as props here.
/// </summary>
public sealed partial class PlayerFight
{
    /// <summary>
    /// Minimum cosines of the angle between the hero's intended direction and a prop. From the first value on, he prefers the prop to
    /// enemies at his side; below the second one, he doesn't turn to the prop at all.
    /// </summary>
    private const float ThingAhead = 0.5f, ThingAside = 0.26f;

    /// <summary>
    /// Cosine of the maximum angle between the stick's direction and the direction to an enemy. Within this angle, an attacking hero turns
    /// to the enemy.
    /// </summary>
    private const float FoeOffStick = -0.5f;

    /// <summary>
    /// If an enemy and a prop are both ahead, the hero aims at the prop only if the cosine of its angle is larger by at least this value.
    /// </summary>
    private const float ClearlyNearer = 0.05f;

    /// <summary>
    /// Seconds for which the stick's direction still counts after the stick has been released, because a short press of a key ends before
    /// the hero has turned.
    /// </summary>
    private const float Remembers = 0.25f;

    /// <summary>
    /// Seconds in which a released stick can swing back beyond its centre, and the maximum deflection that it then has, from 0 to 1. Its
    /// direction isn't remembered during this time, because it would point behind the hero.
    /// </summary>
    private const float SwingsBackFor = 0.06f, SwingsBackBy = 0.5f;

    /// <summary>Distance in metres that the hero keeps from the side of a prop while attacking it.</summary>
    private const float Room = 0.5f;

    /// <summary>
    /// Seconds after an attack on a prop for which the hero still keeps his distance from the prop, so that he doesn't run through it
    /// between attacks.
    /// </summary>
    private const float KeepsAway = 0.9f;

    /// <summary>Height in metres below which the hero can walk over a prop and stand in it.</summary>
    private const float Low = 1.3f;

    public bool autoAim = true;

    /// <summary>
    /// Limits for the cosine of the angle between the hero's intended direction and an enemy: from x on, he turns towards the enemy; above
    /// y, he needn't turn.
    /// </summary>
    public Vector2 autoAimDotThreshold = new(-0.9f, 0.75f);

    public float autoAimTurnSpeed = 2f;

    private Vector3 attackDirection;

    /// <summary>The last direction of the stick in the level, and the time until which it counts.</summary>
    private Vector3 pointed;

    private float pointedUntil;
    private float swingsBackUntil;

    /// <summary>The prop at which the last attack was aimed, or null.</summary>
    private IHarmable? thing;

    private float keepsAwayUntil;

    /// <summary>Whether the hero continues to turn into the stick's direction after the stick has been released.</summary>
    private bool endsTurn;

    /// <summary>
    /// Whether the last attack was aimed at an enemy, a prop or neither. Kept until the player uses the stick, so that the next attack
    /// doesn't switch between enemies and props.
    /// </summary>
    private Purpose purpose;

    private enum Purpose { None, Foe, Thing }

    private void Aim()
    {
        (attackDirection, autoAimTurnToTarget, thing) = (Transform.Forward, false, null);
        if (!autoAim) return;
        var steered = PlayerManager.CanTurn ? FindSteeredWay() : null;
        var isSteered = steered is not null;
        var ahead = steered ?? PlayerManager.Forward;
        var foe = FindFoe(ahead, out var foeWay);
        var found = FindThing(ahead, out var thingWay);
        var thingShare = Vector3.Dot(thingWay, ahead);
        var isFoeFirst = found is null || purpose == Purpose.Foe || thingShare < ThingAhead
            || (purpose == Purpose.None && foe > autoAimDotThreshold.y && thingShare < foe + ClearlyNearer);
        (attackDirection, endsTurn) = (ahead, isSteered);
        if (isFoeFirst && foe > autoAimDotThreshold.y)
        {
            purpose = Purpose.Foe;
        }
        else if (isFoeFirst && foe >= (isSteered ? FoeOffStick : autoAimDotThreshold.x))
        {
            (attackDirection, autoAimTurnToTarget, purpose) = (foeWay, true, Purpose.Foe);
        }
        else
        {
            purpose = found is null ? Purpose.None : Purpose.Thing;
            // A bomb flies off in the direction in which the hero faces, so he doesn't turn to it.
            if (found is null or GenericBombProjectile) return;
            (attackDirection, autoAimTurnToTarget, thing, keepsAwayUntil) = (thingWay, true, found, Time.Now + KeepsAway);
        }
    }

    private static Vector3 StickWay => (CameraManager.FlatRotation * InputManager.PrimaryVelocity).x0z().Normalized;

    /// <summary>
    /// Returns the direction of the stick, or null if it is centred. Shortly after its release, its last direction counts, unless it leads
    /// away from a target: there is none in this direction, but an enemy elsewhere or a high prop behind. The hero has then stepped back
    /// and attacks this target.
    /// </summary>
    private Vector3? FindSteeredWay()
    {
        if (InputManager.PrimaryVelocityActive) return StickWay;
        if (Time.Now >= pointedUntil) return null;
        var foe = FindFoe(pointed, out _);
        if (foe > autoAimDotThreshold.y || (FindThing(pointed, out var way) is not null && Vector3.Dot(way, pointed) >= ThingAhead))
            return pointed;
        // Bombs and some other low props move in the direction of the attack, so the player's direction counts even if they are behind.
        var isTargetElsewhere = !float.IsNegativeInfinity(foe) || (FindThing(-pointed, out _) is { } behind && !IsLow(behind));
        return isTargetElsewhere ? null : pointed;
    }

    private void ReadStick()
    {
        if (!InputManager.PrimaryVelocityActive) return;
        purpose = Purpose.None;
        if (InputManager.PrimaryVelocity.Length > SwingsBackBy) swingsBackUntil = Time.Now + SwingsBackFor;
        else if (Time.Now < swingsBackUntil) return;
        (pointed, pointedUntil) = (StickWay, Time.Now + Remembers);
    }

    /// <summary>
    /// Finds the nearby enemy closest to the direction ahead. Returns the cosine of the angle, or negative infinity if there is none.
    /// </summary>
    private float FindFoe(Vector3 ahead, out Vector3 way)
    {
        way = default;
        var best = float.NegativeInfinity;
        if (CombatManager.Instance is not { } combat) return best;
        foreach (var combatant in combat.Combatants)
        {
            // Skips burrowed rats, which are still in combat but can't be hit.
            if (!combatant.Transform.Exists() || (combatant is IHarmable harmable && !HarmableManager.HasBody(harmable))) continue;
            var line = combatant.Transform.Position - PlayerManager.Position;
            if (line.Length >= weaponLengthNormalAttack) continue;
            var there = line.x0z().Normalized;
            var share = Vector3.Dot(there, ahead);
            if (share > best) (best, way) = (share, there);
        }

        return best;
    }

    /// <summary>Finds a prop within reach that the sword can damage. Prefers props close to the direction ahead, then near ones.</summary>
    private IHarmable? FindThing(Vector3 ahead, out Vector3 way)
    {
        way = default;
        var found = default(IHarmable);
        var best = float.NegativeInfinity;
        foreach (var harmable in HarmableManager.Instance)
        {
            // The hero doesn't aim at scenery, which only makes a sound when hit.
            if (harmable is ICombatant or Hitable || !MindsBlows(harmable)) continue;
            var line = WayTo(harmable, out var gap);
            if (gap >= weaponLengthNormalAttack || IsOutOfHeight(harmable.Bounds)) continue;
            if (gap == 0f)
            {
                // If the hero stands inside a prop, he hits it in any direction. A low prop is therefore ignored, and a higher one is
                // attacked in the direction that he faces.
                if (IsLow(harmable)) continue;
                line = ahead;
            }

            // The hero aims at the prop's centre if this is closer to his direction than the nearest part of the prop.
            var middle = (harmable.Bounds.center - PlayerManager.Position).x0z().Normalized;
            if (gap > 0f && Vector3.Dot(middle, ahead) > Vector3.Dot(line, ahead)) line = middle;
            var share = Vector3.Dot(line, ahead);
            var worth = share - 0.2f * gap;
            if (share >= ThingAside && worth > best) (found, best, way) = (harmable, worth, line);
        }

        return found;
    }

    /// <summary>Shortens a step so that the hero doesn't run through the prop that he attacks.</summary>
    internal Vector3 StepBefore(Vector3 step)
    {
        if (thing is null) return step;
        var isStriking = PlayerManager.InState(PlayerState.Attacking);
        // Only walking steps and attacks are shortened, not scripted movement and knockbacks.
        if (Time.Now > keepsAwayUntil || !MindsBlows(thing) || (!isStriking && !PlayerManager.CanWalk))
        {
            thing = null;
            return step;
        }

        if (!isStriking && IsLow(thing)) return step;
        var way = WayTo(thing, out var gap);
        if (isStriking && gap < Room) return default;
        return step - way * MathF.Max(Vector3.Dot(step, way) - MathF.Max(gap - Room, 0f), 0f);
    }

    /// <summary>Returns the direction to an object's centre, or to the nearest part of a wide one, and the distance to its side.</summary>
    private static Vector3 WayTo(IHarmable harmable, out float gap)
    {
        const float edge = 0.5f;
        var bounds = harmable.Bounds;
        var here = PlayerManager.Position with { y = bounds.center.y };
        gap = Vector3.Distance(bounds.ClosestPoint(here), here);
        bounds.extents = Vector3.Max(bounds.extents - Vector3.One * edge, default);
        return (bounds.ClosestPoint(here) - here).x0z().Normalized;
    }

    private static bool MindsBlows(IHarmable harmable) => harmable is not EngineObject { IsDestroyed: true } && harmable.IsHarmable
        && (harmable is not HitableStateBehaviour target || (target.harmedBy & DamageType.PlayerSword) != 0)
        && (harmable is not GenericBombProjectile bomb
            || bomb.State is GenericBombProjectile.BombState.Landing or GenericBombProjectile.BombState.Ticking);

    private bool IsOutOfHeight(Bounds bounds) => MathF.Abs(bounds.center.y - attackOrigin.Position.y) > bounds.extents.y;
    private static bool IsLow(IHarmable harmable) => harmable.Bounds.Max.y < PlayerManager.Position.y + Low;

    private void TurnToTarget()
    {
        if (InputManager.PrimaryVelocityActive) endsTurn &= Vector3.Dot(PlayerManager.Forward, attackDirection) < 0.99f;
        if (PlayerManager.InState(PlayerState.Dodging)) return;
        // An attack that never started must not lock the hero's rotation.
        if (!PlayerManager.InState(PlayerState.Attacking)
            && PlayerManager.Parameters?.GetBool(PlayerAnimatorParameter.AttackTrigger) != true)
            autoAimTurnToTarget = endsTurn = false;
        else if ((autoAimTurnToTarget || (endsTurn && !InputManager.PrimaryVelocityActive)) && PlayerManager.Movement is { } movement)
            PlayerManager.Rotation = movement.RotateByVelocity(PlayerManager.Rotation, attackDirection * autoAimTurnSpeed);
    }
}
