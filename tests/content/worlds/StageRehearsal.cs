using System;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class StageRehearsal
{
    /// <summary>Seconds for which the toad's line before his song must be heard, slightly less than its duration.</summary>
    internal const float Line = 3.4f;

    [Fact]
    public void Toad_fight_level_can_be_finished()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W03_L03");
        var player = new Rehearsal(game, 1.0 / 30.0) { GoesBackAfter = 9.0 };
        Play(player, static _ => { });

        // Returns to the stage after the fight, because a collectible picture left there must still be reachable.
        player.Arrive();
        player.Enter(SceneEntryPoint.W03_L03_E01);
        player.Until(static () => PlayerManager.CanWalk && Rehearsal.Hero.x > -9f, "he is on the stage again");
        player.Wait(1.0);
        player.Go(2.6f, 3.2f);
        // No more teeth fall, also when the room has been loaded again.
        var hearts = PlayerManager.Health!.Health;
        player.Wait(12.0);
        Assert.Equal(hearts, PlayerManager.Health.Health);
        // The exit to the bridge is excluded, because it can't be reached from the stage.
        new Crossings(player, SceneIdentifier.W03_L03).WalkAll("To the bridge").TurnBack();
        player.ReopenAll();
    }

    [Theory]
    [InlineData(1, "OBJECTIVE_W03_TAMBOURINE")]
    [InlineData(3, "OBJECTIVE_W03_GREENBAR")]
    public void Objective_is_shown_until_the_player_knows_how_the_toad_slips(int falls, string objective)
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W03_L03");
        var player = new Rehearsal(game);
        Ride(player, static _ => { });
        var fencer = new Fencer(player);
        Act(() => Falls == falls);
        var end = Time.Now + 30f;
        Act(() => Time.Now > end, isIdle: true);
        var line = SceneObject.FindFirst<ObjectiveUI>()!;
        Assert.Equal((objective, 1f), (ObjectiveManager.Objective, line.Alpha));
        Act(static () => SceneObject.Find("Toad")!.Get<Creep>()!.State == CreepState.Vulnerable);
        Assert.Equal((objective, 0f), (ObjectiveManager.Objective, line.Alpha));

        void Act(Func<bool> until, bool isIdle = false) => player.Until(() =>
        {
            StageRehearsal.Act(fencer, isIdle);
            return until();
        }, $"fall {falls}", 200.0);
    }

    /// <param name="look">Called at moments worth an image, with its name.</param>
    internal static void Play(Rehearsal player, Action<string> look)
    {
        Ride(player, look);
        player.Go(-1f, -2.5f);
        look("bars");
        var fencer = new Fencer(player);
        var (falls, talks) = (0, 0f);
        player.Until(() =>
        {
            if (Falls > falls) look($"fall {++falls}");
            if (falls == 5 && IsTalking) talks += Time.Delta;
            Act(fencer);
            return Fringe > 0f;
        }, "he sings", 300.0);
        Assert.True(talks > Line, $"The song interrupted the toad's line after {talks:0.0} s.");
        player.Steer(default);
        player.Until(static () => Fringe > 4.9f, "the fringe is up", 40.0);
        look("morning");
        player.Go(1.1f, 1.8f);
        player.Go(1.9f, 4.8f);
        player.Go(0f, 5.6f);
        player.Steer(Vector3.Forward);
        player.Until(static () => SceneManager.IsUnderWay, "the way out is taken");
    }

    /// <summary>Steps onto the moving xylophone bars that carry the hero, and leaves them at the stage.</summary>
    internal static void Ride(Rehearsal player, Action<string> look)
    {
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk && Rehearsal.Hero.x > -61.5f, "he has walked in");
        player.Go(-55f, 0f);
        foreach (var (x, what) in ((float, string)[])[(-45f, "tree"), (-33f, "friend"), (-21f, "stair")])
        {
            player.Until(() => Rehearsal.Hero.x > x, $"he rides past {x}", 40.0);
            look(what);
        }

        player.Until(static () => SceneObject.Find("Riding bars")!.Transform.Position.x > -13.05f, "the bars have docked", 30.0);
        player.Wait(0.3);
        player.Go(-8f, 0f);
    }

    /// <summary>Chooses the simulated player's input for the current phase of the fight.</summary>
    /// <param name="isIdle">True if the simulated player only avoids attacks. The toad then lands on its feet.</param>
    /// <param name="isKind">True to spare the toad, so that it can get up again.</param>
    internal static void Act(Fencer fencer, bool isIdle = false, bool isKind = false)
    {
        var (aside, skin) = (new Vector3(-0.5f, 0f, -2.8f), SceneObject.Find("Tambourine")!.Transform.Position.x);
        var (post, towards) = Falls switch
        {
            // The toad leaps at the hero, so he waits on the tambourine, on which the toad will slip.
            1 or 2 => (new Vector3(skin, 0f, 0f), default(Vector3)),
            3 or 4 when skin < 2f => (new Vector3(skin, 0f, -1.1f), Vector3.Forward),
            // Teeth fall next to the xylophone's bars, so the hero waits away from them.
            3 or 4 => (new Vector3(-2.2f, 0f, 0f), default),
            5 => (new Vector3(0f, 0f, -1.6f), Vector3.Forward),
            _ => (aside, default),
        };
        if (isIdle) fencer.Act(aside, isKind: true);
        else fencer.Act(post, towards, isKind);
    }

    /// <summary>Whether the toad says the line before his song.</summary>
    internal static bool IsTalking =>
        Arena.All<AudioSource>().Exists(static voice => voice is { IsPlaying: true, Clip.Name: "SPEAK_TOAD_02" });

    internal static int Falls => 5 - SceneObject.Find("What he can bear")!.Get<HealthbarPingable>()!.Health;
    internal static float Fringe => SceneObject.Find("Fringe")!.Transform.Position.y;
}
