using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.State;
using Vimbrel.Tests;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>The whole fight on the last stage.</summary>
public sealed class ToadFightTests
{
    private const int Hearts = 11;

    [Fact]
    public void Who_stands_still_falls_begins_again_and_wins_when_he_listens()
    {
        using var game = new SteppedGame();
        var hero = Enter(game);
        Assert.True(hero.Play(() => hero.Falls == 1, 40), "He never came down by himself.");
        // The level saves itself.
        hero.Stand(3);
        hero.Stand(200);
        Assert.Equal(0, PlayerManager.Health!.Health);
        hero.Player.Until(static () => SceneManager.IsUnderWay, "the game begins anew");
        hero.Player.Until(static () => !SceneManager.IsUnderWay && PlayerManager.PlayerExists && PlayerManager.CanWalk, "he stands again");
        Assert.Equal(1, hero.Look().Falls);

        PlayerManager.Health!.Health = Hearts;
        Assert.True(hero.Play(() => hero.Falls == 5, 120), $"The toad has fallen {hero.Falls} times.");
        Assert.InRange(PlayerManager.Health.Health, Hearts - 3, Hearts);
        Assert.True(hero.Play(IsMorning, 60), "He doesn't sing.");
        Assert.DoesNotContain(game.Log, static entry => entry.Level == LogLevel.Error);
    }

    [Fact]
    public void Saved_whatever_he_does_the_fight_goes_on_in_the_living_level_and_in_a_fresh_one() =>
        SaveAndGoOn(every: 9, fresh: 30);

    [LongFact]
    public void The_same_from_every_state_of_every_phase() => SaveAndGoOn(every: 1, fresh: 1);

    /// <param name="every">Which of the moments go on in the living level.</param>
    /// <param name="fresh">Which in a fresh one; he has to ride there each time.</param>
    private static void SaveAndGoOn(int every, int fresh)
    {
        var saves = new Dictionary<(int Falls, CreepState State), (Snapshot Level, SavedState Music)>();
        using (var game = new SteppedGame())
        {
            var hero = Enter(game);
            // Now and then he lets the toad land on his feet, and lets him lie.
            Assert.True(hero.Play(IsMorning, 400, () =>
            {
                hero.IsIdle = hero.Falls is > 0 and < 5 && !saves.ContainsKey((hero.Falls, CreepState.CrushStart));
                hero.IsKind = !saves.ContainsKey((hero.Falls, CreepState.GettingUp));
                if (!saves.ContainsKey((hero.Falls, hero.Toad.State)))
                    saves[(hero.Falls, hero.Toad.State)] = (Snapshot.Take(), SavedState.Write(Music.GetState));
            }), "He never sang.");
            Assert.InRange(saves.Count, 50, 100);
            foreach (var (moment, save) in saves.Where((_, i) => i % every == 0)) GoOn(hero, moment, save);
        }

        foreach (var (moment, save) in saves.Where((_, i) => i % fresh == fresh / 2))
        {
            using var game = new SteppedGame();
            GoOn(Enter(game), moment, save);
        }
    }

    private static void GoOn(StageHero hero, (int Falls, CreepState State) moment, (Snapshot Level, SavedState Music) save)
    {
        // Else the game would put the level's own last save over this one.
        SaveManager.Instance.ClearMemory();
        Music.SetState(new MemoryStreamStateReader(save.Music.Bytes));
        save.Level.Load();
        PlayerManager.Health!.Health = Hearts;
        hero.Look().IsIdle = hero.IsKind = false;
        Assert.Equal(moment.Falls, hero.Falls);
        Assert.True(hero.Play(() => moment.Falls < 5 ? hero.Falls > moment.Falls : IsMorning(), 80),
            $"Loaded from {moment} it ends there.");
    }

    private static StageHero Enter(SteppedGame game)
    {
        WholeGame.Launch("W03_L03");
        var player = new Rehearsal(game);
        StageRehearsal.Ride(player, static _ => { });
        player.Go(-1f, -2.5f);
        PlayerManager.Health!.maxHealth = Hearts;
        PlayerManager.Health.Health = Hearts;
        return new StageHero(player).Look();
    }

    private static SubtitledAudioSource Music => SceneObject.Find("Music")!.GetInChildren<SubtitledAudioSource>()!;

    private static bool IsMorning() => SceneObject.Find("Fringe")!.Transform.Position.y > 4.9f;
}
