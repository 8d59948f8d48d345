using System;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class PondRehearsal
{
    /// <summary>The jetties only reachable across the water, each with the swan that carries the hero there.</summary>
    private static readonly (Vector3 At, string Swan)[] Jetties =
        [(new(7.9f, 0f, 15.4f), "Swan of the clock"), (new(32f, 0f, 15.4f), "Swan of the hill"), (new(35f, 0f, 5.2f), "Swan of the loom")];

    [Fact]
    public void Pond_level_can_be_finished()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W01_L05");
        var player = new Rehearsal(game) { GoesBackAfter = 9.0 };
        var crossings = new Crossings(player, SceneIdentifier.W01_L05) { Leads = goal => Cross(player, goal) };
        // The last swan sleeps until the evening, so its entrance and exit are excluded.
        PlayAll(player, () => crossings.WalkAll(nameof(SceneEntryPoint.W01_L05_E04), "To the loom"));
        crossings.WalkAll().TurnBack();
        player.ReopenAll();
    }

    [Fact]
    public void Companion_shows_the_hero_the_way_to_the_acorn()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W01_L05");
        var player = new Rehearsal(game);
        player.Begin();
        player.Go(22.8f, 8.3f);
        player.Face(22.8f, 9.2f);
        player.Use();
        player.Wait(4.0);
        var lamp = SceneObject.Find("Companion")!.Transform;
        Assert.InRange(lamp.Position.x, 14f, 18f);
        player.Go(9f, 8f);
        player.Wait(3.0);
        Assert.True(Vector3.Distance(lamp.Position, SceneObject.Find("Acorn on the shore")!.Transform.Position) < 1.5f);
    }

    [Fact]
    public void No_spiders_land_after_the_third_acorn_has_ended_the_rain()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W01_L05");
        var player = new Rehearsal(game);
        player.Begin();
        for (var i = 1; i <= 3; i++) InventoryManager.Instance!.AddInventoryItem(InventoryItemType.NUT, silent: true);
        foreach (var cup in (float[])[16.3f, 18.5f, 20.7f])
        {
            player.Go(cup, 7.2f);
            player.Face(cup, 8.6f);
            player.Give(InventoryItemType.NUT);
        }

        player.Wait(4.0);
        Assert.True(Has(0));
        Assert.Empty(SpiderManager.Instance.ActiveSpiders);
    }

    /// <summary>Plays noon, rain and evening, with the acorns that the hero would get in other rooms.</summary>
    internal static void PlayAll(Rehearsal player) => PlayAll(player, static () => { });

    private static void PlayAll(Rehearsal player, Action between)
    {
        Play(player, static _ => { });
        ComeBack(SceneEntryPoint.W01_L05_E02);
        PlayRain(player, static _ => { });
        ComeBack(SceneEntryPoint.W01_L05_E03);
        PlayEvening(player, static _ => { });

        // Lets the hero return as if he had visited mill hill or the flower clock. He gets an acorn there.
        void ComeBack(SceneEntryPoint entry)
        {
            player.Arrive();
            between();
            InventoryManager.Instance!.AddInventoryItem(InventoryItemType.NUT, silent: true);
            player.Enter(entry);
        }
    }

    /// <summary>Plays noon: the hero gets the first acorn, and a swan carries him to mill hill.</summary>
    /// <param name="look">Called at moments worth an image, with its name.</param>
    internal static void Play(Rehearsal player, Action<string> look)
    {
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk, "he has walked in");
        look("noon");
        player.Go(7.3f, 5.7f);
        player.Use();
        player.Until(static () => Has(1), "the acorn is in the bag");
        Give(player, 16.3f);
        SaveManager.Instance.Save(force: true);
        player.Fall();

        player.Go(16.3f, 5f);
        player.Go(24f, 8f);
        Ride(player, "Swan of the hill, near side");
        Leave(player, 36.7f, 15.6f, Vector3.Forward);
    }

    /// <summary>Plays the rain, which the second acorn causes. Another swan carries the hero to the flower clock.</summary>
    /// <param name="player">The simulated player, whose hero returns from mill hill.</param>
    /// <param name="look">Called at moments worth an image, with its name.</param>
    internal static void PlayRain(Rehearsal player, Action<string> look)
    {
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk, "he has walked in");
        Ride(player, "Swan of the hill, far side");
        Give(player, 18.5f);
        player.Wait(3.0);
        look("rain");
        new Fighter(player).Fight(20f, 5.6f, static () => SpiderManager.Instance.ActiveSpiders.Count == 0, "nobody spits any more");
        player.Go(14f, 8f);
        Ride(player, "Swan of the clock, near side");
        Leave(player, 3.7f, 15.6f, Vector3.Forward);
    }

    /// <summary>Plays the evening: the third acorn completes the tune, and the last swan wakes up.</summary>
    /// <param name="player">The simulated player, whose hero returns from the flower clock.</param>
    /// <param name="look">Called at moments worth an image, with its name.</param>
    internal static void PlayEvening(Rehearsal player, Action<string> look)
    {
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk, "he has walked in");
        Ride(player, "Swan of the clock, far side");
        player.Go(14f, 8f);
        Give(player, 20.7f);
        player.Go(22f, 6f);
        player.Wait(2.0);
        look("evening");
        Ride(player, "Swan of the loom, near side");
        Leave(player, 38f, 5.4f, Vector3.Right);
    }

    /// <summary>Rides to the jetty from which the hero can walk to a position.</summary>
    private static void Cross(Rehearsal player, Vector3 goal)
    {
        var (from, to) = (SwanAt(Rehearsal.Hero), SwanAt(goal));
        if (from == to) return;
        if (from is not null) Ride(player, $"{from}, far side");
        if (to is not null) Ride(player, $"{to}, near side");

        static string? SwanAt(Vector3 place) =>
            Array.Find(Jetties, jetty => ((jetty.At - place) with { y = 0f }).Length < 7f).Swan;
    }

    /// <summary>Waits for the swan and rides it.</summary>
    private static void Ride(Rehearsal player, string side)
    {
        var seat = SceneObject.Find(side)!;
        player.Walk(seat.Get<Interactable>()!.interactNodesParent!.GetChild(0).Position);
        player.Until(() => seat.Get<Useable>()!.CanBeUsed, "the swan is there");
        player.Use();
        player.Until(static () => !PlayerManager.IsIdle, "he leaps");
        player.Until(static () => PlayerManager.IsIdle, "the swan has brought him over");
    }

    private static void Leave(Rehearsal player, float x, float z, Vector3 way)
    {
        player.Go(x, z);
        player.Steer(way);
        player.Until(static () => SceneManager.IsUnderWay, "the way out is taken");
    }

    private static void Give(Rehearsal player, float cup)
    {
        player.Go(cup, 7.2f);
        for (var i = 0; i < 10 && !Has(0); i++)
        {
            player.Go(cup, 7.2f);
            player.Face(cup, 8.6f);
            player.Press(DeviceControl.Action4);
            player.Wait(0.5);
            player.Use();
            player.Wait(1.5);
        }

        Assert.True(Has(0));
    }

    private static bool Has(int acorns) => InventoryManager.Instance!.Items.Count == acorns;
}
