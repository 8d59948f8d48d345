using System;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class FairRehearsal
{
    [Fact]
    public void Demo_level_restarts_after_it_has_been_finished()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W01_L01_Demo");
        Play(new Rehearsal(game));
    }

    [Fact]
    public void Demo_level_still_starts_if_the_hero_jumps_onto_the_stage_late()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W01_L01_Demo");
        Begin(new Rehearsal(game), () =>
        {
            game.Host.FakeInput.Press(Press.Blow);
            game.StepFrames(3);
            game.Host.FakeInput.Release(Press.Blow);
            PlayerManager.AddState(PlayerState.Carrying);
            game.Step(4.0);
            PlayerManager.RemoveState(PlayerState.Carrying);
        });
    }

    internal static void Play(Rehearsal player)
    {
        var fighter = new Fighter(player);
        Begin(player, () => player.Steer(Vector3.Forward));
        player.StrikeFrom(47.5f, 2.8f, Vector3.Forward, static () => Height("Apple") < 0.5f, "the apple falls");
        fighter.Fight(46f, 5f, static () => IsOn("Each bar"), "the first three are beaten");
        fighter.Fight(44.5f, 8.4f, static () => Height("Web gate") > 2.3f, "the nest has fallen", Vector3.Forward);
        player.Wait(1.0);
        for (var i = 0; i < 10 && !CollectibleManager.HasCollectible(CollectibleType.RuziPlay); i++)
        {
            player.Go(46f, 3.9f);
            player.Use();
            player.Wait(1.0);
        }

        player.Until(static () => SceneManager.IsUnderWay, "the curtain has closed", 40.0);
        player.Until(IsOnHisMark, "he stands on his mark again");
        Assert.False(CollectibleManager.HasCollectible(CollectibleType.RuziPlay));

        // The next visitor of the demo presses the attack button repeatedly while the curtain is still rising. Later, he leaves in the
        // middle of the game.
        Begin(player, () => player.Strike(14, pause: 0.12));
        player.Until(static () => SceneManager.IsUnderWay, "nobody plays any more", 70.0);
    }

    private static void Begin(Rehearsal player, Action comes)
    {
        player.Until(IsOnHisMark, "he waits for somebody");
        comes();
        player.Until(static () => Rehearsal.Hero.z > 2.3f && PlayerManager.CanWalk, "he is on the stage");
        player.Steer(default);
    }

    private static bool IsOnHisMark() =>
        !SceneManager.IsUnderWay && PlayerManager.PlayerExists && PlayerManager.CanWalk && Rehearsal.Hero.z < -2f;
    private static bool IsOn(string beat) => SceneObject.Find(beat)!.Get<DialogueEventRelayPingable>()!.transmit;
    private static float Height(string name) => SceneObject.Find(name)!.Transform.Position.y;
}
