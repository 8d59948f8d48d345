using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Utility;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>
/// Finds everything in a room that closes a way, and operates it while the hero stands on that way or runs there. He must never be
/// enclosed.
/// </summary>
public sealed class ClosingWaysRehearsal
{
    /// <summary>Distance in metres from a barrier at which the hero stands just before or behind it.</summary>
    private const float Beside = 0.7f;

    /// <summary>Longest path in metres on which the hero can reach a way before it is closed.</summary>
    private const float Sprint = 10f;

    /// <summary>Longest distance in metres from which a charged attack can hit a target, measured from the target's centre.</summary>
    private const float LongReach = 4f;

    /// <summary>How often a crank is turned, because it may close a way only in one of four positions.</summary>
    private const int Turns = 4;

    /// <summary>Seconds after the order to close a way for which its barriers are observed.</summary>
    private const double Closing = 2.5;

    /// <summary>Seconds after which all machines have come to rest.</summary>
    private const double Rest = 12.0;

    /// <summary>Times in seconds, after the order to close a way, at which the hero starts to run there.</summary>
    private static readonly double[] Delays = [0.0, 0.5, 1.0, 1.5];

    /// <summary>The rooms whose ways are closed at first, each with the steps that open them.</summary>
    private static readonly Dictionary<SceneEntryPoint, Action<Rehearsal>> Preparations = new()
    {
        [SceneEntryPoint.W01_L02_E01] = static player => Open(player, 4.0, "First plank", "Second plank"),
        [SceneEntryPoint.W02_L01_E01] =
            static player => Play(player, StationRehearsal.Play, static () => ManSitsAt(new Vector3(12.5f, -1f, 11.5f))),
        [SceneEntryPoint.W02_L02_E01] =
            static player => Play(player, GearStreetRehearsal.Play, static () => ManSitsAt(new Vector3(32.5f, -1f, 8f))),
        [SceneEntryPoint.W02_L04_E01] =
            static player => Play(player, LockRehearsal.Play, static () => VariableManager.Get(Variable.KettleGuy01) == 1),
        [SceneEntryPoint.W03_L03_E01] = static player => Open(player, 28.0, "Riding bars"),
    };

    private SteppedGame game = null!;
    private Rehearsal player = null!;
    private SceneEntryPoint entry;
    private Deed[] deeds = [];

    public static TheoryData<SceneEntryPoint> Entries => [.. FirstVisit.Saves.Keys];

    [Theory]
    [MemberData(nameof(Entries))]
    public void Hero_is_never_trapped_by_a_gate_or_bridge_that_closes(SceneEntryPoint entry)
    {
        using var steps = game = new SteppedGame();
        this.entry = entry;
        FirstVisit.Begin(game, entry);
        player = new Rehearsal(game, 1.0 / 30.0);
        Prepare();
        deeds = [.. FindUses(), .. FindBlows(), .. FindSteps()];
        var faults = deeds.SelectMany(deed => FindClosedWays(deed).Select(way => Test(deed, way))).OfType<string>().ToArray();
        Assert.True(faults.Length == 0, string.Join('\n', faults));
    }

    /// <summary>Moves machines to their second positions, as their cranks would.</summary>
    private static void Open(Rehearsal player, double seconds, params string[] machines)
    {
        var forward = new PingParameter
        {
            parameterType = PingParameterType.PlayDirection,
            playDirectionParameter = PlayDirection.Forward,
        };
        foreach (var machine in machines) SceneObject.Find(machine)!.Get<TransformPingable>()!.AppearPinged(null, forward);
        player.Wait(seconds);
    }

    /// <summary>Plays a room's script up to the moment when a condition is true.</summary>
    private static void Play(Rehearsal player, Action<Rehearsal, Action<string>> plays, Func<bool> until)
    {
        player.AfterFrame = () =>
        {
            if (until()) throw new OperationCanceledException();
        };
        try
        {
            plays(player, static _ => { });
        }
        catch (OperationCanceledException)
        {
            player.AfterFrame = null;
            player.Steer(default);
            player.Wait(4.0);
        }
    }

    private static bool ManSitsAt(Vector3 place) =>
        SceneObject.Find("Wind-up man") is { } man && Vector3.Distance(man.Transform.Position, place) < 0.1f;

    private static IEnumerable<Deed> FindUses() =>
        from thing in Arena.All<Interactable>()
        where thing.CanUse && thing.UseType != UseType.Push && thing.InteractNodes.Length > 0
        select new Deed(thing.Name, Array.ConvertAll(thing.InteractNodes, static node => node.MoveDestination), thing.Position,
            DeviceControl.Action1, thing.UseType is UseType.TurnHandle or UseType.TurnHandleSlow ? Turns : 1);

    private static IEnumerable<Deed> FindBlows() =>
        from target in Arena.All<HitableStateBehaviour>()
        where target.IsHarmable && HarmableManager.HasBody(target)
        let places = Around(target.Bounds, 0.8f)
        where places.Length > 0
        select new Deed(target.Name, places, target.Bounds.center, DeviceControl.Action3);

    /// <summary>Finds the areas that send a signal when the hero enters them, except for exits.</summary>
    private static IEnumerable<Deed> FindSteps() =>
        from zone in Arena.All<PlayerTriggerPingable>()
        where zone is { transmit: true, triggerState: PlayerTriggerPingable.TriggerState.OnEnter } && !IsExit(zone)
        let box = zone.GetInChildren<TriggerEnter>()?.Get<BoxCollider>()
        where box is not null
        let places = Around(box.Bounds, -0.3f)
        where places.Length > 0
        select new Deed(zone.Name, places, box.Bounds.center, null);

    private static bool IsExit(PlayerTriggerPingable zone) =>
        zone.Receivers.Any(static receiver => receiver is ChangeLevelPingable or SceneLoaderPingable);

    /// <summary>Returns places on the navmesh around a box, at a distance from its sides.</summary>
    private static Vector3[] Around(Bounds box, float distance)
    {
        var places = new List<Vector3>();
        for (var x = -1f; x <= 1f; x += 0.25f)
            for (var z = -1f; z <= 1f; z += 0.25f)
            {
                if (MathF.Max(MathF.Abs(x), MathF.Abs(z)) < 1f) continue;
                var place = box.center + new Vector3(x * (box.extents.x + distance), -box.extents.y, z * (box.extents.z + distance));
                if (Navigation.FindNearest(place, 0.6f, out var ground) && VectorUtility.DistanceXZ(ground.Position, place) < 0.1f)
                    places.Add(ground.Position);
            }

        return [.. places];
    }

    /// <summary>
    /// Returns all barriers that stand in the hero's way now, but not those above or below it, such as an open gate. Enemies aren't
    /// barriers.
    /// </summary>
    private static List<BoxCollider> FindBarriers() => Arena.All<BoxCollider>().FindAll(static box =>
        box is { Enabled: true, IsTrigger: false } && Layers.Meet(box.Object.Layer, PlayerManager.Layer)
        && HarmableManager.GetHarmables(box) is null && PlacesAt(box.Bounds).Any());

    /// <summary>Returns the places in the middle of a barrier, before it and behind it.</summary>
    private static IEnumerable<Vector3> PlacesAt(Bounds barrier)
    {
        float x = barrier.extents.x + Beside, z = barrier.extents.z + Beside;
        foreach (var away in (Vector3[])[default, new(x, 0f, 0f), new(-x, 0f, 0f), new(0f, 0f, z), new(0f, 0f, -z)])
            if (Navigation.FindNearest((barrier.center + away) with { y = barrier.Min.y }, 0.5f, out var ground))
                yield return ground.Position;
    }

    private static IEnumerable<Vector3> PlacesOn(Bounds way)
    {
        for (var x = way.Min.x + 0.3f; x < way.Max.x; x += 0.5f)
            for (var z = way.Min.z + 0.3f; z < way.Max.z; z += 0.5f)
                if (Navigation.FindNearest(new Vector3(x, way.Min.y, z), 0.2f, out var ground)) yield return ground.Position;
    }

    private static float Length(Vector3 start, List<Vector3> path)
    {
        var length = 0f;
        foreach (var corner in path) (length, start) = (length + Vector3.Distance(start, corner), corner);
        return length;
    }

    private void Prepare()
    {
        player.Until(static () => PlayerManager.CanWalk, "the hero can walk", 60.0);
        if (Preparations.TryGetValue(entry, out var prepare)) prepare(player);
        player.Wait(1.0);
        var isSaved = false;
        SaveManager.Instance.Save(force: true, () => isSaved = true);
        player.Until(() => isSaved, "the room is saved");
    }

    /// <summary>Loads the room as it was after the preparation.</summary>
    private void Return()
    {
        player.Steer(default);
        if (SceneManager.IsUnderWay) player.Arrive();
        if (SceneManager.Scene != SceneManager.GetScene(entry))
        {
            FirstVisit.Enter(game, entry);
            Prepare();
        }

        SceneManager.SetBack(Way.LoadCheckpoint);
        player.Until(static () => !SceneManager.IsUnderWay && PlayerManager.PlayerExists && PlayerManager.CanWalk, "he is back", 60.0);
        PlayerManager.Health!.isInvulnerable = true;
        // The checkpoints would replace the save.
        foreach (var checkpoint in Arena.All<CheckPoint>()) checkpoint.Object.SetActive(false);
    }

    private void Do(Deed deed, Vector3 place)
    {
        PlayerManager.Position = place;
        player.Face(deed.Target.x, deed.Target.z);
        if (deed.Button is { } button) player.Press(button);
    }

    /// <summary>Repeats something and returns the ways that it closes.</summary>
    private List<ClosedWay> FindClosedWays(Deed deed)
    {
        Return();
        var ways = new List<ClosedWay>();
        for (var times = 1; times <= deed.MostTimes; times++)
        {
            var before = FindBarriers().ToHashSet();
            Do(deed, deed.Places[0]);
            player.Wait(Closing);
            if (!Settle()) break;
            var barriers = FindBarriers().FindAll(barrier => !before.Contains(barrier));
            if (barriers.Count == 0) continue;
            var whole = barriers[0].Bounds;
            foreach (var barrier in barriers) whole.Encapsulate(barrier.Bounds);
            Vector3[] places = [.. barriers.SelectMany(static barrier => PlacesAt(barrier.Bounds))];
            ways.Add(new ClosedWay(string.Join(", ", barriers.Select(static barrier => barrier.Name)), times, places,
                deed.Button != DeviceControl.Action3 ? [] : [.. PlacesOn(whole).Concat(places)
                    .Where(place => VectorUtility.DistanceXZ(deed.Target, place) < LongReach)]));
        }

        return ways;
    }

    /// <summary>Waits until the hero can walk. Returns false if he has left the room.</summary>
    private bool Settle()
    {
        for (var i = 0; i < 60 && !SceneManager.IsUnderWay && !PlayerManager.CanWalk; i++) player.Wait(0.5);
        return !SceneManager.IsUnderWay && SceneManager.Scene == SceneManager.GetScene(entry);
    }

    /// <summary>Closes a way while the hero is on it or runs there. Returns the first fault, or null.</summary>
    private string? Test(Deed deed, ClosedWay way)
    {
        foreach (var place in way.PlacesToStrike)
        {
            Return();
            PlayerManager.Position = place;
            player.Face(deed.Target.x, deed.Target.z);
            player.HoldBlow();
            if (IsEnclosed(deed, place)) return Describe($"strikes from {place}");
        }

        foreach (var place in way.PlacesToRunTo)
            foreach (var delay in Delays)
            {
                Return();
                var start = deed.Places.MinBy(start => (start - place).SqrLength);
                for (var i = 1; i < way.Times; i++)
                {
                    Do(deed, start);
                    player.Wait(Closing);
                }

                PlayerManager.Position = start;
                var path = Scout.Find(start, place);
                if (Length(start, path) is 0f or > Sprint) break;
                Do(deed, start);
                player.Wait(delay);
                Run(path);
                if (IsEnclosed(deed, place)) return Describe($"runs to {place} after {delay} s");
            }

        return null;

        string Describe(string what) => $"{deed.Name} closes {way.Name}. If the hero {what}, he is enclosed at {PlayerManager.Position}.";
    }

    private void Run(List<Vector3> path)
    {
        for (var passed = 0.0; passed < 3.0; passed += 0.1)
        {
            while (path.Count > 0 && VectorUtility.DistanceXZ(path[0], PlayerManager.Position) < 0.25f) path.RemoveAt(0);
            if (path.Count == 0) break;
            var way = (path[0] - PlayerManager.Position).x0z();
            player.Steer(way.Normalized);
            if (way.Length > 1.5f && PlayerManager.CanWalk) player.Tap(DeviceControl.Action2);
            player.Wait(0.1);
        }

        player.Steer(default);
    }

    /// <summary>Whether the hero can get neither to an exit nor back, even if he uses what is within reach.</summary>
    private bool IsEnclosed(Deed deed, Vector3 place)
    {
        player.Wait(3.0);
        if (!Settle()) return false;
        var home = deed.Places.MaxBy(home => (home - place).SqrLength);
        if (IsWayFree(home)) return false;
        // He must also get out later. For example, he could still board a raft now, but not after the water has risen.
        player.Wait(Rest);
        if (!Settle() || Escapes(home)) return false;
        var reach = Scout.Reach(PlayerManager.Position);
        // A barrier may let him through from one side when he comes near.
        PlayerManager.Position = reach.MinBy(here => (here - place).SqrLength);
        player.Wait(0.1);
        if (IsWayFree(home)) return false;
        foreach (var other in deeds)
        {
            var at = Array.FindIndex(other.Places, place => Array.Exists(reach, here => Vector3.Distance(here, place) < 0.3f));
            if (at < 0) continue;
            Do(other, other.Places[at]);
            player.Wait(Closing);
            if (!Settle() || Escapes(home)) return false;
        }

        return true;
    }

    /// <summary>Whether the hero can walk home or to an exit. He may be on a raft, so he tries until he stands still.</summary>
    private bool Escapes(Vector3 home)
    {
        Vector3 before;
        do
        {
            before = PlayerManager.Position;
            if (IsWayFree(home)) return true;
            // In a corner, no path may be found, although he can walk out of it.
            player.Steer((home - before).x0z().Normalized);
            player.Wait(1.0);
            player.Steer(default);
            player.Wait(1.0);
        }
        while (Vector3.Distance(before, PlayerManager.Position) > 0.2f);

        return false;
    }

    /// <summary>Whether there is a path home or to an exit.</summary>
    private static bool IsWayFree(Vector3 home)
    {
        var reach = Scout.Reach(PlayerManager.Position);
        var exits = Arena.All<PlayerTriggerPingable>().FindAll(IsExit).ConvertAll(static exit => exit.Transform.Position);
        // The goal can be nearer to a wall than the hero can stand.
        return exits.Append(home).Any(goal => Navigation.FindNearest(goal, 3f, out var ground)
            && Array.Exists(reach, here => Vector3.Distance(here, ground.Position) < 0.6f));
    }

    /// <summary>Something that the hero can do in the room.</summary>
    /// <param name="Places">The places at which he does it.</param>
    /// <param name="Target">The position to which he turns.</param>
    /// <param name="Button">The button that he presses; null if it is enough to stand there.</param>
    /// <param name="MostTimes">How often he can do it with a different effect.</param>
    private sealed record Deed(string Name, Vector3[] Places, Vector3 Target, DeviceControl? Button, int MostTimes = 1);

    /// <summary>A way that is closed when the hero has done something for the given number of times.</summary>
    /// <param name="PlacesToRunTo">The places on the way and beside its barriers.</param>
    /// <param name="PlacesToStrike">Those of these places, and others on the way, from which a charged attack could close it.</param>
    private sealed record ClosedWay(string Name, int Times, Vector3[] PlacesToRunTo, Vector3[] PlacesToStrike);
}
