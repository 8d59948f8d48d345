using System;
using System.Collections.Generic;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;
using Xunit.Abstractions;

namespace Vimbrel.Content.Tests;

/// <summary>
/// Measures how many hearts the fights of each room cost attentive and less attentive players. Used after changes to enemies or their
/// groups. `--filter "DisplayName~W01_L02"` plays a single room.
/// </summary>
public sealed class DifficultyTests(ITestOutputHelper output)
{
    /// <summary>
    /// Number of visits over which losses are averaged. A high average may only be bad luck, so the larger number of visits then decides.
    /// </summary>
    private const int Visits = 6, DecidingVisits = 24;

    /// <summary>Simulated frame rates. Each visit to a room uses the next one.</summary>
    private static readonly int[] Rates = [60, 30, 144];

    /// <summary>Number of deaths in one visit at which the test fails, even if the simulated player is inattentive.</summary>
    private const int Tries = 3;

    private static readonly Dictionary<string, Action<Rehearsal, Action<string>>> Plays = new()
    {
        ["W01_L01"] = OrchardRehearsal.Play, ["W01_L02"] = BurrowsRehearsal.Play, ["W01_L04"] = FlowerClockRehearsal.Play,
        ["W01_L05"] = static (player, _) => PondRehearsal.PlayAll(player), ["W01_L06"] = LoomRehearsal.Play,
        ["W02_L04"] = LockRehearsal.Play, ["W02_L06"] = ChimneyRehearsal.Play, ["W03_L01"] = StairRehearsal.Play,
        ["W03_L02"] = LakeRehearsal.Play, ["W03_L03"] = StageRehearsal.Play,
    };

    /// <param name="hearts">Hearts that the hero has when he reaches the room in a normal playthrough.</param>
    /// <param name="careful">Maximum average loss of a careful player, in hearts.</param>
    /// <param name="ordinary">Maximum number of hearts that an ordinary player may lose on average, even at slow or unsteady frame
    /// rates.</param>
    /// <param name="isForAll">Whether an inattentive player is tested, too. This is impossible in one room, because he wouldn't hit back
    /// enough of the stoker's bombs to get through.</param>
    [LongTheory]
    [InlineData("W01_L01", 5, 1f, 1.5f)]
    [InlineData("W01_L02", 6, 1f, 2.6f)]
    [InlineData("W01_L04", 7, 1f, 2.5f)]
    [InlineData("W01_L05", 7, 1f, 2.5f)]
    [InlineData("W01_L06", 7, 1f, 2.6f)]
    [InlineData("W02_L04", 8, 2.5f, 4.9f)]
    [InlineData("W02_L06", 9, 2.5f, 4f, false)]
    [InlineData("W03_L01", 10, 1f, 1.9f)]
    [InlineData("W03_L02", 10, 2.5f, 4.5f)]
    [InlineData("W03_L03", 11, 2.5f, 5.4f)]
    public void Careful_and_ordinary_players_lose_only_a_few_hearts_per_room(string level, int hearts, float careful,
        float ordinary, bool isForAll = true)
    {
        var least = Visit(level, hearts, Care.Careful, careful);
        Assert.True(least <= careful, $"Of {hearts} hearts a careful player loses {least}.");
        foreach (var isUneven in (bool[])[false, true])
        {
            var lost = Visit(level, hearts, Care.Ordinary, ordinary, isUneven);
            Assert.True(lost <= ordinary, $"Of {hearts} hearts an ordinary player loses {lost}, on uneven frames: {isUneven}.");
        }

        var hearing = Visit(level, hearts, Care.Ordinary, ordinary, onlyHears: true);
        Assert.True(hearing <= ordinary, $"Of {hearts} hearts a player who only hears the enemies loses {hearing}.");
        if (!isForAll) return;
        Assert.True(Visit(level, hearts, Care.Careless) >= least, "A careless player loses fewer hearts than a careful one.");
    }

    /// <param name="most">The average loss above which the larger number of visits decides.</param>
    /// <returns>The average number of hearts lost in fights.</returns>
    private float Visit(string level, int hearts, Care care, float most = float.PositiveInfinity, bool isUneven = false,
        bool onlyHears = false)
    {
        var (lost, seconds, falls, visits, planned) = (0, 0f, 0, 0, Visits);
        for (var visit = 0; visit < planned; visit++)
        {
            using var game = new SteppedGame();
            WholeGame.Launch(level);
            SharedRandom.Seed(SteppedGame.Seed + visit);
            var before = 0;
            var fallsBefore = falls;
            var ears = onlyHears ? new ClosedEyes() : null;
            var player = new Rehearsal(game, 1.0 / Rates[visit % Rates.Length])
            {
                Sight = ears ?? new Sight(care, SteppedGame.Seed + visit), AfterFrame = Note, Unsteady = isUneven ? (0.012, 0.07) : null,
            };
            visits++;
            try
            {
                Plays[level](player, static _ => { });
            }
            catch (TimeoutException) when (SceneManager.IsUnderWay)
            {
                // The hero has left the room during the fight by dodging through a door, so this visit doesn't count.
                visits--;
            }

            Assert.True(falls - fallsBefore < Tries, $"{level}, {care}: beaten {falls - fallsBefore} times.");
            if (visit + 1 == Visits && lost > most * visits) planned = DecidingVisits;

            void Note()
            {
                ears?.Listen();
                if (PlayerManager.Health is not { } health) return;
                if (health.maxHealth < hearts) health.Health = health.maxHealth = hearts;
                if (CombatManager.InCombat)
                {
                    // Greater losses aren't counted, because the script of the playthrough causes these deaths on purpose.
                    if (before - health.Health is > 0 and <= 3) lost += before - health.Health;
                    if (health.Health == 0 && before > 0) falls++;
                    seconds += Time.Delta;
                }

                before = health.Health;
            }
        }

        output.WriteLine($"{level}, {care}{(isUneven ? ", uneven frames" : "")}{(onlyHears ? ", only hears" : "")}: "
            + $"{(float)lost / visits:0.0} of {hearts} hearts, {(float)falls / visits:0.0} falls, {seconds / visits:0} s");
        return (float)lost / visits;
    }
}
