using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;
using TileType = PatternStepTileController.TileLayout.TileType;

namespace Vimbrel.Content.Tests;

public sealed class FlowerClockRehearsal
{
    [Fact]
    public void Flower_clock_level_can_be_finished()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W01_L04");
        var player = new Rehearsal(game) { GoesBackAfter = 9.0 };
        Play(player, static _ => { });
        new Crossings(player, SceneIdentifier.W01_L04).WalkAll().TurnBack();
        player.ReopenAll();
    }

    [Fact]
    public void Correct_and_wrong_stepping_stones_look_different_at_every_time_of_day()
    {
        var window = new ShutteredWindow(new SdlWindow("Stones", new Vector2Int(640, 360))) { IsShut = true };
        using var game = new SteppedGame(window);
        WholeGame.Launch("W01_L04");
        game.Step(1.0);
        var floor = SceneObject.Find("Drum's stones")!.Get<PatternStepTileController>()!;
        floor.ShowPath(true);
        game.Step(5.0);
        var stones = Arena.All<PatternStepTile>().FindAll(static stone => stone.Transform.Position.x is > 5.5f and < 6.5f);
        stones.Sort(static (a, b) => a.Transform.Position.z.CompareTo(b.Transform.Position.z));
        stones[0].SetGlow(floor.failColor, forceNow: true);
        stones[1].SetGlow(floor.tileDownColor, forceNow: true);
        foreach (var hour in (string[])["Evening", "Night falls", "Day comes back"])
        {
            foreach (var wash in Arena.All<GlobalShaderVariablePingable>())
                if (wash.Name.StartsWith(hour, StringComparison.Ordinal)) wash.AppearPinged(null, new PingParameter());
            game.Step(3.0);
            window.IsShut = false;
            game.StepFrames(1);
            window.IsShut = true;
            var picture = Picture.OfScreen();
            // The colours are read next to the flowers on the stones.
            var plain = new Vector3(0.6f, 0.1f, 0.3f);
            double wrong = Brightness(picture, stones[0], plain), done = Brightness(picture, stones[1], plain),
                toDo = Brightness(picture, stones[2], plain);
            picture.Should(toDo > 2.0 * done && done > 1.5 * wrong,
                $"{hour}: {toDo:0.00} to do, {done:0.00} done, {wrong:0.00} wrong", "stones");
            // A stone without a visible flower looks like a missing texture.
            var petal = Brightness(picture, stones[0], new Vector3(0.36f, 0.14f, 0f));
            picture.Should(petal > 1.2 * wrong, $"{hour}: {petal:0.00} petal of a wrong stone, {wrong:0.00} beside it", "stones");
        }
    }

    [Fact]
    public void Stepping_stones_show_all_correct_ones_or_all_wrong_ones()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W01_L04");
        Assert.All(SavedTileLayouts.Load().savedLayouts, static layout =>
        {
            var shown = layout.glowPoints.Select(layout.IndexOf).ToHashSet();
            var isWrong = layout.validTiles[shown.First()] == TileType.Invalid;
            Assert.All(layout.validTiles.Index().Where(static stone => stone.Item != TileType.NonExistant),
                stone => Assert.Equal(stone.Item == TileType.Invalid == isWrong, shown.Contains(stone.Index)));
        });
    }

    [Theory]
    [InlineData(16.0)]
    [InlineData(20.0)]
    public void Acorn_appears_after_the_last_spider_has_been_beaten(double lastBeaten)
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W01_L04");
        var player = new Rehearsal(game);
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk, "he has walked in");
        SaveManager.Configuration.CheatInvulnerability.Value = true;
        var announced = new List<string>();
        ObjectiveManager.OnObjectiveChanged += (objective, isNew, _) =>
        {
            if (isNew) announced.Add(objective);
        };
        SceneObject.Find("Midnight")!.Get<PingableRelay>()!.AppearPinged(null, new PingParameter());
        player.Wait(lastBeaten - 4.0);
        // During the fight, the bell gives no hints.
        foreach (var (part, blow) in ((string, DamageType)[])
            [("Bell", DamageType.PlayerSword), ("Held blow", DamageType.PlayerWindupSword)])
        {
            SceneObject.Find(part)!.Get<HitableStateBehaviour>()!.ReceiveDamage(1, null, blow);
            player.Wait(2.0);
        }

        Assert.Empty(announced);
        Assert.Equal("OBJECTIVE_W01_03", ObjectiveManager.Objective);
        Assert.NotEmpty(SpiderManager.Instance.ActiveSpiders);
        Assert.True(Place("Acorn of the clock").Position.y < -1f);
        SceneObject.Find("Spiders of midnight")!.Get<SpiderSpawnPingable>()!
            .AppearPinged(null, new PingParameter { parameterType = PingParameterType.Reset });
        player.Until(static () => Place("Acorn of the clock").Position.y > -0.01f, "the acorn has appeared", 5.0);
        Assert.Empty(SpiderManager.Instance.ActiveSpiders);

        // The clock is awake now, so the hero isn't asked to wake it, even if he leaves without the acorn and comes back.
        player.Until(() => announced.Contains("OBJECTIVE_W01_03"), "he is asked for the acorns", 2.0);
        player.Enter(SceneEntryPoint.W01_L04_E01);
        player.Wait(3.0);
        Assert.Equal("OBJECTIVE_W01_03", ObjectiveManager.Objective);

        // If he strikes its bell again, he isn't told how to ring it either.
        SceneObject.Find("Bell")!.Get<HitableStateBehaviour>()!.ReceiveDamage(1, null, DamageType.PlayerSword);
        player.Wait(2.0);
        Assert.Equal("OBJECTIVE_W01_03", ObjectiveManager.Objective);
    }

    [Fact]
    public void Hero_cannot_leave_the_room_by_dodging_during_a_fight()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W01_L04");
        var player = new Rehearsal(game);
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk, "he has walked in");
        var foe = new Foe();
        CombatManager.Instance!.AddCombatant(foe);
        player.Wait(0.5);
        for (var darts = 0; darts < 4; darts++) player.Dart(13f, -4f);
        Assert.False(SceneManager.IsUnderWay);

        CombatManager.Instance.RemoveCombatant(foe, CombatExitType.Victory);
        player.Steer(Vector3.Back);
        player.Until(static () => SceneManager.IsUnderWay, "the way out is open again");
    }

    /// <param name="look">Called at moments that are worth saving as an image. The argument is the name of the image.</param>
    internal static void Play(Rehearsal player, Action<string> look)
    {
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk, "he has walked in");
        look("clock");
        player.Go(8f, 2.6f);
        player.Go(1.8f, 3f);
        player.Go(1.8f, 10f);
        TurnSmallHand(player);

        SaveManager.Instance.Save(force: true);
        player.Fall();
        Walk(player, (6f, 12.9f), (18f, 12.9f), (19.8f, 12.9f));
        TurnBigHand(player);
        Walk(player, (18f, 9f), (18f, 13f), (13f, 13f));
        player.Until(static () => Place("Shutters").Position.y > 2.4f, "the shutters are up");

        Walk(player, (13f, 14.2f));
        RaiseMoon(player);
        look("midnight");
        player.Until(static () => SpiderManager.Instance.ActiveSpiders.Count > 0, "the first spiders land");
        player.Fall();
        Assert.Empty(SpiderManager.Instance.ActiveSpiders);
        new Fighter(player).Fight(13f, 9f, static () => Place("Acorn of the clock").Position.y > -0.01f
            && SpiderManager.Instance.ActiveSpiders.Count == 0, "it has struck twelve, and the night is won");
        Walk(player, (15.2f, 12.9f));
        // The fight may have ended on the other side of the clock, so the hero returns first.
        player.Face(15.6f, 13.2f);
        player.Use();
        player.Until(HasAcorn, "the acorn is in the bag");
        Walk(player, (8f, 13f), (8f, 2.6f), (13f, 2f));
        player.Steer(Vector3.Back);
        player.Until(static () => SceneManager.IsUnderWay, "the way out is taken");
    }

    /// <summary>Strikes the first drum, beside which the hero stands, and walks over the stones that have lit up.</summary>
    internal static void TurnSmallHand(Rehearsal player)
    {
        player.Face(4f, 10f);
        player.Strike();
        player.Wait(5.0);
        Walk(player, (1.8f, 3f), (6f, 3f), (6f, 5f), (4f, 5f), (4f, 7f), (6f, 7f), (6f, 9f), (6f, 11f));
        player.Until(static () => Up("Small hand"), "the small hand is at twelve");
    }

    /// <summary>Like <see cref="TurnSmallHand"/>, but for the stones on the right.</summary>
    internal static void TurnBigHand(Rehearsal player)
    {
        player.Face(21f, 13.2f);
        player.Strike();
        player.Wait(5.0);
        Walk(player, (18f, 12.6f), (18f, 3f), (20f, 3f), (20f, 5f), (22f, 5f), (22f, 7f), (24f, 7f), (24f, 11f), (22f, 11f), (20f, 11f),
            (20f, 9f));
        player.Until(static () => Up("Big hand"), "the big hand is at twelve");
    }

    /// <summary>Strikes the bell in the tower, before which the hero stands, and walks over the stones of both sides.</summary>
    internal static void RaiseMoon(Rehearsal player)
    {
        player.Face(13f, 15f);
        player.HoldBlow();
        player.Wait(5.0);
        Walk(player, (12f, 13f), (12f, 11f), (14f, 11f), (16f, 11f), (18f, 11f), (18f, 7f), (16f, 7f), (18f, 7f), (18f, 3f), (14f, 3f),
            (14f, 5f), (14f, 3f), (10f, 3f), (10f, 5f), (8f, 5f), (8f, 9f), (10f, 9f));
        player.Until(static () => Place("Moon").Position.y > 5f, "the moon is up");
    }

    private static void Walk(Rehearsal player, params ReadOnlySpan<(float X, float Z)> places)
    {
        foreach (var (x, z) in places) player.Go(x, z);
    }

    /// <summary>
    /// Returns the relative luminance plus the light that a screen reflects. The ratio of two such values is their contrast.
    /// </summary>
    private static double Brightness(Picture picture, PatternStepTile stone, Vector3 place)
    {
        var at = CameraManager.Camera!.WorldToScreen(stone.Transform.Position + place);
        var color = picture[(int)at.x, (int)at.y];
        return 0.05 + 0.2126 * Math.Pow(color.r / 255.0, 2.2) + 0.7152 * Math.Pow(color.g / 255.0, 2.2)
            + 0.0722 * Math.Pow(color.b / 255.0, 2.2);
    }

    private static bool HasAcorn() => InventoryManager.Instance!.ContainsInventoryItem(InventoryItemType.NUT);
    internal static bool Up(string hand) => Place(hand).Forward.z < -0.99f;
    private static Transform Place(string name) => SceneObject.Find(name)!.Transform;

    private sealed class Foe : ICombatant
    {
        public CombatantType CombatantType => CombatantType.Spider;
        public Transform Transform => TransformManager.Instance.Root;
    }
}
