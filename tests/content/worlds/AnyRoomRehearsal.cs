using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>
/// Plays each room with random input. The hero must always be able to move and stay on the ground, and no state of a room may trap him.
/// </summary>
public sealed class AnyRoomRehearsal
{
    /// <summary>
    /// Seconds of play between two interruptions. The simulated player alternately loads the checkpoint, or quits the game and continues
    /// it.
    /// </summary>
    private const double Session = 75.0;

    private const double ShortMinutes = 4.0;

    /// <summary>Minutes that the long test plays with each seed. Can be changed with VIMBREL_MINUTES.</summary>
    private static readonly double LongMinutes =
        double.TryParse(Environment.GetEnvironmentVariable("VIMBREL_MINUTES"), CultureInfo.InvariantCulture, out var set) ? set : 6.0;

    private SteppedGame game = null!;
    private Wanderer wanderer = null!;
    private Foothold foothold = null!;
    private Watcher watcher = null!;
    private double seconds, frame;

    public static TheoryData<SceneEntryPoint> Entries => [.. FirstVisit.Saves.Keys];

    [Theory]
    [MemberData(nameof(Entries))]
    public void Hero_never_gets_stuck_after_random_input(SceneEntryPoint entry) => Play(entry, SteppedGame.Seed, ShortMinutes);

    [LongTheory]
    [MemberData(nameof(Entries))]
    public void Hero_never_gets_stuck_in_an_hour_of_random_input(SceneEntryPoint entry)
    {
        var findings = new List<string>();
        foreach (var seed in SteppedGame.ManySeeds)
        {
            try
            {
                Play(entry, seed, LongMinutes);
            }
            catch (InvalidOperationException finding)
            {
                findings.Add(finding.Message);
            }
        }

        Assert.True(findings.Count == 0, string.Join("\n\n", findings));
    }

    private void Play(SceneEntryPoint entry, int seed, double minutes)
    {
        (seconds, frame) = (0.0, (seed % 3) switch { 0 => 1.0 / 30.0, 1 => 1.0 / 60.0, _ => 1.0 / 144.0 });
        using var steps = game = new SteppedGame();
        FirstVisit.Begin(game, entry);
        SharedRandom.Seed(seed);
        BeginSession(seed);
        try
        {
            for (var session = 1; seconds < minutes * 60.0;)
            {
                wanderer.Advance(frame);
                Step();
                foothold.Check(frame);
                if (SceneManager.IsUnderWay) continue;
                if (Scenes.Active.Name != SceneManager.GetScene(entry).ToString()) FirstVisit.Enter(game, entry);
                if (seconds < session * Session) continue;
                if (session++ % 2 != 0)
                {
                    SceneManager.SetBack(Way.LoadCheckpoint);
                    continue;
                }

                WholePlayTests.Tomorrow(game);
                BeginSession(seed + session);
            }

            // One error is allowed: the toad waits for the next beat, but the current repetition of its music has none left. The toad then
            // continues without a beat.
            Assert.DoesNotContain(game.Log, static entry => entry.Level == LogLevel.Error
                && !entry.Message.StartsWith("Cannot get next beat", StringComparison.Ordinal));
        }
        catch (Exception finding)
        {
            throw new InvalidOperationException($"""
                {entry}, seed {seed}, after {seconds:0.0} s at {PlayerManager.Position} in {Scenes.Active}: {finding.Message}
                {string.Join('\n', wanderer.Inputs)}
                Repeat: VIMBREL_LONG=1 VIMBREL_SEED={seed} dotnet test tests/content -c Release --filter "an_hour&DisplayName~{entry}"
                """, finding);
        }
    }

    private void Step()
    {
        game.Host.Step(frame);
        seconds += frame;
        watcher.Check();
    }

    private void BeginSession(int seed)
    {
        wanderer = new Wanderer(seed % 2 == 0 ? new KeyHands(game.Host.FakeInput) : new PadHands(game.Host.FakeInput), seed);
        foothold = new Foothold(wanderer, Step);
        watcher = new Watcher();
    }
}
