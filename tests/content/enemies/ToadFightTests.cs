using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.State;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Plays the whole fight on the last stage.</summary>
public sealed class ToadFightTests
{
    private const int Hearts = 11;

    [Fact]
    public void Toad_fight_can_be_won_after_the_hero_has_died()
    {
        using var game = new SteppedGame();
        var player = Enter(game);
        PlayerManager.Health!.Health = 4;
        Play(player, static () => StageRehearsal.Falls == 1, "he has come down by himself", 40.0);
        player.Until(static () => PlayerManager.Health!.Health == Hearts, "what he had swallowed has come back", 3.0);
        // Gives the level time to save itself.
        player.Wait(3.0);
        // The hero stands still here. Each landing of the toad costs him more hearts than he regains until the next one.
        player.Until(static () => PlayerManager.Health!.Health == 0, "the knight has fallen", 120.0);
        player.Until(static () => SceneManager.IsUnderWay, "the game begins anew");
        player.Until(static () => !SceneManager.IsUnderWay && PlayerManager.PlayerExists && PlayerManager.CanWalk, "he stands again");
        Assert.Equal(1, StageRehearsal.Falls);

        PlayerManager.Health!.Health = Hearts;
        Play(player, static () => StageRehearsal.Falls == 5, "he has fallen five times", 120.0);
        Assert.InRange(PlayerManager.Health.Health, Hearts - 3, Hearts);
        Play(player, IsMorning, "he sings", 60.0);
        Assert.DoesNotContain(game.Log, static entry => entry.Level == LogLevel.Error);
    }

    [Fact]
    public void Hero_can_still_make_the_toad_slip_after_loading()
    {
        using var game = new SteppedGame();
        var player = Enter(game);
        Play(player, static () => StageRehearsal.Falls == 2, "he has been led once", 120.0);
        // If the hero still stands on the tambourine, the toad is about to slip again.
        player.Until(static () => SceneObject.Find("Toad")!.Get<Creep>()!.State
            is CreepState.LoomingCrush or CreepState.LoomingCrushVulnerable, "his shadow is there");
        Bookmark.Take(player, static () => { })!.Continue(player);
        player.Fall();
        Play(player, static () => StageRehearsal.Falls == 3, "he has been led twice", 60.0);
        Assert.DoesNotContain(game.Log, static entry => entry.Level == LogLevel.Error);

        // Simulates an old save with 40 queued attacks. They exist because the game once reported many beats at the same time after
        // loading.
        for (var i = 0; i < 40; i++) SceneObject.Find("Toad")!.Get<Creep>()!.EnqueueAction(CreepAction.CrushStanding);
        Play(player, static () => StageRehearsal.Falls == 5, "he has fallen five times", 120.0);
    }

    [Fact]
    public void Toad_fight_begins_even_if_the_hero_waits_at_the_edge_of_the_stage()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W03_L03");
        var player = new Rehearsal(game);
        StageRehearsal.Ride(player, static _ => { });
        player.Until(static () => SceneObject.Find("Toad")!.Get<Creep>()!.State == CreepState.Vulnerable, "the toad has slipped", 20.0);
    }

    [Fact]
    public void Toad_still_slips_on_a_tambourine_that_was_moved_before_the_fight()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W03_L03");
        var player = new Rehearsal(game);
        player.Begin();
        var tambourine = SceneObject.Find("Tambourine")!;
        for (var i = 0; i < 3; i++) Assert.True(tambourine.Get<HitableStateBehaviour>()!.ReceiveDamage(1, null, DamageType.PlayerSword));
        StageRehearsal.Ride(player, static _ => { });
        Play(player, static () => StageRehearsal.Falls == 2, "he has been led once", 90.0);

        // Simulates a save of an earlier version, in which the tambourine stayed where it was when the fight began.
        tambourine.Get<StepMoverPingable>()!.SetDestination(1, 0f);
        Play(player, static () => StageRehearsal.Falls == 3, "he has been led twice", 60.0);
    }

    /// <summary>Players who have hit the tambourine too far hit it back.</summary>
    [Fact]
    public void Tambourine_moves_in_the_direction_in_which_it_is_hit()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W03_L03");
        var player = new Rehearsal(game);
        player.Begin();
        var tambourine = SceneObject.Find("Tambourine")!;
        foreach (var (way, bar) in ((Vector3, int)[])[(Vector3.Right, 2), (Vector3.Forward, 3), (Vector3.Right, 4), (Vector3.Right, 5),
            (Vector3.Left, 4), (Vector3.Left, 3), (Vector3.Left, 2), (Vector3.Left, 1), (Vector3.Left, 2)])
        {
            PlayerManager.Rotation = Quaternion.LookRotation(way);
            Assert.True(tambourine.Get<HitableStateBehaviour>()!.ReceiveDamage(1, null, DamageType.PlayerSword));
            player.Wait(0.5);
            Assert.Equal(W03.W03L03.Bar(bar).x, tambourine.Transform.Position.x, 0.01f);
            Assert.Equal(bar == 4, SceneObject.Find("The tambourine lies on bar 4")!.Get<PingableRelay>()!.transmit);
        }
    }

    /// <summary>Players who see the toad's shadow on the green bar quickly hit the tambourine there.</summary>
    [Theory]
    [InlineData(CreepState.LoomingCrush, true)]
    [InlineData(CreepState.CrushStart, false)]
    public void Toad_slips_on_a_tambourine_that_is_hit_below_it_before_it_drops(CreepState hitIn, bool slips)
    {
        using var game = new SteppedGame();
        var player = Enter(game);
        var (toad, tambourine) = (SceneObject.Find("Toad")!.Get<Creep>()!, SceneObject.Find("Tambourine")!);
        PlayerManager.Health!.isInvulnerable = true;
        for (var hits = 0; hits < 3; hits++) toad.hurtTargets.Invoke(toad, true, 0f);
        player.Until(() => toad.State == CreepState.Hidden, "he can jump again");
        Hit(times: 2);
        player.Until(() => toad.State == hitIn, "he hovers or drops");
        // The second hit doesn't move the tambourine away again.
        Hit(times: 2);
        player.Until(() => toad.State == CreepState.CrushHit, "he has landed", 4.0);
        Assert.Equal(W03.W03L03.Bar(slips ? 4 : 3).x, tambourine.Transform.Position.x, 0.01f);
        player.Wait(0.8);
        Assert.Equal(slips ? CreepState.Vulnerable : CreepState.Hiding, toad.State);
        // The player is told to move the tambourine there if he hasn't done it.
        Assert.Equal(slips ? 0f : 1f, SceneObject.FindFirst<ObjectiveUI>()!.Alpha);

        void Hit(int times)
        {
            for (var i = 0; i < times; i++)
            {
                PlayerManager.Rotation = Quaternion.LookRotation(Vector3.Right);
                Assert.True(tambourine.Get<HitableStateBehaviour>()!.ReceiveDamage(1, null, DamageType.PlayerSword));
                player.Wait(0.35);
            }
        }
    }

    /// <summary>The way out is behind the fringe, so the hero would leave the fight without having won it.</summary>
    [Fact]
    public void Landing_toad_does_not_throw_the_hero_through_the_fringe()
    {
        using var game = new SteppedGame();
        var player = Enter(game);
        var toad = SceneObject.Find("Toad")!.Get<Creep>()!;
        player.Until(() => toad.State == CreepState.CrushHit, "his entrance is over");
        foreach (var x in (float[])[0f, 3f])
        {
            player.Until(() => toad.State == CreepState.Hidden, "he can jump again");
            PlayerManager.Health!.Health = Hearts;
            toad.ClearQueue();
            toad.EnqueueAction(CreepAction.CrushStanding);
            // The hero walks against the fringe, and the toad lands in front of him.
            PlayerManager.Position = new Vector3(x, 0f, 5.5f);
            player.Steer(Vector3.Forward);
            player.Until(() =>
            {
                toad.SetNextCrushPosition(new Vector3(x, 0f, 3.6f));
                return toad.State == CreepState.CrushHit;
            }, "the toad has landed");
            player.Steer(default);
            player.Wait(1.2);
            Assert.False(SceneManager.IsUnderWay, "He has left the stage.");
            Assert.InRange(Vector3.Distance(PlayerManager.Position, toad.Position), 3.5f, 4.5f);
        }
    }

    [Fact]
    public void Interrupted_toad_fight_can_be_continued_after_loading() =>
        SaveAndGoOn(every: 9, fresh: 30);

    [Fact]
    public void Damage_to_the_toad_is_kept_when_the_hero_dies()
    {
        using var game = new SteppedGame();
        var player = Enter(game);
        for (var hits = 1; hits < 5; hits++)
        {
            var toad = SceneObject.Find("Toad")!.Get<Creep>()!;
            toad.hurtTargets.Invoke(toad, true, 0f);
            // Gives the level time to save itself.
            player.Wait(3.0);
            player.Fall();
            Assert.Equal(hits, StageRehearsal.Falls);
        }
    }

    /// <param name="isLoaded">Whether the player quits in the middle of the line, and continues later.</param>
    [Theory]
    [InlineData(30, false)]
    [InlineData(144, true)]
    public void Toad_finishes_speaking_before_it_starts_to_sing(int framesPerSecond, bool isLoaded)
    {
        using var game = new SteppedGame();
        var player = Enter(game, 1.0 / framesPerSecond);
        var isRolling = false;
        DialogueManager.Instance.AddSubscriber(() => isRolling = true, DialogueEvent.FearofLossEvent);
        player.Until(() => isRolling, "the drum rolls");
        // The next drum roll comes at the end of the line, when a quick player has already struck some bars.
        player.Wait(5.8);
        var toad = SceneObject.Find("Toad")!.Get<Creep>()!;
        for (var hits = 0; hits < 5; hits++) toad.hurtTargets.Invoke(toad, true, 0f);

        var talks = 0f;
        player.AfterFrame = () => talks += StageRehearsal.IsTalking ? Time.Delta : 0f;
        player.Until(() => talks > 1f, "he speaks");
        if (isLoaded) Bookmark.Take(player, static () => { })!.Continue(player);
        Play(player, static () => Arena.All<AudioSource>().Exists(static voice =>
            voice is { IsPlaying: true, Clip.Name: "SONG_W3L03_FEAROFLOSS_ENCOUNTER02_INTROSONG_01" }), "he sings", 12.0);
        Assert.True(talks > StageRehearsal.Line, $"The toad's line ended after {talks:0.0} s.");
    }

    [LongFact]
    public void Toad_fight_interrupted_at_any_moment_can_be_continued_after_loading() => SaveAndGoOn(every: 1, fresh: 1);

    /// <param name="every">Selects the saved moments that are continued in the running level: 1 for all, 9 for every ninth one.</param>
    /// <param name="fresh">1 to continue all saved moments in a new game; 30 to continue only every thirtieth one, because the hero must
    /// ride to the stage each time.</param>
    private static void SaveAndGoOn(int every, int fresh)
    {
        var saves = new Dictionary<(int Falls, CreepState State), (Snapshot Level, SavedState Music)>();
        using (var game = new SteppedGame())
        {
            var player = Enter(game);
            var (fencer, toad) = (new Fencer(player), SceneObject.Find("Toad")!.Get<Creep>()!);
            player.Until(() =>
            {
                var falls = StageRehearsal.Falls;
                if (!saves.ContainsKey((falls, toad.State)))
                    saves[(falls, toad.State)] = (Snapshot.Take(), SavedState.Write(Music.GetState));
                // Sometimes the simulated player lets the toad land on its feet, or doesn't hit it while it lies on the ground, so that all
                // of the toad's states occur.
                StageRehearsal.Act(fencer, isIdle: falls is > 0 and < 5 && !saves.ContainsKey((falls, CreepState.CrushStart)),
                    isKind: !saves.ContainsKey((falls, CreepState.GettingUp)));
                return IsMorning();
            }, "he sings", 400.0);
            Assert.InRange(saves.Count, 50, 100);
            foreach (var (moment, save) in saves.Where((_, i) => i % every == 0)) GoOn(player, moment, save);
        }

        foreach (var (moment, save) in saves.Where((_, i) => i % fresh == fresh / 2))
        {
            using var game = new SteppedGame();
            GoOn(Enter(game), moment, save);
        }
    }

    private static void GoOn(Rehearsal player, (int Falls, CreepState State) moment, (Snapshot Level, SavedState Music) save)
    {
        // Removes the level's own last save from memory. Otherwise, the game would load it afterwards and replace the state that is loaded
        // here.
        SaveManager.Instance.ClearMemory();
        Music.SetState(new MemoryStreamStateReader(save.Music.Bytes));
        save.Level.Load();
        PlayerManager.Health!.Health = Hearts;
        Assert.Equal(moment.Falls, StageRehearsal.Falls);
        Play(player, () => moment.Falls < 5 ? StageRehearsal.Falls > moment.Falls : IsMorning(), $"it goes on from {moment}", 80.0);
    }

    private static void Play(Rehearsal player, Func<bool> until, string what, double atMost)
    {
        var fencer = new Fencer(player);
        player.Until(() =>
        {
            StageRehearsal.Act(fencer);
            return until();
        }, what, atMost);
        player.Steer(default);
    }

    private static Rehearsal Enter(SteppedGame game, double frame = 1.0 / 60.0)
    {
        WholeGame.Launch("W03_L03");
        var player = new Rehearsal(game, frame);
        StageRehearsal.Ride(player, static _ => { });
        player.Go(-1f, -2.5f);
        PlayerManager.Health!.maxHealth = Hearts;
        PlayerManager.Health.Health = Hearts;
        return player;
    }

    private static SubtitledAudioSource Music => SceneObject.Find("Music")!.GetInChildren<SubtitledAudioSource>()!;

    private static bool IsMorning() => StageRehearsal.Fringe > 4.9f;
}
