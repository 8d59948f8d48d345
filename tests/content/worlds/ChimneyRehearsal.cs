using System;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class ChimneyRehearsal
{
    [Fact]
    public void Coal_goes_back_until_it_strikes_six()
    {
        using var game = new SteppedGame();
        game.Host.Arguments = ["vimbrel", "W02_L06"];
        WholeGame.Launch();
        Play(new Rehearsal(game), static _ => { });
    }

    [Fact]
    public void Nothing_bubbles_before_there_is_gas()
    {
        using var game = new SteppedGame();
        game.Host.Arguments = ["vimbrel", "W02_L06"];
        WholeGame.Launch();
        new Rehearsal(game).Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk, "he has walked in");
        var bubbling = Arena.All<AudioSource>().FindAll(
            static source => source.IsPlaying && source.Clip!.Name == Sounds.Of("KettleBoil")[0].Name);
        var ear = AudioListenerManager.Position;
        Assert.All(bubbling, source => Assert.True(Vector3.Distance(source.Transform.Position, ear) > source.MaxDistance));
        Assert.Single(bubbling);
    }

    /// <param name="player">Who sends the coal back.</param>
    /// <param name="look">Hears where a picture would be worth it.</param>
    internal static void Play(Rehearsal player, Action<string> look)
    {
        // Whether one survives it is asked elsewhere.
        player.AfterFrame = static () => PlayerManager.Health?.Heal(1);
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk, "he has walked in");
        player.SendBack(new Vector3(9.5f, 0f, 4.6f), static () => Place("Wall").Position.y < -1f, "the wall sinks");
        player.Wait(9.0);
        look("pipes");
        player.SendBack(new Vector3(9.5f, 0f, 4.6f), static () => Place("Upper wall").Position.y < -10f, "the wall sinks again");
        player.Wait(8.0);
        look("sky");
        for (var i = 0; i < 6 && VariableManager.Get(Variable.PlagueDefeated) == 0; i++)
        {
            player.SendBack(new Vector3(9.5f, 0f, 4.6f), static () => Place("Stoker on the floor").Position.y < 0.1f, "he has come down");
            player.StrikeFrom(9.5f, 7.2f, Vector3.Forward, static () => Place("Stoker on the floor").Position.y > 0.5f
                || VariableManager.Get(Variable.PlagueDefeated) == 1, "two blows");
        }

        player.Until(static () => VariableManager.Get(Variable.PlagueDefeated) == 1
            && Place("Rail").Position.y < -1.5f, "it has struck six");
        player.AfterFrame = null;
        look("six");
        player.Go(16.5f, 3.5f);
        player.Steer(Vector3.Right);
        player.Until(static () => SceneManager.IsUnderWay, "he rides down");
    }

    private static Transform Place(string name) => SceneObject.Find(name)!.Transform;
}
