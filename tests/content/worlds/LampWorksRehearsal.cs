using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class LampWorksRehearsal
{
    [Fact]
    public void Lamp_works_level_can_be_finished()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W02_L03");
        var player = new Rehearsal(game) { GoesBackAfter = 9.0 };
        Play(player, static _ => { });
        new Crossings(player, SceneIdentifier.W02_L03).WalkAll().TurnBack();
        Assert.DoesNotContain(game.Log, static entry => entry.Level == LogLevel.Error);
        player.ReopenAll();
    }

    [Theory]
    [InlineData(11.1f, 4f, null)]
    [InlineData(10f, 2.9f, "Left lamp")]
    public void Hero_can_kick_a_lamp_only_if_it_can_roll_away_from_him(float x, float z, string? lamp)
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W02_L03");
        var play = new Rehearsal(game);
        play.Begin();
        PlayerManager.Position = new Vector3(x, 0f, z);
        play.Wait(0.3);
        Assert.Equal(lamp, PlayerManager.Interact!.NearestInteractable?.Name);
    }

    /// <summary>
    /// A kicked lamp rolls until something stops it, and can't be pulled back. So the test searches all positions that both lamps can
    /// reach with kicks from places where the hero can stand.
    /// </summary>
    [Fact]
    public void Every_shutter_can_still_be_opened_wherever_the_lamps_have_been_kicked()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W02_L03");
        new Rehearsal(game).Begin();
        GridSliderPingable[] lamps = [.. from name in (string[])["Left lamp", "Right lamp"]
            select SceneObject.Find(name)!.Get<GridSliderPingable>()!];
        var begin = Array.ConvertAll(lamps, static lamp => (X: (int)(lamp.Transform.Position.x - 9f) / 2,
            Y: (int)(lamp.Transform.Position.z - 3f) / 2));
        foreach (var lamp in lamps) lamp.Object.SetActive(false);
        HashSet<(int X, int Y)> iron = [.. from x in Enumerable.Range(0, 7) from y in Enumerable.Range(0, 4)
            where Physics.RayCast(Middle(x, y) + Vector3.Up * 4f, Vector3.Down, out var hit, 5f) && hit.Collider.Object.Name == "Iron floor"
            select (x, y)];
        string[] shutters = ["First shutter", "Second shutter", "Shutter of the shop"];
        var positions = Search(begin[0], begin[1]).Positions;
        Assert.InRange(positions.Count, 50, 400);
        Assert.All(positions, position => Assert.Equal(shutters, Search(position.Left, position.Right).Opened));

        (HashSet<((int X, int Y) Left, (int X, int Y) Right)> Positions, SortedSet<string> Opened) Search((int X, int Y) left,
            (int X, int Y) right)
        {
            HashSet<((int X, int Y) Left, (int X, int Y) Right)> seen = [(left, right)];
            SortedSet<string> opened = [];
            var queue = new Queue<((int X, int Y) Left, (int X, int Y) Right)>(seen);
            while (queue.TryDequeue(out var from))
                foreach (var isLeft in (bool[])[true, false])
                    foreach (var (x, y) in ((int, int)[])[(0, 1), (0, -1), (1, 0), (-1, 0)])
                    {
                        var (cell, other) = isLeft ? from : (from.Right, from.Left);
                        if ((cell.X - x, cell.Y - y) == other || !CanStand(Middle(cell.X, cell.Y) - new Vector3(x, 0f, y))) continue;
                        for (var next = cell; iron.Contains(next) && next != other; next = (next.X + x, next.Y + y)) cell = next;
                        var to = isLeft ? (cell, other) : (other, cell);
                        if (to == from) continue;
                        opened.UnionWith(OpenedBy(isLeft ? 0 : 1, cell));
                        if (seen.Add(to)) queue.Enqueue(to);
                    }

            return (seen, opened);
        }

        static Vector3 Middle(int x, int y) => new(10f + 2f * x, 0f, 4f + 2f * y);

        static bool CanStand(Vector3 place) => !Physics.CheckSphere(place + Vector3.Up * 0.6f, 0.3f);

        IEnumerable<string> OpenedBy(int lamp, (int X, int Y) cell) =>
            from trigger in lamps[lamp].triggers where trigger.IsMatch(cell.X - begin[lamp].X, cell.Y - begin[lamp].Y)
            from receiver in trigger.onPositionReached.Receivers.OfType<TransformPingable>() select receiver.Object.Name;
    }

    /// <param name="look">Called at moments worth an image, with its name.</param>
    internal static void Play(Rehearsal play, Action<string> look)
    {
        play.Begin();
        Assert.All(Arena.All<PowerLines>(), static cable => Assert.True(FacesCamera(cable), cable.Name));
        play.Until(static () => Arena.All<BlendShapeFromStaticVec4>()[0].lerpParam > 0.9f, "a new lamp frowns to the music");
        Take(play, InventoryItemType.BATTERY_01, 5f, 1.6f);

        Kick(play, "Right lamp", 14f, 2.3f, new Vector3(14f, 0f, 10f));
        Around(play, 12f, 12.2f);
        Take(play, InventoryItemType.BATTERY_02, 14f, 13.3f);
        play.Go(14f, 12.2f);

        // The right lamp, which has already been moved, stops the left lamp halfway up.
        Around(play, 10f, 2.3f);
        Kick(play, "Left lamp", 10f, 2.3f, new Vector3(10f, 0f, 10f));
        Around(play, 8.4f, 10f);
        Kick(play, "Left lamp", 8.9f, 10f, new Vector3(12f, 0f, 10f));
        Around(play, 12f, 11.7f);
        Kick(play, "Left lamp", 12f, 11.3f, new Vector3(12f, 0f, 4f));
        Around(play, 8.4f, 4f);
        Kick(play, "Left lamp", 10.6f, 4f, new Vector3(14f, 0f, 4f));
        Kick(play, "Left lamp", 14f, 2.3f, new Vector3(14f, 0f, 8f));
        Kick(play, "Left lamp", 12.3f, 8f, new Vector3(22f, 0f, 8f));
        Kick(play, "Left lamp", 22f, 9.5f, new Vector3(22f, 0f, 4f));
        Kick(play, "Left lamp", 23.6f, 4f, new Vector3(18f, 0f, 4f));
        Kick(play, "Left lamp", 18f, 2.3f, new Vector3(18f, 0f, 10f));
        play.Go(21f, 3f);
        play.Go(21f, 12.2f);
        play.Go(18f, 12.2f);
        Take(play, InventoryItemType.BATTERY_03, 17.6f, 13.3f);
        Take(play, InventoryItemType.BATTERY_04, 18.4f, 13.3f);
        play.Go(18f, 12.2f);
        play.Go(26f, 12.2f);
        for (var i = 0; i < 4; i++) Fill(play, i);

        // The hero gets the fifth battery from the wind-up man, who sits in the dark until the great lamp burns.
        play.Go(26f, 12.2f);
        play.Go(5.7f, 12.2f);
        play.Go(5.7f, 10.5f);
        play.Face(3.5f, 10.5f);
        play.Use();
        play.Until(static () => Has(InventoryItemType.BATTERY_05), "the battery of the lantern");
        play.Wait(5.0);
        Assert.Equal(0f, LanternLight());
        look("eyes");
        play.Go(8f, 2f);
        play.Go(26f, 2f);
        Fill(play, 4);
        play.Until(static () => VariableManager.Get(Variable.W02_TrainManPositionID) == 5, "the great lamp");
        play.Until(static () => SceneObject.Find("Wind-up man")!.Transform.Position.x < -4f, "he has gone home", 30.0);
        Assert.True(LanternLight() > 5f, "the floor around him is lit by his new lantern");
        look("light");
        play.Go(26f, 2f);
        play.Go(8f, 2f);
        play.Go(3f, 6f);
        play.Steer(Vector3.Left);
        play.Until(static () => SceneManager.IsUnderWay, "the way out is taken");
    }

    /// <summary>Goes to a position along the left side of the iron floor.</summary>
    private static void Around(Rehearsal play, float x, float z)
    {
        play.Go(8f, Rehearsal.Hero.z > 7f ? 12.2f : 2.2f);
        play.Go(8f, z);
        play.Go(x, z);
    }

    private static void Take(Rehearsal play, InventoryItemType item, float x, float z)
    {
        play.Go(x, z);
        play.Face(x, z + 1f);
        play.Use();
        play.Until(() => Has(item), $"{item} in the bag");
        play.Wait(0.8);
    }

    private static void Fill(Rehearsal play, int socket)
    {
        // Approaches the socket from the left, so that its post is in front of the hero.
        play.Go(26.8f, 2.7f + socket * 2f);
        play.Go(27.8f, 2.7f + socket * 2f);
        play.Face(28.5f, 2.5f + socket * 2f);
        var bag = InventoryManager.Instance!.publicInventoryItems.Count;
        play.Give([InventoryItemType.BATTERY_01, InventoryItemType.BATTERY_02, InventoryItemType.BATTERY_03, InventoryItemType.BATTERY_04,
            InventoryItemType.BATTERY_05]);
        play.Until(() => InventoryManager.Instance!.publicInventoryItems.Count < bag, $"a battery in socket {socket + 1}");
        play.Wait(0.8);
        play.Go(26.8f, 2.7f + socket * 2f);
    }

    /// <summary>Returns whether the player sees a glowing cable, which is a ribbon that is drawn from one side only.</summary>
    private static bool FacesCamera(PowerLines cable)
    {
        var ribbon = cable.Get<MeshFilter>()!.SharedMesh!;
        var corners = Array.ConvertAll(ribbon.Triangles[..3], corner => ribbon.Vertices[corner]);
        var side = Vector3.Cross(corners[1] - corners[0], corners[2] - corners[0]);
        return Vector3.Dot(side, CameraManager.Transform!.Forward) < 0f;
    }

    /// <summary>Returns the radius of the light around the wind-up man, on the floor or on the wall.</summary>
    private static float LanternLight()
    {
        List<Projector> circles = [];
        SceneObject.Find("Wind-up man")!.GetAllInChildren(circles);
        return circles.Max(static circle => circle.OrthographicSize);
    }

    private static bool Has(InventoryItemType item) => InventoryManager.Instance?.publicInventoryItems.Contains(item) == true;

    private static void Kick(Rehearsal play, string name, float x, float z, Vector3 stops)
    {
        var lamp = SceneObject.Find(name)!.Transform;
        play.Go(x, z);
        play.Face(lamp.Position.x, lamp.Position.z);
        play.Wait(0.3);
        play.Use();
        play.Until(() => Vector3.Distance(lamp.Position with { y = 0f }, stops) < 0.1f, $"{name} at {stops}, it is at {lamp.Position}",
            6.0);
        play.Wait(0.5);
    }
}
