using System;
using System.Collections.Generic;
using Engine;

namespace Vimbrel.Tests.Kit;

/// <summary>
/// Simulates a player who fights spiders and rats: dodges leaps and shots, avoids rats that are about to sneeze, stays out of slime,
/// attacks nearby enemies, and keeps away from them with few hearts.
/// </summary>
public sealed class Fighter(Rehearsal player)
{
    /// <summary>Attack range, and distance beyond which enemies are ignored while there is another target, in metres.</summary>
    private const float Reach = 1.9f, Room = 3.5f;

    /// <summary>
    /// Length of a dodge in metres; time in seconds before the spider's bite at which the dodge starts; speed of a leaping spider in metres
    /// per second.
    /// </summary>
    private const float DartLength = 3f, Ahead = 0.2f, LeapSpeed = 6f;

    /// <summary>Distance in metres at which the hero touches an exit.</summary>
    private const float Body = 0.4f;

    /// <summary>
    /// Seconds at the start of a rat's attack in which its cheeks are still small. The simulated player doesn't react to it yet.
    /// </summary>
    private const float Filling = 0.7f;

    /// <summary>Distance in metres that is checked in the direction of movement.</summary>
    private const float Step = 0.7f;

    private readonly Sight sight = player.Sight;
    private readonly List<GenericProjectile> shots = [];
    private readonly Dictionary<GenericProjectile, Vector3> muzzles = [];
    private readonly List<Splat> slime = [];
    private readonly List<Rat> rats = [];
    private readonly List<Rat> sneezers = [];
    private readonly List<Spider> leapers = [];
    private readonly List<Spider> spitters = [];
    private List<Bounds>? exits;
    private float strikesAt;
    private ICombatant? goal;
    private float turnsAt;
    private int heartsBefore;
    private bool isTired;

    /// <summary>
    /// Fights all enemies until a condition is true. Meanwhile waits at a position, or attacks in a given direction there.
    /// </summary>
    /// <param name="what">Description of the condition for the error message.</param>
    /// <param name="towards">Direction of attacks at the waiting position; zero for none.</param>
    /// <param name="atMost">Time limit in seconds.</param>
    public void Fight(float x, float z, Func<bool> until, string what, Vector3 towards = default, double atMost = 120.0)
    {
        var isOver = false;
        player.Until(() =>
        {
            // After a defeat the game loads the last save. Until then there are no objects to query.
            if (SceneManager.IsUnderWay) return false;
            // After the fight the simulated player waits until all slime has dried.
            isOver |= until();
            if (isOver && slime.Count == 0) return true;
            Act(new Vector3(x, 0f, z), towards);
            return false;
        }, what, atMost);
        player.Steer(default);
    }

    /// <summary>Chooses the input of the next frame. Must be called once per frame.</summary>
    public void Act(Vector3 post, Vector3 towards = default)
    {
        // There is no control while the game loads the last save after a defeat.
        if (PlayerManager.CanUseControls) player.Steer(Decide(post, towards));
    }

    /// <summary>Dodges or runs away if the hero is in danger. Returns false if he isn't.</summary>
    public bool Evades()
    {
        Look();
        if (Evade(Rehearsal.Hero) is not { } away) return false;
        player.Steer(away);
        return true;
    }

    private Vector3 Decide(Vector3 post, Vector3 towards)
    {
        var hearts = PlayerManager.Health!;
        if (hearts.Health < heartsBefore) sight.Startle();
        heartsBefore = hearts.Health;
        Look();
        var here = Rehearsal.Hero;
        if (Evade(here) is { } away) return away;
        isTired = hearts.Health < hearts.RegenHealthMax && (isTired || hearts.Health <= 1);
        if (Choose(here) is { } foe)
        {
            var way = Flat(foe.Transform.Position - here);
            if (isTired && way.Length < 2f * Room) return Free(here, -way.Normalized);
            if (way.Length < Reach) return Strike(way);
            if (!isTired && (towards == default || way.Length < Room)) return Free(here, Towards(here, foe.Transform.Position));
        }

        var home = Flat(post - here);
        if (home.Length > 0.3f) return Free(here, Towards(here, post) * Math.Clamp(home.Length * 1.2f, 0.45f, 1f));
        return towards == default ? default : Strike(towards);
    }

    /// <summary>Updates the lists of dangers that the simulated player has noticed.</summary>
    private void Look()
    {
        // Finds the spiders that are about to leap. Before a leap, a spider stands still with raised fangs, which the simulated player can
        // notice as well as the leap itself.
        leapers.Clear();
        spitters.Clear();
        foreach (var spider in SpiderManager.Instance.ActiveSpiders)
            if (spider.State is SpiderState.PreAttackJump or SpiderState.AttackJumping && sight.Notices(spider)) leapers.Add(spider);
            else if (spider.State is SpiderState.Spitting or SpiderState.PostSpit && sight.Notices(spider)) spitters.Add(spider);

        Find(shots);
        foreach (var shot in muzzles.Keys)
            if (!shots.Contains(shot)) muzzles.Remove(shot);
        foreach (var shot in shots) muzzles.TryAdd(shot, shot.Position);
        // The simulated player reacts to a shot without delay if he has already noticed the spider rearing up to spit.
        shots.RemoveAll(shot => !sight.Notices(shot) && !spitters.Exists(spider => Flat(spider.Position - muzzles[shot]).Length < 1f));

        Find(slime);
        slime.RemoveAll(puddle => !sight.Notices(puddle));
        Find(rats);
        sneezers.Clear();
        foreach (var rat in rats)
            if (rat is { IsAlive: true, State: Rat.RatState.Windup or Rat.RatState.Sneezing or Rat.RatState.Digging }
                && sight.Notices(rat, Filling)) sneezers.Add(rat);

        static void Find<T>(List<T> all) where T : Component
        {
            all.Clear();
            SceneObject.FindAll(all);
            all.RemoveAll(static one => !one.Object.ActiveInHierarchy);
        }
    }

    /// <summary>Returns the direction in which to escape from a danger, or null.</summary>
    private Vector3? Evade(Vector3 here)
    {
        foreach (var spider in leapers)
        {
            var line = Flat(here - spider.Position);
            // Seconds until the spider reaches the hero. If he runs towards the spider, they meet before the end of its leap.
            var left = MathF.Min(spider.spiderJump.TimeLeft, (line.Length - 0.5f) / LeapSpeed);
            if (spider.State == SpiderState.AttackJumping && line.Length < DartLength && left < Ahead + sight.ErrorFor(spider))
                return Dart(Aside(here, line));
        }

        foreach (var shot in shots)
        {
            var flight = Flat(shot.Position - muzzles[shot]).Normalized;
            if (Flat(here - shot.Position).Length >= 1.3f || !IsAhead(here, shot.Position, flight, 0.7f)) continue;
            // Close to the spider the hero dodges sideways. After a dodge towards it, there would be no time to avoid the next shot.
            return Dart(Flat(here - muzzles[shot]).Length < DartLength + 1f ? Aside(here, flight) : -flight);
        }

        if (!IsRisky(here) || Out(here) is not { } way) return null;
        return IsWet(here) || sneezers.Exists(static rat => rat.State == Rat.RatState.Sneezing) ? Dart(way) : way;
    }

    /// <summary>
    /// Returns the nearest enemy, or null while the simulated player is still turning to a new one. Spiders on their backs are preferred,
    /// because they get up again.
    /// </summary>
    private ICombatant? Choose(Vector3 here)
    {
        ICombatant? chosen = null;
        var least = float.PositiveInfinity;
        foreach (var spider in SpiderManager.Instance.ActiveSpiders)
            if (spider.State is SpiderState.Weak or SpiderState.FlyingToWeak) Consider(spider, haste: 3f);
            else if (spider.IsHarmable && spider.State != SpiderState.AttackJumping) Consider(spider);
        foreach (var rat in rats)
            if (rat.IsHarmable) Consider(rat);
        if (chosen is not null && !ReferenceEquals(chosen, goal)) turnsAt = Time.Now + sight.Turn();
        goal = chosen;
        return Time.Now < turnsAt ? null : goal;

        void Consider(ICombatant foe, float haste = 0f)
        {
            var cost = Flat(foe.Transform.Position - here).Length;
            // An enemy closer than 1.2 metres is always attacked first, because the hero can't get past it.
            cost -= cost < 1.2f ? 4f : haste + (ReferenceEquals(foe, goal) ? 1f : 0f);
            if (cost < least) (chosen, least) = (foe, cost);
        }
    }

    private Vector3 Strike(Vector3 way)
    {
        if (Time.Now >= strikesAt)
        {
            player.Tap(DeviceControl.Action3);
            strikesAt = Time.Now + 0.28f;
        }

        return way.Normalized * 0.2f;
    }

    private Vector3 Dart(Vector3 way)
    {
        if (!PlayerManager.InState(PlayerState.Dodging)) player.Tap(DeviceControl.Action2);
        return way;
    }

    /// <summary>Returns the sideways direction with more free ground.</summary>
    private Vector3 Aside(Vector3 here, Vector3 line)
    {
        var side = new Vector3(line.z, 0f, -line.x).Normalized;
        return Way(here, side, DartLength) >= Way(here, -side, DartLength) ? side : -side;
    }

    /// <summary>Returns the direction of the shortest way out of slime and areas about to be hit, or null if there is none.</summary>
    private Vector3? Out(Vector3 here)
    {
        for (var length = 0.5f; length < 5f; length += 0.5f)
            for (var turn = 0f; turn < 360f; turn += 45f)
            {
                var way = Quaternion.AngleAxis(turn, Vector3.Up) * Vector3.Forward;
                if (!IsRisky(here + way * length) && Way(here, way, length) >= length) return way;
            }

        return null;
    }

    /// <summary>Returns the direction closest to the wanted one that avoids obstacles and slime, or zero if there is none.</summary>
    private Vector3 Free(Vector3 here, Vector3 way)
    {
        foreach (var turn in (ReadOnlySpan<float>)[0f, 50f, -50f, 100f, -100f])
        {
            var turned = Quaternion.AngleAxis(turn, Vector3.Up) * way;
            if (!IsRisky(here + turned * Step) && Way(here, turned, Step) > 0.9f * Step) return turned;
        }

        return default;
    }

    private bool IsWet(Vector3 place) => slime.Exists(puddle => puddle.DamageZoneContains(place));

    private bool IsRisky(Vector3 place) => IsWet(place) || sneezers.Exists(rat => Flat(place - rat.Position).Length < 4.9f
        && IsAhead(place, rat.Position, Flat(rat.animator.animator!.Transform.Forward).Normalized, 1.2f));

    /// <summary>Whether a position lies ahead along a line, within the given distance from it.</summary>
    private static bool IsAhead(Vector3 place, Vector3 from, Vector3 line, float near)
    {
        var way = Flat(place - from);
        var ahead = Vector3.Dot(way, line);
        return ahead > 0f && (way - line * ahead).Length < near;
    }

    /// <summary>Returns how far the hero can go in a direction, up to the given length. Rats and exits count as obstacles.</summary>
    private float Way(Vector3 here, Vector3 way, float length)
    {
        exits ??= FindExits();
        if (rats.Exists(rat => rat.IsHarmable && Flat(rat.Position - here).Length < 1.1f && IsAhead(rat.Position, here, way, 0.8f)))
            return 0f;
        if (Navigation.Trace(here, here + way * length, out var edge)) length = Flat(edge.Position - here).Length;
        for (var far = 0.2f; far < length; far += 0.2f)
            if (exits.Exists(exit => exit.SqrDistance(here + way * far) is < Body * Body and var near && near < exit.SqrDistance(here)))
                return far;
        return length;
    }

    private static List<Bounds> FindExits()
    {
        var (leads, zones) = (new List<ChangeLevelPingable>(), new List<Collider>());
        SceneObject.FindAll(leads);
        foreach (var lead in leads) lead.Transform.Parent!.Object.GetAllInChildren(zones);
        return zones.ConvertAll(static zone => zone.Bounds);
    }

    private static Vector3 Towards(Vector3 here, Vector3 goal) => Flat(Guide.Towards(here, goal) - here).Normalized;
    private static Vector3 Flat(Vector3 way) => way with { y = 0f };
}
