using System;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class LoomRehearsal
{
    private static readonly string[] Threads = ["Thread 1", "Thread 2", "Thread 5", "Thread 6"];

    [Fact]
    public void Loom_level_can_be_finished()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W01_L06");
        var player = new Rehearsal(game) { GoesBackAfter = 9.0 };
        Play(player, static _ => { });
        new Crossings(player, SceneIdentifier.W01_L06).WalkAll().TurnBack();
        player.ReopenAll();
    }

    [Fact]
    public void One_charged_attack_is_enough_to_cut_a_thread_of_the_loom()
    {
        using var game = new SteppedGame();
        var player = FaceFirstThread(game);
        player.HoldBlow();
        player.Until(static () => Fallen(1), "its weight falls", 1.0);
    }

    /// <summary>Players who see no effect of their first hits go away and look for something else.</summary>
    [Fact]
    public void First_hits_on_a_thread_of_the_loom_can_be_seen()
    {
        using var game = new SteppedGame();
        var player = FaceFirstThread(game);
        var (knot, stray) = (Place("Thread 1").Object.GetInChildren<MeshRenderer>()!.Transform, 0f);
        var rests = knot.Position;
        player.AfterFrame = () => stray = MathF.Max(stray, (knot.Position - rests).Length);
        for (var hit = 0; hit < 2; hit++)
        {
            stray = 0f;
            player.Strike();
            Assert.True(stray > 0.05f, $"Hit {hit + 1} moves the knot by {stray:0.00} m.");
        }

        Assert.False(Place("Thread 1, left strand").Get<MeshRenderer>()!.Enabled);
    }

    /// <summary>During the fight, the hero can't go behind the loom, and couldn't reach a spider there.</summary>
    [Fact]
    public void Spiders_knocked_back_by_a_hit_stay_in_front_of_the_loom()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W01_L06");
        new Rehearsal(game).Begin();
        var template = WholeGame.Open(game, "characters").Get<SceneObject>("Characters/Dancer")!.Get<Spider>()!;
        foreach (var x in (float[])[10f, 11.6f, 15.4f, 17f])
        {
            foreach (var way in (Vector3[])[new(-1f, 0f, 2f), Vector3.Forward, new(1f, 0f, 2f)])
            {
                var dancer = PoolManager.Allocate(template, new Vector3(x, 0.1f, 9.5f))!;
                dancer.SetStateImmediate(SpiderState.Flanking);
                dancer.Knockback(way);
                game.Step(0.5);
                Assert.InRange(dancer.Position.z, 5f, 10f);
                PoolManager.Free(dancer);
            }
        }
    }

    /// <summary>Starts the level and waits in front of the first thread until it hangs down. Enemies don't attack.</summary>
    private static Rehearsal FaceFirstThread(SteppedGame game)
    {
        WholeGame.Launch("W01_L06");
        var player = new Rehearsal(game);
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk, "he has walked in");
        PlayerManager.Fight!.attackable = false;
        player.Go(6.5f, 7.3f);
        player.Until(static () => Place("Thread 1").Position.y < 0.1f, "the first thread hangs there");
        player.Face(6.5f, 9f);
        return player;
    }

    /// <param name="look">Called at each moment that is worth an image, with a name for the image.</param>
    internal static void Play(Rehearsal player, Action<string> look)
    {
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk, "he has walked in");
        look("loom");
        Dance(static () => Fallen(1) && Fallen(2), "the first figure is over");
        look("threads");
        // Some spiders still attack while the queen bows, so the hero continues to fight.
        var bows = Time.Now + 4f;
        Dance(() => Time.Now >= bows, "the second figure begins");
        player.Fall();
        Dance(static () => VariableManager.Get(Variable.SpiderQueenDefeated) == 1, "the loom has fallen");
        look("fallen");
        player.Until(static () => SpiderManager.Instance.ActiveSpiders.Count == 0, "the dance is over for everybody", 10.0);
        player.Go(13.5f, 9f);
        player.Steer(Vector3.Forward);
        player.Until(static () => SceneManager.IsUnderWay, "the way out is taken");

        // Fights, and cuts whichever thread hangs within reach. That thread can also change when the hero dies.
        void Dance(Func<bool> until, string what)
        {
            var fencer = new Fencer(player);
            player.Until(() =>
            {
                if (SceneManager.IsUnderWay) return false;
                var thread = Array.Find(Threads, static thread => Place(thread).Position.y < 0.1f);
                if (thread is null) fencer.Act(new Vector3(13.5f, 0f, 4f));
                else fencer.Act(Place(thread).Position with { z = 7.4f }, Vector3.Forward);
                return until();
            }, what, 300.0);
            player.Steer(default);
        }
    }

    private static bool Fallen(int bag) => Place($"Sandbag {bag}").Position.y < 0.6f;
    private static Transform Place(string name) => SceneObject.Find(name)!.Transform;
}
