using System;
using System.Collections.Generic;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Tests pieces of the kit as players use them.</summary>
public sealed class UsableObjectTests
{
    [Fact]
    public void Rendering_usable_objects_logs_no_errors()
    {
        var window = new ShutteredWindow(new SdlWindow("Pieces", new Vector2Int(1600, 900))) { IsShut = true };
        using var game = new SteppedGame(window);
        WholeGame.LaunchWithoutLevel(game);
        var room = RoomOfPieces.Build(game);
        game.StepFrames(5);
        SaveManager.Instance.Load(preload: false);
        game.StepFrames(2);
        room.Stones.Object.Get<PatternStepTileController>()!.ShowPath(true);
        game.Step(1.2);
        window.IsShut = false;
        game.StepFrames(1);
        Picture.OfScreen().Save("pieces");
        Assert.DoesNotContain(game.Log, static entry => entry.Level != LogLevel.Info);
    }

    [Fact]
    public void Every_usable_object_works_at_the_first_attempt()
    {
        using var game = new SteppedGame();
        WholeGame.LaunchWithoutLevel(game);
        var room = RoomOfPieces.Build(game);
        game.StepFrames(5);
        SaveManager.Instance.Load(preload: false);
        var player = new Rehearsal(game);
        player.Until(static () => PlayerManager.CanWalk, "the hero can walk");

        player.Go(-11.5f, 0.4f);
        player.Use();
        player.Until(() => IsUp(room.Gate), "the lever has opened its gate");

        player.Go(-9f, -2f);
        player.Use();
        player.Until(static () => InventoryManager.Instance!.ContainsInventoryItem(InventoryItemType.BATTERY_01),
            "the battery is in the bag");

        player.Go(-6.5f, -0.7f);
        player.Press(DeviceControl.Action4);
        player.Wait(0.5);
        player.Use();
        player.Until(() => IsUp(room.Lid), "the battery has opened the lid");

        player.Go(-3.5f, 0f);
        player.HoldUse(() =>
        {
            player.Steer(Vector3.Right);
            return IsUp(room.Hatch);
        }, "the crate has opened the hatch");
        player.Steer(default);
        player.Wait(0.5);

        player.Go(0.5f, -3f);
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(2f, -3f), (2f, 3f), (4f, 3f), (4f, 1f)]) player.Go(x, z);
        player.Until(() => IsUp(room.Arch), "the dance has opened the arch");

        PlayerManager.Health!.Health = PlayerManager.Health.RegenHealthMax;
        player.Go(7f, 4f);
        var hearts = new List<HealthOrb>();
        player.StrikeFrom(7f, 2.5f, Vector3.Back, () =>
        {
            SceneObject.FindAll(hearts);
            return hearts.Count > 0;
        }, "a heart springs out of the flower");
        player.Wait(1.0);
        if (hearts[0] is { IsDestroyed: false, CanBeCollected: true }) player.Go(hearts[0].Position.x, hearts[0].Position.z);
        player.Until(static () => PlayerManager.Health!.Health > PlayerManager.Health.RegenHealthMax, "the heart has healed him");

        player.Go(8f, 0f);
        player.Steer(Vector3.Right);
        player.Until(static () => MathF.Abs(Rehearsal.Hero.z) > 1.5f, "the wind carries him");
        player.Go(13f, -1.6f);
        player.Use();
        player.Until(static () => CollectibleManager.HasCollectible(CollectibleType.Kettle), "the picture is found");

        player.Go(14f, -3f);
        player.Steer(Vector3.Right);
        player.Until(static () => Rehearsal.Hero.x > 19f, "he has jumped over the gap");
        Assert.DoesNotContain(game.Log, static entry => entry.Level != LogLevel.Info);
    }

    private static bool IsUp(Moving gate) => gate.Transform.Position.y > 2f;
}
