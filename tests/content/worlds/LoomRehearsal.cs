using System;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class LoomRehearsal
{
    [Fact]
    public void The_loom_falls_when_all_its_weights_have()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W01_L06");
        Play(new Rehearsal(game), static _ => { });
    }

    /// <param name="player">Who plays it.</param>
    /// <param name="look">Hears where a picture would be worth it.</param>
    internal static void Play(Rehearsal player, Action<string> look)
    {
        // Whether one survives it is asked elsewhere.
        player.AfterFrame = static () => PlayerManager.Health?.Heal(1);
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk, "he has walked in");
        look("loom");
        Cut(1, 6.5f);
        Cut(2, 20.5f);
        player.Wait(5.0);
        player.Fall();
        player.SendBack(new Vector3(13.5f, 0f, 4f), static () => Fallen(3) && Fallen(4), "two balls of wool have come back to her");
        player.SendBack(new Vector3(13.5f, 0f, 4f), static () => Place("Thread 6").Position.y < 0.1f, "two more");
        Cut(5, 9f);
        Cut(6, 18f);
        player.Until(static () => VariableManager.Get(Variable.SpiderQueenDefeated) == 1, "the loom has fallen");
        player.AfterFrame = null;
        look("fallen");
        player.Until(static () => SpiderManager.Instance.ActiveSpiders.Count == 0, "the dance is over for everybody", 10.0);
        player.Go(13.5f, 9f);
        player.Steer(Vector3.Forward);
        player.Until(static () => SceneManager.IsUnderWay, "the way out is taken");

        void Cut(int thread, float x)
        {
            player.Go(x, 7.4f, 40.0);
            player.StrikeFrom(x, 7.4f, Vector3.Forward, () => Fallen(thread), $"thread {thread} has parted", 90.0);
        }
    }

    private static bool Fallen(int bag) => Place($"Sandbag {bag}").Position.y < 0.6f;
    private static Transform Place(string name) => SceneObject.Find(name)!.Transform;
}
