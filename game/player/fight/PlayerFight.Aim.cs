using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>For whom or what a blow is meant, and how near he goes for it. Ahead is where the stick points, or where he looks.</summary>
public sealed partial class PlayerFight
{
    /// <summary>So far aside a thing goes before foes at his side, and he turns to one at all. As cosines.</summary>
    private const float ThingAhead = 0.5f, ThingAside = 0.26f;

    /// <summary>Whoever holds the stick wants to go there: he turns no farther from it than this, for a foe.</summary>
    private const float FoeOffStick = -0.5f;

    /// <summary>So much room he leaves between himself and the side of a thing that he strikes.</summary>
    private const float Room = 0.5f;

    /// <summary>So many seconds after a blow he still keeps away from it, or he would run through it between two.</summary>
    private const float KeepsAway = 0.9f;

    /// <summary>What is no higher than this he may walk over, and stand in.</summary>
    private const float Low = 1.3f;

    public bool autoAim = true;

    /// <summary>x: how far ahead somebody must be for him to turn to them; y: how far for no turn to be needed. As cosines.</summary>
    public Vector2 autoAimDotThreshold = new(-0.9f, 0.75f);

    public float autoAimTurnSpeed = 2f;

    private Vector3 attackDirection;

    /// <summary>What the last blow was meant for, if that can't fight.</summary>
    private IHarmable? thing;

    private float keepsAwayUntil;

    /// <summary>The stick turns him; if it is let go too soon, he still turns to where it pointed.</summary>
    private bool endsTurn;

    /// <summary>What his last blow was for, as long as he hasn't touched the stick since. He stays with it: to somebody who fights, things
    /// hang there by chance; and whoever walks past somebody who cuts doesn't lead him away.</summary>
    private Purpose purpose;

    private enum Purpose { None, Foe, Thing }

    private void Aim()
    {
        (attackDirection, autoAimTurnToTarget, thing) = (Transform.Forward, false, null);
        if (!autoAim) return;
        var isSteered = InputManager.PrimaryVelocityActive && PlayerManager.CanTurn;
        var ahead = isSteered ? (CameraManager.FlatRotation * InputManager.PrimaryVelocity).x0z().Normalized : PlayerManager.Forward;
        var foe = FindFoe(ahead, out var foeWay);
        var found = FindThing(ahead, out var thingWay);
        var isFoeFirst = found is null || purpose == Purpose.Foe || Vector3.Dot(thingWay, ahead) < ThingAhead;
        (attackDirection, endsTurn) = (ahead, isSteered);
        if (foe > autoAimDotThreshold.y && (isFoeFirst || purpose != Purpose.Thing))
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
            if (found is null) return;
            (attackDirection, autoAimTurnToTarget, thing, keepsAwayUntil) = (thingWay, true, found, Time.Now + KeepsAway);
        }
    }

    /// <summary>The way to whoever is most nearly ahead; answers how nearly, as a cosine, or less than any if nobody is near.</summary>
    private float FindFoe(Vector3 ahead, out Vector3 way)
    {
        way = default;
        var best = float.NegativeInfinity;
        if (CombatManager.Instance is not { } combat) return best;
        foreach (var combatant in combat.Combatants)
        {
            // A rat that has dug itself in leaves its hole: it is still in the fight, but not there.
            if (!combatant.Transform.Exists() || (combatant is IHarmable harmable && !HarmableManager.HasBody(harmable))) continue;
            var line = combatant.Transform.Position - PlayerManager.Position;
            if (line.Length >= weaponLengthNormalAttack) continue;
            var there = line.x0z().Normalized;
            var share = Vector3.Dot(there, ahead);
            if (share > best) (best, way) = (share, there);
        }

        return best;
    }

    /// <summary>What the blade would reach from here and minds it; of several what is most nearly ahead, or else nearer.</summary>
    private IHarmable? FindThing(Vector3 ahead, out Vector3 way)
    {
        way = default;
        var found = default(IHarmable);
        var best = float.NegativeInfinity;
        foreach (var harmable in HarmableManager.Instance)
        {
            // Scenery only rings, and a bomb flies where he looks.
            if (harmable is ICombatant or Hitable or GenericBombProjectile || !MindsBlows(harmable)) continue;
            var line = WayTo(harmable, out var gap);
            if (gap >= weaponLengthNormalAttack || IsOutOfHeight(harmable.Bounds)) continue;
            if (gap == 0f)
            {
                // He strikes it anyway, wherever he looks. What is higher than he hangs round him, and he goes on cutting.
                if (IsLow(harmable)) continue;
                line = ahead;
            }

            // Along something wide he may look at its middle, and not at what is nearest.
            var middle = (harmable.Bounds.center - PlayerManager.Position).x0z().Normalized;
            if (gap > 0f && Vector3.Dot(middle, ahead) > Vector3.Dot(line, ahead)) line = middle;
            var share = Vector3.Dot(line, ahead);
            var worth = share - 0.2f * gap;
            if (share >= ThingAside && worth > best) (found, best, way) = (harmable, worth, line);
        }

        return found;
    }

    /// <summary>A step as far as it may go: he has no need to run through what he strikes, though it has no body.</summary>
    internal Vector3 StepBefore(Vector3 step)
    {
        if (thing is null) return step;
        var isStriking = PlayerManager.InState(PlayerState.Attacking);
        // Whoever leads or throws him knows where to.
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

    /// <summary>The direction to its middle, or to what is before him of something wide; and how far its side is.</summary>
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
        && (harmable is not HitableStateBehaviour target || (target.harmedBy & DamageType.PlayerSword) != 0);

    private bool IsOutOfHeight(Bounds bounds) => MathF.Abs(bounds.center.y - attackOrigin.Position.y) > bounds.extents.y;
    private static bool IsLow(IHarmable harmable) => harmable.Bounds.Max.y < PlayerManager.Position.y + Low;

    private void TurnToTarget()
    {
        if (InputManager.PrimaryVelocityActive) endsTurn &= Vector3.Dot(PlayerManager.Forward, attackDirection) < 0.99f;
        if (PlayerManager.InState(PlayerState.Dodging)) return;
        // A blow that never came must not hold his face.
        if (!PlayerManager.InState(PlayerState.Attacking)
            && PlayerManager.Parameters?.GetBool(PlayerAnimatorParameter.AttackTrigger) != true)
            autoAimTurnToTarget = endsTurn = false;
        else if ((autoAimTurnToTarget || (endsTurn && !InputManager.PrimaryVelocityActive)) && PlayerManager.Movement is { } movement)
            PlayerManager.Rotation = movement.RotateByVelocity(PlayerManager.Rotation, attackDirection * autoAimTurnSpeed);
    }
}
