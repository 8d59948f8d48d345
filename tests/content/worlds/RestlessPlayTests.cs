using System;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>
/// Plays with additional random input. Everything that the hero has started must continue or be repeatable, so that he gets to the end.
/// </summary>
public sealed class RestlessPlayTests
{
    public static TheoryData<string, int> Plays
    {
        get
        {
            var plays = new TheoryData<string, int>();
            foreach (var act in (string[])["meadow", "town", "hollow", "square"])
                foreach (var seed in SteppedGame.ManySeeds) plays.Add(act, seed);
            return plays;
        }
    }

    [Theory]
    [InlineData(2)]
    [InlineData(4)]
    public void Swans_carry_the_hero_across_the_pond_despite_random_input(int seed) =>
        Play(seed, [("W01_L05", static (player, _) => PondRehearsal.PlayAll(player))]);

    /// <summary>The room itself, the next one and the way back must then be playable to the end.</summary>
    [Theory]
    [InlineData("square", 0.1)]
    [InlineData("square", 0.9)]
    [InlineData("square", 1.3)]
    [InlineData("station", 1.0)]
    [InlineData("gear street", 0.95)]
    public void Room_can_be_finished_even_if_doors_and_bells_are_used_repeatedly(string place, double pause) =>
        Play(1, place switch
        {
            "square" => [("W00_L00", static (player, _) => SquareRehearsal.PlayBetweenActs(player))],
            "station" => [WholePlayTests.Town[0], WholePlayTests.Town[1]],
            _ => WholePlayTests.Town[1..4],
        }, (["door", "Star", "Red bell", "Upper bell", "Near bell", "Island bell"], pause));

    [LongTheory]
    [MemberData(nameof(Plays))]
    public void Every_part_of_the_story_can_be_finished_despite_random_input(string act, int seed) =>
        Play(seed, act switch
        {
            "meadow" => WholePlayTests.Meadow[..^1],
            "town" => WholePlayTests.Town,
            "hollow" => WholePlayTests.Hollow,
            _ => [("W00_L00", static (player, _) => SquareRehearsal.PlayBetweenActs(player))],
        });

    private static void Play(int seed, (string Room, Action<Rehearsal, Action<string>> Plays)[] rooms,
        (string[] Names, double Pause)? insists = null)
    {
        using var game = new SteppedGame();
        SharedRandom.Seed(seed);
        WholeGame.Launch(rooms[0].Room);
        var hands = new RestlessHands(game, seed) { Insists = insists };
        foreach (var (room, plays) in rooms)
        {
            try
            {
                WholePlayTests.Arrive(game, room);
                plays(hands.Player, static _ => { });
                hands.Steer(default);
            }
            catch (Exception fault)
            {
                var pause = TimeManager.IsPaused ? ", paused" : "";
                var deeds = string.Join('\n', hands.Deeds.TakeLast(8));
                throw new InvalidOperationException(
                    $"{room}, in {SceneManager.Scene}, {PlayerManager.State}{pause}: {fault.Message}\n{deeds}", fault);
            }
        }
    }
}
