using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Utility;
using Vimbrel.Tests.Kit;

namespace Vimbrel.Content.Tests;

/// <summary>
/// Solutions of the puzzles that chance hardly solves. Each method takes the next step from wherever things are, and returns false if the
/// puzzle is solved.
/// </summary>
internal static class Solutions
{
    private const double LongestWalk = 30.0;

    private static readonly Vector3[] Ways = [Vector3.Forward, Vector3.Right, Vector3.Back, Vector3.Left];

    /// <summary>
    /// Pushes the book in the attic onto its square. Later hits the knob of the last crank to the right, until it is in its place, and then
    /// raises the stage door.
    /// </summary>
    public static bool Attic(Rehearsal player)
    {
        if (Find("Stage door").Position.y > 2.299f) return false;
        var book = Find("Book");
        if (book.Position.x < 12.4f && Reach("Book") is { } side)
        {
            player.Walk(side, atMost: LongestWalk);
            player.Face(book.Position.x, book.Position.z);
            var start = book.Position.x;
            // If he stands on the right, he pulls the book towards himself, until he can get to its left side.
            player.Drag(Vector3.Right, () => SceneManager.IsUnderWay || book.Position.x > start + 1.9f, "the book moves", 6.0);
            player.Wait(1.0);
            return true;
        }

        // The crank is usable from when it gets its knob until the door is up.
        if (Reach("Right crank") is { } crank)
        {
            player.Walk(crank, atMost: LongestWalk);
            // He doesn't watch the door itself, because it sinks again if he lets go a moment before it has arrived.
            var used = Find("Right crank").Object.Get<UseableRelay>()!;
            player.HoldUse(() => !used.CanBeUsed, "the stage door is up");
            return true;
        }

        if (SceneObject.Find("Knob")?.Transform.Position is not { x: > 24f } knob) return false;
        var beside = (knob + Vector3.Left) with { y = 0f };
        if (!Meddler.CanReach(beside)) return false;
        player.Walk(beside, near: 0.3f, LongestWalk);
        player.Face(knob.x, knob.z);
        player.Strike(pause: 1.0);
        return true;
    }

    /// <summary>Turns the red pinwheel towards the near path and the orange one away, so that the way to the top is free.</summary>
    public static bool MillHill(Rehearsal player)
    {
        if (InventoryManager.Instance!.ContainsInventoryItem(InventoryItemType.NUT)) return false;
        // The wind of the great mill blows the hero down the steps until the orange pinwheel blows against it.
        if ((Air("Orange wheel").z > 0.9f || PlayerManager.Position.y > 3f) && Reach("Acorn on the top") is { } acorn)
        {
            player.Walk(acorn, atMost: LongestWalk);
            player.Use();
            player.Wait(2.0);
            return true;
        }

        // The red crank is on the middle step. The orange pinwheel opens the way there while it blows to the right.
        var isRedDone = Air("Red wheel").z < -0.9f;
        var isOrangeDone = (isRedDone ? Air("Orange wheel").z : Air("Orange wheel").x) > 0.9f;
        if (!isRedDone && Reach("Red crank") is { } red) Turn(red);
        else if (!isOrangeDone && Reach("Orange crank") is { } orange) Turn(orange);
        else return false;
        return true;

        static Vector3 Air(string wheel) => Find(wheel).Find("Mill/Model/Air")!.Forward;

        void Turn(Vector3 crank)
        {
            player.Walk(crank, atMost: LongestWalk);
            player.HoldUse(static () => !PlayerManager.IsIdle, "he holds the crank", 3.0);
            player.Wait(2.5);
        }
    }

    /// <summary>Kicks the lamps on the shortest way to a plate or corner whose shutter is still closed.</summary>
    public static bool LampWorks(Rehearsal player)
    {
        var lamps = Array.ConvertAll((string[])["Left lamp", "Right lamp"], static name => Find(name).Object.Get<GridSliderPingable>()!);
        var at = Array.ConvertAll(lamps, static lamp => CellOf(lamp.Transform.Position));
        var begin = lamps.Zip(at, static (lamp, cell) => (X: cell.X - lamp.x, Z: cell.Z - lamp.y)).ToArray();
        var iron = (from x in Enumerable.Range(0, 7) from z in Enumerable.Range(0, 4)
            where at.Contains((x, z)) || (Physics.RayCast(Middle((x, z)) + Vector3.Up * 4f, Vector3.Down, out var hit, 5f)
                && hit.Collider.Object.Name == "Iron floor") select (x, z)).ToHashSet();
        var first = new Dictionary<((int X, int Z) Left, (int X, int Z) Right), (int Lamp, Vector3 Way)> { [(at[0], at[1])] = default };
        var queue = new Queue<((int X, int Z) Left, (int X, int Z) Right)>(first.Keys);
        while (queue.TryDequeue(out var from))
            for (var lamp = 0; lamp < 2; lamp++)
                foreach (var way in Ways)
                {
                    var (cell, other) = lamp == 0 ? from : (from.Right, from.Left);
                    var (x, z) = ((int)way.x, (int)way.z);
                    var place = Middle(cell) - way * 1.04f;
                    if ((cell.X - x, cell.Z - z) == other || !IsFree(place)) continue;
                    var isFirst = from == (at[0], at[1]);
                    if (isFirst && Scout.Find(PlayerManager.Position, place).Count == 0) continue;
                    for (var next = cell; iron.Contains(next) && next != other; next = (next.X + x, next.Z + z)) cell = next;
                    var to = lamp == 0 ? (cell, other) : (other, cell);
                    if (!first.TryAdd(to, isFirst ? (lamp, way) : first[from])) continue;
                    if (Opens(lamp, cell))
                    {
                        Kick(first[to].Lamp, first[to].Way);
                        return true;
                    }

                    queue.Enqueue(to);
                }

        return false;

        static Vector3 Middle((int X, int Z) cell) => new(10f + 2f * cell.X, 0f, 4f + 2f * cell.Z);
        static (int X, int Z) CellOf(Vector3 place) => ((int)MathF.Round((place.x - 10f) / 2f), (int)MathF.Round((place.z - 4f) / 2f));

        bool IsFree(Vector3 place)
        {
            var found = new Collider[8];
            var count = Physics.OverlapSphere(place + Vector3.Up * 0.6f, 0.3f, found);
            return found.Take(count).All(collider => collider.IsTrigger || PlayerManager.IsPlayer(collider)
                || Array.Exists(lamps, lamp => VectorUtility.DistanceXZ(collider.Bounds.center, lamp.Transform.Position) < 0.5f));
        }

        bool Opens(int lamp, (int X, int Z) cell) => lamps[lamp].triggers.Any(trigger =>
            trigger.IsMatch(cell.X - begin[lamp].X, cell.Z - begin[lamp].Z)
            && trigger.onPositionReached.Receivers.OfType<TransformPingable>().Any(static shutter => shutter.Transform.Position.y < 1f));

        void Kick(int lamp, Vector3 way)
        {
            var place = Middle(at[lamp]) - way * 1.04f;
            player.Walk(place, atMost: LongestWalk);
            player.Face(lamps[lamp].Transform.Position.x, lamps[lamp].Transform.Position.z);
            player.Wait(0.3);
            player.Use();
            player.Wait(3.5);
        }
    }

    /// <summary>Stands on the wind-up man's hat until he carries the hero home.</summary>
    public static bool RideHome(Rehearsal player)
    {
        var hat = new Vector3(32.5f, 0f, 8f);
        if (!Meddler.CanReach(hat)) return false;
        player.Walk(hat, atMost: LongestWalk);
        player.Wait(3.0);
        return true;
    }

    /// <summary>Jumps down to the raft. While the water is low, there is only one place where he can do this.</summary>
    public static bool Lock(Rehearsal player)
    {
        if (Find("Raft").Position.y > 0.5f || PlayerManager.Position.y < 3f) return false;
        player.Walk(new Vector3(6f, PlayerManager.Position.y, 9.9f), atMost: LongestWalk);
        player.Steer(Vector3.Right);
        player.Until(static () => PlayerManager.Position.y < 0.1f, "he stands on the raft");
        return true;
    }

    /// <summary>Pushes and pulls the crates onto the plates: the heavy one to the right, the light one to the left.</summary>
    public static bool WeighHouse(Rehearsal player) =>
        Bring(player, "Crate 3", 19f, 25f, 7f) || Bring(player, "Crate 2", 5f, 11f, 7f);

    /// <summary>Moves both crates onto the small scale, for which a toy train brings a picture.</summary>
    public static bool WeighHousePicture(Rehearsal player) =>
        Bring(player, "Crate 3", 13f, 15f, 5f) || Bring(player, "Crate 2", 15f, 17f, 5f);

    /// <summary>Moves a crate by one cell towards a plate. Returns false if it is there.</summary>
    /// <param name="left">The plate's left edge.</param>
    /// <param name="right">The plate's right edge.</param>
    /// <param name="back">The farthest position on the plate to which the crate is moved.</param>
    private static bool Bring(Rehearsal player, string name, float left, float right, float back)
    {
        // Distance in metres between the centre of a crate and the hero who holds it.
        const float arm = 1.42f;
        // Farther to the left, the hero would leave the room.
        const float exit = 1.2f;
        // Closer to the wind-up man, the hero doesn't fit between him and a crate.
        const float manGap = 1.4f;
        var crate = Find(name);
        var start = Round(crate.Position);
        if (IsOnPlate(start)) return false;
        var first = new Dictionary<Vector3, (Vector3 Way, bool Pulls)> { [start] = default };
        var queue = new Queue<Vector3>([start]);
        while (queue.TryDequeue(out var from))
            foreach (var way in Ways)
                foreach (var pulls in (bool[])[false, true])
                {
                    var (to, stand) = (from + way * 2f, from + way * (pulls ? arm : -arm));
                    if (first.ContainsKey(to) || !IsFree(to, 0.8f) || !IsFree(stand, 0.35f)) continue;
                    if (VectorUtility.DistanceXZ(stand, Find("Wind-up man").Position) < manGap) continue;
                    if (pulls && !IsFree(stand + way * 2f, 0.35f)) continue;
                    if (from == start && !Meddler.CanReach(stand)) continue;
                    first[to] = from == start ? (way, pulls) : first[from];
                    queue.Enqueue(to);
                    if (!IsOnPlate(to)) continue;
                    Drag(first[to].Way, first[to].Pulls);
                    return true;
                }

        return false;

        static Vector3 Round(Vector3 place) => new(MathF.Round(place.x / 2f) * 2f, 0f, MathF.Round(place.z / 2f) * 2f);
        bool IsOnPlate(Vector3 place) => place.x > left && place.x < right && place.z > 3f && place.z < back;

        bool IsFree(Vector3 place, float radius)
        {
            var found = new Collider[8];
            var count = Physics.OverlapSphere(place + Vector3.Up * 0.9f, radius, found);
            return place.x > exit && Navigation.FindNearest(place, 1f, out _) && found.Take(count).All(collider =>
                collider.IsTrigger || PlayerManager.IsPlayer(collider) || ReferenceEquals(collider.Object, crate.Object));
        }

        void Drag(Vector3 way, bool pulls)
        {
            player.Walk(start + way * (pulls ? arm : -arm), near: 0.35f, LongestWalk);
            player.Face(start.x, start.z);
            player.Drag(way, () => SceneManager.IsUnderWay || Vector3.Distance(Round(crate.Position), start) > 1f, "the crate moves", 6.0);
            player.Wait(1.0);
        }
    }

    /// <summary>Turns the hands of the flower clock one after the other, and then raises the moon.</summary>
    public static bool FlowerClock(Rehearsal player)
    {
        // When the night ends, the moon sinks again. The acorn only comes up when the last spider is beaten.
        if (CombatManager.InCombat || Find("Moon").Position.y > 5f || Find("Acorn of the clock").Position.y > -0.01f
            || InventoryManager.Instance!.ContainsInventoryItem(InventoryItemType.NUT)) return false;
        if (!FlowerClockRehearsal.Up("Small hand"))
        {
            if (PlayerManager.Position.x > 3f) Walk((8f, PlayerManager.Position.z), (8f, 2.6f), (1.8f, 3f));
            Walk((1.8f, 10f));
            FlowerClockRehearsal.TurnSmallHand(player);
        }
        else if (!FlowerClockRehearsal.Up("Big hand"))
        {
            Walk((18f, PlayerManager.Position.z), (18f, 12.9f), (19.8f, 12.9f));
            FlowerClockRehearsal.TurnBigHand(player);
        }
        else
        {
            Walk((13f, 14.2f));
            FlowerClockRehearsal.RaiseMoon(player);
        }

        return true;

        // He leaves a flower bed sideways and goes around it. Each stone on which he stepped now would be a wrong one later, because he has
        // to step on each stone only once.
        void Walk(params ReadOnlySpan<(float X, float Z)> places)
        {
            foreach (var (x, z) in places) player.Walk(new Vector3(x, 0f, z), atMost: LongestWalk);
        }
    }

    /// <summary>
    /// Lights the lady's way across the lake while the objective asks for it. By chance, he rarely stays long enough on the other side of
    /// the great lamp.
    /// </summary>
    public static bool Lake(Rehearsal player)
    {
        var shore = new Vector3(1.4f, 0f, 0f);
        if (ObjectiveManager.Objective != "OBJECTIVE_W03_LADY" || !Meddler.CanReach(shore)) return false;
        player.Walk(shore, atMost: LongestWalk);
        player.Go(2.5f, 0f);
        player.Until(static () => ObjectiveManager.Objective != "OBJECTIVE_W03_LADY" || SceneManager.IsUnderWay, "the lady is across");
        return true;
    }

    /// <summary>Fights the toad on the last stage, or rides there first.</summary>
    public static bool LastStage(Rehearsal player)
    {
        if (StageRehearsal.Fringe > 4.9f) return false;
        if (PlayerManager.Position.x < -9f)
        {
            StageRehearsal.Ride(player, static _ => { });
            return true;
        }

        var fencer = new Fencer(player);
        player.Until(() =>
        {
            if (SceneManager.IsUnderWay) return true;
            StageRehearsal.Act(fencer);
            return StageRehearsal.Fringe > 4.9f;
        }, "the fringe is up", 300.0);
        return true;
    }

    private static Transform Find(string name) => SceneObject.Find(name)!.Transform;

    /// <summary>Returns a place from which the hero can use an object now, or null.</summary>
    private static Vector3? Reach(string name) =>
        SceneObject.Find(name)?.Get<Interactable>() is { CanInteract: true } thing ? Meddler.FindPlace(thing.InteractNodes) : null;
}
