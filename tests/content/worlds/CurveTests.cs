using System;
using System.Collections.Generic;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;
using Xunit.Abstractions;

namespace Vimbrel.Content.Tests;

/// <summary>What the rooms' fights cost people who look well, or less well. For whoever changes a foe, or who comes with whom:
/// `--filter "DisplayName~W01_L02"` plays one room.</summary>
public sealed class CurveTests(ITestOutputHelper output)
{
    private const int Visits = 6;

    /// <summary>Pictures a second, in turn.</summary>
    private static readonly int[] Rates = [60, 30, 144];

    private static readonly Dictionary<string, Action<Rehearsal, Action<string>>> Plays = new()
    {
        ["W01_L01"] = OrchardRehearsal.Play, ["W01_L02"] = BurrowsRehearsal.Play, ["W01_L04"] = FlowerClockRehearsal.Play,
        ["W01_L05"] = static (player, _) => PondRehearsal.PlayAll(player), ["W01_L06"] = LoomRehearsal.Play,
        ["W02_L04"] = LockRehearsal.Play, ["W02_L06"] = ChimneyRehearsal.Play, ["W03_L01"] = StairRehearsal.Play,
        ["W03_L02"] = LakeRehearsal.Play, ["W03_L03"] = StageRehearsal.Play,
    };

    /// <param name="level">The room.</param>
    /// <param name="hearts">With how many somebody comes there who has played from the beginning.</param>
    /// <param name="careful">So many the careful may lose.</param>
    /// <param name="isForAll">Whoever fences looks well or doesn't get through at all: there only the careful play.</param>
    [LongTheory]
    [InlineData("W01_L01", 5, 1f, true)]
    [InlineData("W01_L02", 6, 1f, true)]
    [InlineData("W01_L04", 7, 1f, true)]
    [InlineData("W01_L05", 7, 1f, true)]
    [InlineData("W01_L06", 7, 2f, true)]
    [InlineData("W02_L04", 8, 2.5f, false)]
    [InlineData("W02_L06", 9, 2.5f, false)]
    [InlineData("W03_L01", 10, 1f, true)]
    [InlineData("W03_L02", 10, 2.5f, false)]
    [InlineData("W03_L03", 11, 2.5f, false)]
    public void The_careful_lose_next_to_nothing_and_the_careless_a_few_hearts(string level, int hearts, float careful, bool isForAll)
    {
        var least = Visit(level, hearts, Care.Careful);
        Assert.True(least <= careful, $"Of {hearts} hearts the careful lose {least}.");
        if (!isForAll) return;
        Visit(level, hearts, Care.Ordinary);
        Assert.True(Visit(level, hearts, Care.Careless) >= least, "It makes no difference whether one looks.");
    }

    /// <returns>How many hearts fights cost on average.</returns>
    private float Visit(string level, int hearts, Care care)
    {
        var (lost, seconds, falls, visits) = (0, 0f, 0, 0);
        for (var visit = 0; visit < Visits; visit++)
        {
            using var game = new SteppedGame();
            WholeGame.Launch(level);
            SharedRandom.Seed(visit + 1);
            var before = 0;
            var player = new Rehearsal(game, 1.0 / Rates[visit % Rates.Length]) { Sight = new Sight(care, visit + 1), AfterFrame = Note };
            visits++;
            try
            {
                Plays[level](player, static _ => { });
            }
            catch (TimeoutException) when (SceneManager.IsUnderWay)
            {
                // In the middle of a fight he has darted out of a door.
                visits--;
            }

            void Note()
            {
                if (PlayerManager.Health is not { } health) return;
                if (health.maxHealth < hearts) health.Health = health.maxHealth = hearts;
                if (CombatManager.InCombat)
                {
                    // More at once is a fall that the script wants.
                    if (before - health.Health is > 0 and <= 3) lost += before - health.Health;
                    if (health.Health == 0 && before > 0) falls++;
                    seconds += Time.Delta;
                }

                before = health.Health;
            }
        }

        output.WriteLine($"{level}, {care}: {(float)lost / visits:0.0} of {hearts} hearts, {(float)falls / visits:0.0} falls, "
            + $"{seconds / visits:0} s");
        return (float)lost / visits;
    }
}
