/*
 * Renders one sheet of machines per world and saves it as a picture. Sheet places every machine
 * twice, and the state in its name, "waiting" or "used", is what Use and IsUsed later go by to
 * find the ones to operate. The room has to be built, stepped and loaded before the machines are
 * used, and they then get time to reach their end positions before the picture is taken. The test
 * itself checks only that the log stays empty.
 */
using System.Collections.Generic;
using System.IO;
using Engine;
using Vimbrel.Content.W02;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>
/// Saves an image of all machines in the colours of each world, for developers to check by eye. The images are in the folder "pictures".
/// Machines that have been used are in front, the others at the back.
/// </summary>
public sealed class MachinePictureTests
{
    /// <summary>
    /// Part of the machines' names. Use also spells the word out in its own lookups, so both must
    /// change together.
    /// </summary>
    private const string Used = "used";
    private const float Column = 2.35f;

    [Theory]
    [MemberData(nameof(SceneryPictureTests.Worlds), MemberType = typeof(SceneryPictureTests))]
    public void Machines_can_be_rendered_in_the_colours_of_every_world(string world)
    {
        // The window stays shut while the room is set up and the machines move. It is opened only
        // for the last frame, the one that is saved.
        var window = new ShutteredWindow(new SdlWindow("Machines", new Vector2Int(1920, 1080))) { IsShut = true };
        using var game = new SteppedGame(window);
        WholeGame.LaunchWithoutLevel(game);
        Templates();
        // The world's name must be that of a public static property of Palette, because the
        // palette is looked up by reflection.
        game.Build(() => Sheet((Palette)typeof(Palette).GetProperty(world)!.GetValue(null)!));
        game.StepFrames(5);
        SaveManager.Instance.Load(preload: false);
        game.StepFrames(2);
        Use();
        game.Step(1.6);
        // The socket is filled separately, 1.6 seconds after Use has let the hero take the
        // battery.
        SceneObject.Find("Socket, used")!.Get<ItemReceiver>()!.Use(InventoryItemType.BATTERY_01);
        game.Step(0.2);
        window.IsShut = false;
        game.StepFrames(1);
        Picture.OfScreen().Save($"machines-{world.ToLowerInvariant()}");
        Assert.Equal("", string.Join('\n', game.Log));
    }

    private static void Templates()
    {
        var workshop = new Workshop(Path.Combine(Path.GetTempPath(), "vimbrel-pieces"));
        Effects.Add(workshop);
        StepFloors.Add(workshop);
        HealthFlowers.Add(workshop);
    }

    private static CameraController Sheet(Palette palette)
    {
        var room = new Scenery(palette);
        room.Floor("Floor", new Vector3(-15.4f, -1f, -4f), new Vector3(15.4f, 0f, 14f), palette.Ground);
        Row(room, "waiting", 7.6f, 11.6f);
        Row(room, Used, -1.2f, 3f);
        Wide(room, "waiting", -14.4f);
        Wide(room, Used, 0.4f);
        var eye = room.Eye(new Vector3(0f, 0f, 2.6f), 8.5f);
        room.Finish();
        Numbering.Number();
        return eye;
    }

    /// <summary>Places one machine of each kind in two lines, low ones in front.</summary>
    private static void Row(Scenery room, string state, float near, float far)
    {
        var column = 0;
        // Returns the middle of the next free cell and moves on by its width, counted in half
        // columns so that a cell can be 1.5 columns wide. The first cell of width 1 gives 2 *
        // 1.175 - 14.4 - 1.175 + 2.35 = -10.875, and the next one lies 2.35 further right. The
        // cast drops fractions, so widths must be multiples of 0.5.
        Vector3 Next(float z, float wide = 1f) => new((column += (int)(wide * 2f)) * Column / 2f - 14.4f - wide * Column / 2f + Column,
            0f, z);
        string Name(string machine) => $"{machine}, {state}";

        room.Plate(Name("Plate"), Next(near));
        room.Lever(Name("Lever"), Next(near));
        room.Crank(Name("Crank"), Next(near));
        room.Socket(Name("Socket"), Next(near), true, InventoryItemType.BATTERY_01);
        room.Item(Name("Battery"), InventoryItemType.BATTERY_01, Next(near));
        room.Chest(Name("Chest"), Next(near));
        room.Ring(Name("Ring"), Next(near), 0.6f);

        // Starts the far line at the same left edge as the near one.
        column = 0;
        room.LiftGate(Name("Gate"), Next(far, 1.5f));
        room.Door(Name("Door"), Next(far));
        room.CrackedWall(Name("Cracked wall"), Next(far));
        room.Drawbridge(Name("Drawbridge"), Next(far) + Vector3.Back * 0.8f, 0f, 2f, width: 1.3f);
        var ruler = Next(far) + new Vector3(0f, 0.2f, 0.2f);
        room.SlidingBridge(Name("Ruler"), ruler, ruler + Vector3.Back * 1.6f, 1.2f, 1f);
        var lamp = room.NightLantern(Name("Lantern"), Next(far), isLit: false);
        room.HealthFlower(Name("Health flower"), Next(far));
        // Only the used row gets a hero. He stands in the middle of the area from the start, so it
        // begins without any steering and kindles this row's lantern, while the waiting one stays
        // unlit.
        if (state != Used) return;
        var here = new Vector3(13.6f, 0f, near);
        Vimbrel.Tests.Kit.Level.Hero(here);
        room.Area("Now", here - Vector3.One, here + Vector3.One).Begins.Then(lamp.Kindle);
    }

    /// <summary>
    /// Places machines that need more space: a raft between two landings, stepping stones that show their path, and the points of a forked
    /// track.
    /// </summary>
    private static void Wide(Scenery room, string state, float left)
    {
        room.Floor($"Landing, {state}", new Vector3(left - 1f, -1f, -7.4f), new Vector3(left + 0.6f, 0f, -4f), room.Palette.Ground);
        room.Floor($"Other landing, {state}", new Vector3(left + 5.4f, -1f, -7.4f), new Vector3(left + 15f, 0f, -4f), room.Palette.Ground);
        room.Water(new Vector3(left + 0.6f, -1f, -7.4f), new Vector3(left + 5.4f, -0.3f, -4f), 5);
        room.Ferry($"Ferry, {state}", new Vector3(left + 0.6f, 0f, -5.6f), new Vector3(left + 5.4f, 0f, -5.6f), 1f, size: 1.8f);
        room.StepFloor($"Stones, {state}", new Vector3(left + 8.6f, 0f, -5.7f), StepLayout.Open);
        // Both tracks share the starting point and part to z = -4.5 and z = -6.9, which keeps them
        // on the landing between -7.4 and -4.
        Vector3 fork = new(left + 11.6f, 0f, -5.7f), end = fork + Vector3.Right * 2f;
        room.Fork($"Points, {state}", room.Track($"Left track, {state}", fork, end + Vector3.Forward * 1.2f),
            room.Track($"Right track, {state}", fork, end + Vector3.Back * 1.2f));
    }

    /// <summary>Uses all machines: moves each one to its end position, breaks the wall, and lets the hero take the battery.</summary>
    private static void Use()
    {
        var movers = new List<TransformPingable>();
        SceneObject.FindAll(movers);
        foreach (var mover in movers)
            if (IsUsed(mover)) mover.AppearPinged(null, new PingParameter
            {
                parameterType = PingParameterType.PlayDirection, playDirectionParameter = PlayDirection.Forward
            });
        var face = SceneObject.Find("Cracked wall, used face")!.Get<HitableStateBehaviour>()!;
        // The wall is broken by two blows of one point of damage each.
        for (var blow = 0; blow < 2; blow++) face.ReceiveDamage(1, null, DamageType.PlayerSword);
        SceneObject.Find("Battery, used")!.Get<Useable>()!.SetBeingUsed(true, null);
        SceneObject.Find("Stones, used")!.Get<PatternStepTileController>()!.ShowPath(true);
        SceneObject.Find("Points, used")!.Get<SplitterTrackPingable>()!.AppearPinged(null, new PingParameter());
    }

    /// <summary>
    /// Climbs from the mover to the root, because the moving piece may be a nested part whose own
    /// name doesn't tell the state. One matching ancestor is enough.
    /// </summary>
    private static bool IsUsed(Component mover)
    {
        for (var at = mover.Transform; at is not null; at = at.Parent)
            if (at.Name.Contains($", {Used}", System.StringComparison.Ordinal)) return true;
        return false;
    }
}
