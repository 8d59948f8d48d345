using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Utility;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Whatever the hero does at the border of a navmesh, he stays on it and can walk on.</summary>
public sealed class BorderTests
{
    internal static readonly SceneEntryPoint[] Rooms = [.. Enum.GetValues<SceneEntryPoint>().Where(static entry =>
        entry.ToString().EndsWith("_E01", StringComparison.Ordinal) && entry != SceneEntryPoint.W01_L01_Demo_E01)];

    private static readonly Vector3[] Directions =
        [.. Enumerable.Range(0, 8).Select(static i => Quaternion.Euler(0f, i * 45f, 0f) * Vector3.Forward)];

    public static TheoryData<string> PlayedRooms =>
        [.. WholePlayTests.Meadow.Concat(WholePlayTests.Town).Concat(WholePlayTests.Hollow).Select(static play => play.Room).Distinct()];

    [Fact]
    public void Hero_is_on_the_navmesh_while_he_uses_an_object()
    {
        using var game = new SteppedGame();
        var player = Begin(game);
        var faults = new List<string>();
        var things = new List<Interactable>();
        foreach (var room in Rooms)
        {
            Enter(player, room);
            things.Clear();
            SceneObject.FindAll(things);
            faults.AddRange(things
                .Where(static thing => thing.walkBeforeInteract != InteractType.None
                    && !thing.interactNodesParent!.Children.Any(static node => DistanceFromMesh(node.Position) < 0.05f))
                .Select(thing => $"{room}: {thing.Name}"));
        }

        AssertNone(faults);
    }

    /// <summary>
    /// In old saves, the hero's position can lie next to the navmesh, because older versions didn't always move him back onto it.
    /// </summary>
    [Fact]
    public void Save_with_the_hero_outside_the_navmesh_can_be_continued()
    {
        using var game = new SteppedGame();
        WholeGame.Launch();
        MenuHand.PassTitle(game, "pad").Choose("MENUITEM_NEWGAME");
        WholePlayTests.Arrive(game, "W00_L01");
        var player = new Rehearsal(game);
        Enter(player, SceneEntryPoint.W00_L00_E02);
        player.Until(static () => PlayerManager.CanWalk, "the hero can walk");
        // A position behind the last stones of the terrace, next to the bakery.
        PlayerManager.Position = new Vector3(-7.9f, 0.81f, 4.4f);
        player.GoBack();
        player = WholePlayTests.Tomorrow(game);
        player.Until(static () => PlayerManager.CanWalk, "the hero can walk on another day");
        Assert.True(DistanceFromMesh(PlayerManager.Position) > 0.2f);
        player.Steer(Vector3.Back);
        player.Wait(0.5);
        Assert.InRange(PlayerManager.Position.z, 2f, 3.6f);
    }

    [Fact]
    public void Navmesh_has_ground_with_a_footstep_sound_below_it_in_every_room()
    {
        using var game = new SteppedGame();
        var player = Begin(game);
        var faults = new List<string>();
        var silent = new HashSet<string>();
        foreach (var room in Rooms)
        {
            Enter(player, room);
            var corners = Navigation.Triangles.Corners;
            var (low, high) = (corners.Aggregate(Vector3.Min), corners.Aggregate(Vector3.Max));
            foreach (var level in corners.Select(static corner => MathF.Round(corner.y, 1)).Distinct())
                for (var x = low.x; x < high.x; x += 0.25f)
                    for (var z = low.z; z < high.z; z += 0.25f)
                    {
                        if (!FindMesh(new Vector3(x, level, z), out var mesh)) continue;
                        if (IsFloating(mesh) && !IsMovingGround(room, x)) faults.Add($"{room}: {x}, {level}, {z}");
                        if (PlayerMovement.GroundRay(mesh, out var ground) && ground.Collider.Get<Substance>() is null)
                            silent.Add($"{room}: {ground.Collider.Name}");
                    }
        }

        Assert.Equal("", string.Join('\n', faults.Concat(silent)));
    }

    [Fact]
    public void Hero_does_not_get_stuck_at_a_sample_of_navmesh_borders_in_each_room() => TryRooms(framesPerSecond: 60, bordersInEach: 6);

    [LongTheory]
    [InlineData(30)]
    [InlineData(60)]
    [InlineData(144)]
    public void Hero_does_not_get_stuck_at_any_navmesh_border(int framesPerSecond) => TryRooms(framesPerSecond, int.MaxValue);

    /// <summary>Tests saved moments of a whole playthrough, in which the machines have changed the room.</summary>
    [LongTheory]
    [MemberData(nameof(PlayedRooms))]
    public void Hero_does_not_get_stuck_at_navmesh_borders_after_machines_have_moved(string room)
    {
        using var game = new SteppedGame();
        WholeGame.Launch(room);
        var player = new Rehearsal(game) { GoesBackAfter = 9.0 };
        WholePlayTests.Meadow.Concat(WholePlayTests.Town).Concat(WholePlayTests.Hollow).First(play => play.Room == room)
            .Plays(player, static _ => { });
        AssertNone(player.SavedMoments.SelectMany(open => TryBorders(player, open, atMost: 40)));
    }

    private static void TryRooms(int framesPerSecond, int bordersInEach)
    {
        using var game = new SteppedGame();
        var player = Begin(game, 1.0 / framesPerSecond);
        AssertNone(Rooms.SelectMany(room => TryBorders(player, () => Enter(player, room), bordersInEach)));
    }

    /// <summary>Starts the game late in the story, when the town square contains everything that the acts add to it.</summary>
    internal static Rehearsal Begin(SteppedGame game, double frame = 1.0 / 60.0)
    {
        WholeGame.Launch("W00_L99");
        var player = new Rehearsal(game, frame);
        player.Until(static () => PlayerManager.PlayerExists && !SceneManager.IsUnderWay, "the game has begun");
        VariableManager.Set(Variable.SpiderQueenDefeated, 1);
        VariableManager.Set(Variable.PlagueDefeated, 1);
        return player;
    }

    internal static void Enter(Rehearsal player, SceneEntryPoint room)
    {
        if (SceneManager.IsUnderWay) player.Arrive();
        player.Enter(room);
    }

    private static IEnumerable<string> TryBorders(Rehearsal player, Action open, int atMost)
    {
        Open();
        var borders = FindBorders();
        for (var i = 0; i < borders.Length; i += Math.Max(borders.Length / atMost, 1))
        {
            // The dodge at the previous border may have taken the hero out of the room, into a scripted scene or onto a ferry. In this
            // case, the room is opened again.
            if (SceneManager.IsUnderWay || !PlayerManager.CanWalk || !PlayerManager.Movement!.NavigationLocked) Open();
            var (place, outwards) = borders[i];
            if (Try(player, place, outwards) is { } fault) yield return $"{Scenes.Active.Name}, from {place} towards {outwards}: {fault}";
        }

        void Open()
        {
            player.Steer(default);
            open();
            player.Until(static () => PlayerManager.CanWalk, "the hero can walk", 60.0);
            PlayerManager.Health!.isInvulnerable = true;
        }
    }

    /// <summary>Returns the border positions that the hero can reach, about two for each metre.</summary>
    private static (Vector3 Place, Vector3 Outwards)[] FindBorders()
    {
        var found = new Dictionary<(Vector3, Vector3), (Vector3, Vector3)>();
        foreach (var place in Scout.Reach(Rehearsal.Hero))
            foreach (var direction in Directions)
            {
                if (!Navigation.Trace(place, place + direction * 0.4f, out var border) || border.Normal == default) continue;
                var outwards = Vector3.Dot(border.Normal, direction) < 0f ? -border.Normal : border.Normal;
                found.TryAdd((Round(border.Position * 2f), Round(outwards)), (border.Position, outwards));
            }

        return [.. found.Values];

        static Vector3 Round(Vector3 value) => new(MathF.Round(value.x), MathF.Round(value.y), MathF.Round(value.z));
    }

    /// <summary>Moves the hero to a border, dodges towards it and attacks along it. Returns the fault, or null.</summary>
    private static string? Try(Rehearsal player, Vector3 place, Vector3 outwards)
    {
        PlayerManager.Position = place - outwards * 0.15f;
        player.Wait(0.05);
        player.Steer(outwards);
        player.Wait(0.2);
        player.Press(DeviceControl.Action2);
        player.Wait(0.5);
        if (FindFault(player) is { } fault) return "after a dart " + fault;
        player.Steer(new Vector3(outwards.z, 0f, -outwards.x));
        player.Strike(2, 0.3);
        return FindFault(player) is { } later ? "after an attack " + later : FindWrongReturn(place, outwards);
    }

    /// <summary>
    /// Places the hero beyond the border, as a lift or a scripted scene can, and checks where his next step leads. Returns the fault, or
    /// null.
    /// </summary>
    private static string? FindWrongReturn(Vector3 place, Vector3 outwards)
    {
        var beyond = place + outwards * 0.4f;
        // A ferry keeps the hero on its own surface while it carries him, and not on the navmesh.
        if (SceneManager.IsUnderWay || !PlayerManager.CanWalk || !PlayerManager.Movement!.NavigationLocked
            || !Navigation.Trace(beyond, beyond, out _) || IsWalled(place, beyond) || IsWalled(beyond, place)) return null;
        PlayerManager.Position = beyond;
        // No frame runs until he is back, because wind or a jump could carry him on from there, and ground that he has left could close.
        PlayerManager.Movement.MoveByDelta(outwards * 0.05f);
        for (var i = 0; i < 30; i++) PlayerManager.Movement.MoveByDelta(default);
        var way = PlayerManager.Position - place;
        // He may return to ground that is one step higher or lower, such as the ground beside a flight of stairs.
        return way.x0z().Length < 1.2f && MathF.Abs(way.y) < 0.6f ? null
            : $"from beyond it the hero comes to {PlayerManager.Position}";
    }

    /// <summary>
    /// Whether an obstacle lies between two positions. Must be tested in both directions, because a ray doesn't hit an obstacle in which it
    /// starts, such as a closed petal of the bridge of light.
    /// </summary>
    private static bool IsWalled(Vector3 from, Vector3 to) =>
        Physics.RayCast(from.AddY(0.6f), to - from, out _, Vector3.Distance(from, to) + 0.1f);

    private static string? FindFault(Rehearsal player)
    {
        player.Steer(default);
        // A machine may have carried him off the navmesh, such as the gear that he turns with a bell, or lifted him above it, such as the
        // kettle's lid when it closes. His next steps lead him back.
        var isCarried = !PlayerManager.CanWalk || IsLifted();
        for (var i = 0; i < 60 && !SceneManager.IsUnderWay && !PlayerManager.CanWalk; i++) player.Wait(0.1);
        if (SceneManager.IsUnderWay || !PlayerManager.CanWalk) return null;
        var start = PlayerManager.Position;
        if (!isCarried && IsOffMesh()) return $"the hero is off the navmesh at {start}";
        foreach (var direction in Directions)
        {
            player.Steer(direction);
            player.Wait(0.25);
            player.Steer(default);
            if (IsLifted()) continue;
            if (Vector3.Distance(PlayerManager.Position, start) > 0.1f)
                return IsOffMesh() ? $"the hero walks beside the navmesh at {PlayerManager.Position}" : null;
        }

        // The hero doesn't defend himself in this test, so a crowd of enemies may push him into a corner.
        return PlayerManager.InState(PlayerState.Pushed) ? null : $"the hero is stuck at {start}";

        // His step may have taken him out of a ring from which he jumps.
        static bool IsOffMesh() => PlayerManager.Movement!.NavigationLocked && !PlayerManager.InState(PlayerState.Jumping)
            && DistanceFromMesh(PlayerManager.Position) > 0.11f;

        // He can't climb so high by himself.
        static bool IsLifted() => Navigation.FindNearest(PlayerManager.Position, 2.5f, out var mesh)
            && PlayerManager.Position.y - mesh.Position.y > 0.45f && VectorUtility.DistanceXZ(mesh.Position, PlayerManager.Position) < 0.01f;
    }

    private static void AssertNone(IEnumerable<string> faults)
    {
        var all = string.Join('\n', faults);
        Assert.True(all.Length == 0, all);
    }

    /// <summary>Finds the navmesh directly above or below a position.</summary>
    private static bool FindMesh(Vector3 position, out Vector3 mesh)
    {
        var isNear = Navigation.FindNearest(position, 0.2f, out var hit);
        mesh = hit.Position;
        return isNear && VectorUtility.DistanceXZ(mesh, position) < 0.01f;
    }

    /// <summary>Whether there is no ground close below a position on the navmesh.</summary>
    private static bool IsFloating(Vector3 mesh) =>
        !(PlayerMovement.GroundSpherePosition(mesh, out var ground) && mesh.y - ground.y < 0.4f);

    /// <summary>
    /// Whether the ground at an x coordinate only arrives later: the book in the attic, the planks in the burrows and the water in the
    /// lock.
    /// </summary>
    private static bool IsMovingGround(SceneEntryPoint room, float x) => room switch
    {
        SceneEntryPoint.W00_L01_E01 => x is > 11f and < 14f,
        SceneEntryPoint.W01_L02_E01 => x is > 21f and < 23f,
        SceneEntryPoint.W02_L04_E01 => x is > 8f and < 22f,
        _ => false,
    };

    /// <summary>Returns the horizontal distance of a position from the navmesh on the same floor.</summary>
    private static float DistanceFromMesh(Vector3 position) =>
        Navigation.FindNearest(position, 0.45f, out var mesh) ? (mesh.Position - position).x0z().Length : float.PositiveInfinity;
}
