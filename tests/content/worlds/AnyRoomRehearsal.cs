using System;
using System.Collections.Generic;
using System.Globalization;
using System.IO;
using System.Linq;
using Engine;
using QuenbyCore.Persistence;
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

    /// <summary>Minutes that the long test plays with each of its ten seeds. Can be changed with VIMBREL_MINUTES.</summary>
    private static readonly double LongMinutes =
        double.TryParse(Environment.GetEnvironmentVariable("VIMBREL_MINUTES"), CultureInfo.InvariantCulture, out var set) ? set : 6.0;

    /// <summary>The tested entrances, each with the built-in save closest to the hero's first visit there.</summary>
    private static readonly Dictionary<SceneEntryPoint, SceneIdentifier> Saves = new()
    {
        [SceneEntryPoint.W00_L01_E01] = SceneIdentifier.W00_L01, [SceneEntryPoint.W00_L00_E01] = SceneIdentifier.W00_L00,
        [SceneEntryPoint.W01_L01_E01] = SceneIdentifier.W01_L01, [SceneEntryPoint.W01_L02_E01] = SceneIdentifier.W01_L02,
        [SceneEntryPoint.W01_L05_E01] = SceneIdentifier.W01_L05, [SceneEntryPoint.W01_L03_E01] = SceneIdentifier.W01_L05,
        [SceneEntryPoint.W01_L04_E01] = SceneIdentifier.W01_L05, [SceneEntryPoint.W01_L06_E01] = SceneIdentifier.W01_L06,
        [SceneEntryPoint.W00_L00_E02] = SceneIdentifier.W01_L06, [SceneEntryPoint.W02_L01_E01] = SceneIdentifier.W02_L01,
        [SceneEntryPoint.W02_L02_E01] = SceneIdentifier.W02_L02, [SceneEntryPoint.W02_L03_E01] = SceneIdentifier.W02_L03,
        [SceneEntryPoint.W02_L04_E01] = SceneIdentifier.W02_L04, [SceneEntryPoint.W02_L05_E01] = SceneIdentifier.W02_L05,
        [SceneEntryPoint.W02_L06_E01] = SceneIdentifier.W02_L06, [SceneEntryPoint.W00_L00_E03] = SceneIdentifier.W02_L06,
        [SceneEntryPoint.W03_L01_E01] = SceneIdentifier.W03_L01, [SceneEntryPoint.W03_L02_E01] = SceneIdentifier.W03_L02,
        [SceneEntryPoint.W03_L03_E01] = SceneIdentifier.W03_L03, [SceneEntryPoint.W00_L00_E04] = SceneIdentifier.W03_L03,
    };

    private SteppedGame game = null!;
    private Wanderer wanderer = null!;
    private Foothold foothold = null!;
    private Watcher watcher = null!;
    private double seconds, frame;

    public static TheoryData<SceneEntryPoint> Entries => [.. Saves.Keys];

    [Theory]
    [MemberData(nameof(Entries))]
    public void The_hero_can_go_on_whatever_is_pressed(SceneEntryPoint entry) => Play(entry, SteppedGame.Seed, ShortMinutes);

    [LongTheory]
    [MemberData(nameof(Entries))]
    public void The_hero_can_go_on_whatever_is_pressed_for_an_hour(SceneEntryPoint entry)
    {
        var findings = new List<string>();
        for (var seed = SteppedGame.Seed; seed < SteppedGame.Seed + 10; seed++)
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
        WholeGame.LaunchWithoutLevel(game);
        game.StepFrames(5);
        Load(Saves[entry]);
        Enter(entry);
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
                if (Scenes.Active.Name != SceneManager.GetScene(entry).ToString()) Enter(entry);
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

    private void Load(SceneIdentifier room)
    {
        var container = Resources.Get<TextAsset>(SaveVersion3Utility.NameOf(room)!)!.Bytes;
        var stream = NamedStreamSaveData.Load(new MemoryStream(container))!;
        var data = stream.ToArray()[(int)stream.Position..^NamedStreamSaveData.CRC_SIZE];
        var header = NamedStreamSaveData.ReadHeader(new MemoryStream(container))!;
        Assert.True(SaveManager.Instance.SaveData!.SaveOverwriteAsync(header, new MemoryStream(data)).Result);
        var reading = SaveManager.Instance.ReadFromDisk(header.Identifier!);
        game.StepUntil(() => reading.IsCompleted);
        Assert.True(reading.Result);
        SaveManager.Instance.LoadGlobal();
    }

    private void Enter(SceneEntryPoint entry)
    {
        SceneManager.LoadScene(entry, SceneManager.LoadMode.DirectTransition, doSave: true);
        for (var frames = 0; frames < 1800 && (SceneManager.EntryPoint != entry || SceneManager.IsUnderWay); frames++) game.StepFrames(1);
    }
}
