using System;
using System.Collections.Generic;
using Engine;

namespace Vimbrel.Tests.Kit;

/// <summary>
/// Simulates a player who fights bosses: leaves spots where objects will land, dodges attacks once their direction is fixed, hits ticking
/// bombs back and attacks vulnerable enemies. Leaves spiders to a <see cref="Fighter"/>.
/// </summary>
public sealed class Fencer(Rehearsal player)
{
    private const float Body = 0.35f, Speed = 4.2f, Reach = 1.35f;

    /// <summary>With fewer hearts than this, the simulated player only dodges and hits bombs back until hearts have regenerated.</summary>
    private const int Few = 3;

    /// <summary>The times, in seconds from now, for which the risk of a direction is checked.</summary>
    private static readonly float[] Soon = [0.12f, 0.28f, 0.45f];

    private readonly Sight sight = player.Sight;
    private readonly Fighter fighter = new(player);
    private readonly List<Danger> dangers = [];
    private readonly HashSet<Ratacle> leaning = [];
    private int heartsBefore;
    private float nextBlow;
    private float nextDart;

    /// <summary>
    /// A dangerous area on the ground, around a line. A sudden danger must be dodged, because running away may take too long.
    /// </summary>
    private readonly record struct Danger(Vector3 From, Vector3 To, float Radius, bool IsSudden = false)
    {
        /// <summary>Returns how far a body at the position reaches into the area, in metres; 0 if outside.</summary>
        public float Depth(Vector3 place)
        {
            var way = To - From;
            var share = way.SqrLength < 1e-4f ? 0f : Math.Clamp(Vector3.Dot(place - From, way) / way.SqrLength, 0f, 1f);
            return MathF.Max(0f, Radius + Body - (place - From - way * share).Length);
        }
    }

    /// <summary>
    /// Fights until a condition is true. While no enemy can be attacked, waits at a position, or attacks in a given direction there.
    /// </summary>
    /// <param name="what">Description of the condition for the error message.</param>
    /// <param name="towards">Direction of attacks at the waiting position; zero for none.</param>
    /// <param name="atMost">Time limit in seconds.</param>
    public void Fight(float x, float z, Func<bool> until, string what, Vector3 towards = default, double atMost = 150.0)
    {
        player.Until(() =>
        {
            if (until()) return true;
            Act(new Vector3(x, 0f, z), towards);
            return false;
        }, what, atMost);
        player.Steer(default);
    }

    /// <summary>Chooses the input of the next frame. Must be called once per frame.</summary>
    /// <param name="post">The waiting position.</param>
    /// <param name="towards">Direction of attacks at the waiting position; zero for none.</param>
    /// <param name="isKind">True if the simulated player doesn't attack enemies.</param>
    public void Act(Vector3 post, Vector3 towards = default, bool isKind = false)
    {
        // There is no control while the game loads the last save after a defeat.
        if (!PlayerManager.CanUseControls)
        {
            player.Steer(default);
            return;
        }

        var hearts = PlayerManager.Health!.Health;
        if (hearts < heartsBefore) sight.Startle();
        heartsBefore = hearts;
        var here = Flat(Rehearsal.Hero);
        Look();
        var prey = isKind ? null : FindPrey(here);
        // Turning during an attack would change its direction.
        if (Time.Now < nextBlow - 0.1f) return;
        var (goal, way) = prey is { } found ? (found.Stand, found.Way) : (Flat(post), towards);
        if (SpiderManager.Instance.ActiveSpiders.Count > 0)
        {
            if (fighter.Evades()) return;
            if (prey is null && Risk(here, default) == 0f)
            {
                fighter.Act(post, towards);
                return;
            }
        }

        if (way != default && (goal - here).Length < 0.35f && Risk(here, default) == 0f)
        {
            Strike(way);
            return;
        }

        way = Choose(here, goal);
        player.Steer(way);
        if (Time.Now < nextDart || way == default || !dangers.Exists(danger => danger.IsSudden && danger.Depth(here) > 0.3f)) return;
        nextDart = Time.Now + 0.6f;
        player.Tap(DeviceControl.Action2);
    }

    private void Look()
    {
        dangers.Clear();
        foreach (var harmable in HarmableManager.Instance)
        {
            switch (harmable)
            {
                case Ratacle tentacle when tentacle.CurrentState is not (Ratacle.State.HiddenWaiting or Ratacle.State.Dead):
                    LookAt(tentacle);
                    break;
                case Creep { State: >= CreepState.LoomingCrush and <= CreepState.CrushVulnerableStart } toad:
                    if (sight.Notices((toad, "looms"))) AddCircle(toad.Position, toad.crushAttackRadius + 0.2f);
                    break;
            }
        }

        // Bombs that have landed. They are harmless until they glow red, so their target rings needn't be avoided any more.
        var bombs = All<GenericBombProjectile>().FindAll(Lies);
        foreach (var bomb in bombs)
            if (IsRed(bomb)) AddCircle(bomb.Transform.Position, 1.3f);
        foreach (var ring in All<ProjectorPoolable>())
            if (sight.Notices(ring.Position) && !bombs.Exists(bomb => Flat(bomb.Transform.Position - ring.Position).Length < 0.05f))
                AddCircle(ring.Position, 0.9f);
        foreach (var tooth in All<FallingTooth>())
            if (sight.Notices(tooth.FallingDestination)) AddCircle(tooth.FallingDestination, tooth.damageRadius);
        foreach (var slime in All<Splat>())
            if (sight.Notices(slime)) AddCircle(slime.Transform.Position, 1.3f);
        foreach (var gas in All<PoisonGasCoughZone>())
            if (gas.Get<SphereCollider>() is { Enabled: true } cloud && sight.Notices(gas)) AddCircle(gas.Transform.Position, cloud.Radius);
        foreach (var button in All<CreepProjectile>())
            if (button.State == CreepProjectile.ProjectileState.Moving && sight.Notices(button)) LookAt(button);
        foreach (var stoker in All<FearOfLossDizzy>())
            if (IsDown(stoker) && !IsDizzy(stoker) && sight.Notices(stoker)) AddCircle(stoker.Transform.Position, 2.6f);
    }

    /// <summary>
    /// Adds the dangerous areas around a tentacle. The tentacle turns with the hero until it leans back, and then strikes in a fixed
    /// direction. Its base always blocks the way.
    /// </summary>
    private void LookAt(Ratacle tentacle)
    {
        AddCircle(tentacle.Transform.Position, 0.7f);
        var strikes = tentacle.CurrentState == Ratacle.State.Attacking;
        if (!strikes && (tentacle.CurrentState != Ratacle.State.HasAttacked || sight.Notices((tentacle, "open"))))
        {
            leaning.Remove(tentacle);
            return;
        }

        if (strikes && LeansBack(tentacle)) leaning.Add(tentacle);
        if (sight.Notices((tentacle, "strikes")) && leaning.Contains(tentacle))
            dangers.Add(new Danger(Flat(tentacle.Transform.Position), Flat(tentacle.TargetPoint), 0.6f, !LeansBack(tentacle)));
    }

    /// <summary>
    /// Marks the path of a button that flies off the toad's clothes as dangerous. Such a button always flies straight away from the toad.
    /// </summary>
    private void LookAt(CreepProjectile button)
    {
        var from = Flat(All<Creep>()[0].Position);
        var way = (Flat(button.Transform.Position) - from).Normalized;
        dangers.Add(new Danger(from + way, from + way * (button.moveDistance + 1.2f), button.explosionRadius, IsSudden: true));
    }

    /// <summary>Finds the nearest target, with the position and direction from which to attack it.</summary>
    private (Vector3 Stand, Vector3 Way)? FindPrey(Vector3 here)
    {
        (Vector3 Stand, Vector3 Way)? nearest = null;
        var isWeak = PlayerManager.Health is { } hearts && hearts.Health < Math.Min(Few, hearts.RegenHealthMax);
        foreach (var harmable in HarmableManager.Instance)
        {
            var bomb = harmable as GenericBombProjectile;
            if (!harmable.IsHarmable || !IsOpen(harmable) || !sight.Notices((harmable, "open")) || (isWeak && bomb is null)) continue;
            var target = Flat(harmable.Bounds.center);
            if (bomb is null)
            {
                // A target within reach is attacked from the current position.
                var way = (target - here).Normalized;
                Consider((target - here).Length < Reach ? here : target - way * 1.1f, way);
                continue;
            }

            // A bomb also flies back to its thrower if hit at a slight angle.
            foreach (var turn in (ReadOnlySpan<float>)[0f, 35f, -35f])
            {
                var way = Quaternion.Euler(0f, turn, 0f) * Flat(bomb.Sender!.Transform.Position - target).Normalized;
                var stand = target - way * 1.1f;
                if (Risk(stand, default) > 0f) continue;
                if (!Navigation.Trace(harmable.Bounds.center, stand with { y = Rehearsal.Hero.y }, out _)) Consider(stand, way);
            }
        }

        return nearest;

        void Consider(Vector3 stand, Vector3 way)
        {
            if (nearest is null || (stand - here).Length < (nearest.Value.Stand - here).Length) nearest = (stand, way);
        }
    }

    /// <summary>Turns the hero in a direction, and attacks once he faces it.</summary>
    private void Strike(Vector3 way)
    {
        player.Steer(way * 0.3f);
        if (Time.Now < nextBlow || Vector3.Angle(PlayerManager.Rotation * Vector3.Forward, way) > 20f) return;
        nextBlow = Time.Now + 0.3f;
        player.Tap(DeviceControl.Action3);
    }

    /// <summary>Returns the stick direction for moving to a position while avoiding dangers.</summary>
    private Vector3 Choose(Vector3 here, Vector3 place)
    {
        var way = place - here;
        var straight = way.Length < 0.2f ? default : way.Normalized * Math.Clamp(way.Length * 1.5f, 0.45f, 1f);
        if (Risk(here, straight) == 0f) return straight;
        var (best, least) = (default(Vector3), float.PositiveInfinity);
        for (var i = 0; i <= 16; i++)
        {
            var other = i == 16 ? default : Quaternion.Euler(0f, i * 22.5f, 0f) * Vector3.Forward;
            var cost = 10f * Risk(here, other) + (here + other - place).Length;
            if (cost < least) (best, least) = (other, cost);
        }

        return best;
    }

    private float Risk(Vector3 here, Vector3 way)
    {
        if (dangers.Count == 0) return 0f;
        var risk = 0f;
        foreach (var seconds in Soon)
        {
            var there = here + way * (Speed * seconds);
            if (way != default && Navigation.Trace(Rehearsal.Hero, there with { y = Rehearsal.Hero.y }, out var edge))
                there = Flat(edge.Position);
            foreach (var danger in dangers) risk += danger.Depth(there);
        }

        return risk;
    }

    private void AddCircle(Vector3 middle, float radius) => dangers.Add(new Danger(Flat(middle), Flat(middle), radius));

    private static bool LeansBack(Ratacle tentacle) =>
        Vector3.Dot(tentacle.setup.headCollider.Transform.Position - tentacle.Transform.Position, tentacle.Transform.Forward) < -0.5f;

    private static bool IsOpen(IHarmable foe) => foe switch
    {
        GenericBombProjectile bomb => Lies(bomb) && !IsRed(bomb),
        Creep toad => toad.State == CreepState.Vulnerable,
        HitableStateBehaviour coat => coat.Get<FearOfLossDizzy>() is { } stoker && IsDown(stoker),
        _ => foe is Ratacle,
    };

    private static bool Lies(GenericBombProjectile bomb) =>
        bomb.State is GenericBombProjectile.BombState.Landing or GenericBombProjectile.BombState.Ticking;

    private static bool IsRed(GenericBombProjectile bomb) => bomb.renderer!.Material!.GetFloat(bomb.COLOR_FADE_PROPERTY) > 0.8f;

    private static bool IsDown(FearOfLossDizzy stoker) =>
        stoker.Transform.Position.y < 12f && stoker.Get<HitableStateBehaviour>() is not null;
    private static bool IsDizzy(FearOfLossDizzy stoker) => stoker.animator.IsCurrentState(FearOfLossDizzy.DizzyState, 0);
    private static Vector3 Flat(Vector3 place) => place with { y = 0f };

    private static List<T> All<T>() where T : class
    {
        var all = new List<T>();
        SceneObject.FindAll(all);
        return all;
    }
}
