using System;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;
using Xunit.Abstractions;

namespace Vimbrel.Content.Tests;

/// <summary>What the rooms' fights cost people who look well, or less well. For whoever changes a foe, or who comes with whom.</summary>
public sealed class CurveTests(ITestOutputHelper output)
{
    private const int Visits = 5;

    /// <summary>With how many hearts somebody comes there who has played from the beginning.</summary>
    private static readonly (string Level, int Hearts, Action<Rehearsal> Plays)[] Rooms =
    [
        ("W01_L01", 5, static player => OrchardRehearsal.Play(player, static _ => { })),
        ("W01_L02", 6, static player => BurrowsRehearsal.Play(player, static _ => { })),
        ("W01_L04", 7, static player => FlowerClockRehearsal.Play(player, static _ => { })),
        ("W01_L05", 7, PondRehearsal.PlayAll),
        ("W03_L01", 10, static player => StairRehearsal.Play(player, static _ => { })),
    ];

    [LongFact]
    public void The_careful_lose_next_to_nothing_and_the_careless_a_few_hearts()
    {
        float allCareful = 0f, allCareless = 0f;
        foreach (var (level, hearts, plays) in Rooms)
        {
            var careful = Visit(level, hearts, plays, Care.Careful);
            var ordinary = Visit(level, hearts, plays, Care.Ordinary);
            var careless = Visit(level, hearts, plays, Care.Careless);
            var costs = $"{level}: of {hearts} hearts the careful lose {careful}, the ordinary {ordinary}, the careless {careless}.";
            output.WriteLine(costs);
            Assert.True(careful <= 1f, costs);
            (allCareful, allCareless) = (allCareful + careful, allCareless + careless);
        }

        Assert.True(allCareless > 2f * allCareful, "It makes no difference whether one looks.");
    }

    /// <returns>How many hearts fights cost on average.</returns>
    private float Visit(string level, int hearts, Action<Rehearsal> plays, Care care)
    {
        var (lost, seconds) = (0, 0f);
        for (var visit = 1; visit <= Visits; visit++)
        {
            using var game = new SteppedGame();
            WholeGame.Launch(level);
            SharedRandom.Seed(visit);
            var before = 0;
            plays(new Rehearsal(game) { Sight = new Sight(care, visit), AfterFrame = Note });

            void Note()
            {
                if (PlayerManager.Health is not { } health) return;
                if (health.maxHealth < hearts) health.Health = health.maxHealth = hearts;
                if (CombatManager.InCombat)
                {
                    // All of these foes cost one heart at a time. More at once is a fall that the script wants.
                    if (before - health.Health == 1) lost++;
                    seconds += Time.Delta;
                }

                before = health.Health;
            }
        }

        output.WriteLine($"{level}, {care}: {seconds / Visits:0} s");
        return (float)lost / Visits;
    }
}
