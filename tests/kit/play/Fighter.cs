using System;
using System.Collections.Generic;
using Engine;

namespace Vimbrel.Tests.Kit;

/// <summary>
/// Fights spiders and rats as somebody would who looks: darts out of a leap and through a shot, goes round a rat while it fills its
/// cheeks, stays out of slime, strikes what is near, and keeps away when he has few hearts.
/// </summary>
public sealed class Fighter(Rehearsal player)
{
    /// <summary>So near he strikes; whoever is farther off than that may wait while there is something else to do.</summary>
    private const float Reach = 1.9f, Room = 3.5f;

    /// <summary>How far a dart goes, how long before a bite he begins it, and how fast a spider leaps.</summary>
    private const float DartLength = 3f, Ahead = 0.2f, LeapSpeed = 6f;

    /// <summary>How near to an exit he is out.</summary>
    private const float Body = 0.4f;

    /// <summary>So long a rat's cheeks are still small.</summary>
    private const float Filling = 0.7f;

    /// <summary>So far ahead he looks where he goes.</summary>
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

    /// <summary>Beats whoever comes, until something is true. Meanwhile he waits in a place, or strikes at what is there.</summary>
    /// <param name="x">Where he waits.</param>
    /// <param name="z">Where he waits.</param>
    /// <param name="until">When it is over.</param>
    /// <param name="what">What that is.</param>
    /// <param name="towards">Where he strikes, seen from there.</param>
    /// <param name="atMost">Seconds.</param>
    public void Fight(float x, float z, Func<bool> until, string what, Vector3 towards = default, double atMost = 120.0)
    {
        var isOver = false;
        player.Until(() =>
        {
            // Beaten, he begins anew: until then there is nobody and nothing to ask.
            if (SceneManager.IsUnderWay) return false;
            // Then he waits until the ground is dry.
            isOver |= until();
            if (isOver && slime.Count == 0) return true;
            Act(new Vector3(x, 0f, z), towards);
            return false;
        }, what, atMost);
        player.Steer(default);
    }

    /// <summary>Looks, decides, and moves his thumbs; once a frame.</summary>
    public void Act(Vector3 post, Vector3 towards = default)
    {
        // Beaten, he goes on from the last save.
        if (PlayerManager.CanUseControls) player.Steer(Decide(post, towards));
    }

    /// <summary>Looks, and does something only if he has to be gone.</summary>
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

    /// <summary>What he has noticed of all that can hurt him.</summary>
    private void Look()
    {
        // The stillness with raised fangs tells, and then the leap itself.
        leapers.Clear();
        spitters.Clear();
        foreach (var spider in SpiderManager.Instance.ActiveSpiders)
            if (spider.State is SpiderState.PreAttackJump or SpiderState.AttackJumping && sight.Notices(spider)) leapers.Add(spider);
            else if (spider.State is SpiderState.Spitting or SpiderState.PostSpit && sight.Notices(spider)) spitters.Add(spider);

        Find(shots);
        foreach (var shot in muzzles.Keys)
            if (!shots.Contains(shot)) muzzles.Remove(shot);
        foreach (var shot in shots) muzzles.TryAdd(shot, shot.Position);
        // Whoever has seen one rear up knows what comes.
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

    /// <summary>Where he goes to be spared, if anything is on its way to him.</summary>
    private Vector3? Evade(Vector3 here)
    {
        foreach (var spider in leapers)
        {
            var line = Flat(here - spider.Position);
            // Whoever runs towards it meets it sooner.
            var left = MathF.Min(spider.spiderJump.TimeLeft, (line.Length - 0.5f) / LeapSpeed);
            if (spider.State == SpiderState.AttackJumping && line.Length < DartLength && left < Ahead + sight.ErrorFor(spider))
                return Dart(Aside(here, line));
        }

        foreach (var shot in shots)
        {
            var flight = Flat(shot.Position - muzzles[shot]).Normalized;
            if (Flat(here - shot.Position).Length >= 1.3f || !IsAhead(here, shot.Position, flight, 0.7f)) continue;
            // Right before its tail the next shot would be quicker than he.
            return Dart(Flat(here - muzzles[shot]).Length < DartLength + 1f ? Aside(here, flight) : -flight);
        }

        if (!IsRisky(here) || Out(here) is not { } way) return null;
        return IsWet(here) || sneezers.Exists(static rat => rat.State == Rat.RatState.Sneezing) ? Dart(way) : way;
    }

    /// <summary>The nearest that he has in mind by now. Who lies on its back comes first, for it will get up again.</summary>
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
            // Nobody pushes past one to get at another.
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

    /// <summary>To the side on which there is more ground.</summary>
    private Vector3 Aside(Vector3 here, Vector3 line)
    {
        var side = new Vector3(line.z, 0f, -line.x).Normalized;
        return Way(here, side, DartLength) >= Way(here, -side, DartLength) ? side : -side;
    }

    /// <summary>The shortest way out of what is wet, or will be.</summary>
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

    /// <summary>Round what stands in the way, and not into what is wet.</summary>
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

    /// <summary>Whether a place lies on a line, or so near to it.</summary>
    private static bool IsAhead(Vector3 place, Vector3 from, Vector3 line, float near)
    {
        var way = Flat(place - from);
        var ahead = Vector3.Dot(way, line);
        return ahead > 0f && (way - line * ahead).Length < near;
    }

    /// <summary>How far he can go in a direction. Nobody gets through a rat, or leaves the room in the middle of a fight.</summary>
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
