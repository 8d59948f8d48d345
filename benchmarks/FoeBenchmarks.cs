using System;
using System.Diagnostics;
using System.IO;
using System.Linq;
using System.Threading.Tasks;
using Engine;
using QuenbyCore.Assets;
using QuenbyCore.Identifiable;
using Vimbrel.Content;
using Vimbrel.Tests.Kit;

namespace Vimbrel.Benchmarks;

/// <summary>Measures how much time a fight takes in each frame.</summary>
internal sealed class FoeBenchmarks : IBenchmarks
{
    private const int Spiders = 8;
    private const int Frames = 1200;

    // Number of runs of the same fight. The shortest time of each frame counts, because other processes don't disturb the same frame every
    // time.
    private const int Rounds = 4;
    private const float Beat = 0.72f;

    private static readonly string[] Kinds = ["Dancer", "Dancer", "Spitter", "Apprentice"];

    private readonly double[] times = new double[Frames];
    private readonly long[] bytes = new long[Frames];

    public void Run(Report report)
    {
        // Not measured, because the JIT compiler optimizes the code only after a while.
        Play(Fight);
        Play(static _ =>
        {
            for (var i = 0; i < Spiders; i++) Cast.Spider().Object.Transform.Position = new Vector3(i - 3.5f, 0f, 3f);
        });
        var idle = Median(times);
        Play(Fight);
        double fight = Median(times), slowest = times.Max();
        report.Figure("a frame with eight spiders that fight, beside eight that stand there", fight / idle, "×", 4.0);
        report.Figure("the slowest frame of their fight, beside an ordinary one", slowest / fight, "×", 12.0);
        report.Figure("frames of their fight that make garbage, of a thousand", bytes.Count(static made => made > 0) * 1000.0 / Frames, "",
            20.0);
    }

    private void Play(Action<Bundle> cast)
    {
        Array.Fill(times, double.PositiveInfinity);
        Array.Fill(bytes, long.MaxValue);
        var game = new SteppedGame();
        PackagedData.Initialize(Path.Combine(AppContext.BaseDirectory, "Data"));
        AssetManager.Data.applicationStartTarget = null;
        AssetManager.OnApplicationLaunch();
        while (!AssetManager.IsInitialized) game.StepFrames(1);
        Open(game, "shared");
        Open(game, "effects");
        var characters = Open(game, "characters");
        var beats = Enumerable.Range(0, 60)
            .Select(static beat => new Srt.Entry(beat, beat * Beat, null, [], [DialogueEvent.SpiderlingEvent]));
        Resources.Provide("Dialogue/Srt/Stage", new TextAsset(string.Concat(beats.Select(static entry => entry.ToSRTEntry()))));

        for (var round = 0; round < Rounds; round++)
        {
            SharedRandom.Seed(1);
            game.Build(() =>
            {
                var stage = new Scenery(Palette.Meadow);
                stage.Floor("Stage", new Vector3(-10f, -1f, -7f), new Vector3(10f, 0f, 7f), stage.Palette.Ground);
                stage.Eye(Cast.Hero(), 5f);
                stage.Finish();
                cast(characters);
                return stage;
            });
            Strike();
            game.Step(5);
            for (var frame = 0; frame < Frames; frame++)
            {
                PlayerManager.Health!.Health = 5;
                var made = GC.GetAllocatedBytesForCurrentThread();
                var start = Stopwatch.GetTimestamp();
                GameLoop.Advance(1.0 / 60.0);
                times[frame] = Math.Min(times[frame], Stopwatch.GetElapsedTime(start).TotalMicroseconds);
                bytes[frame] = Math.Min(bytes[frame], GC.GetAllocatedBytesForCurrentThread() - made);
            }
        }
    }

    private static void Fight(Bundle characters)
    {
        var spawner = new SceneObject("Spawner").Add<SpiderSpawnPingable>();
        (spawner.Identifier, spawner.radius) = (2, 4f);
        spawner.spiderTemplates = Array.ConvertAll(Kinds, kind => characters.Get<SceneObject>($"Characters/{kind}")!.Get<Spider>()!);
        spawner.AppearPinged(null, new PingParameter { parameterType = PingParameterType.Int, intParameter = Spiders });
    }

    private static void Strike()
    {
        var band = new SceneObject("Band").Add<SubtitledAudioSource>();
        band.Identifier = 1;
        band.prioritizedClips =
            new PrioritizedAudioClipCollection(
                new PrioritizedAudioClip(new AudioClip("Stage", new float[(int)(48 * Beat * Sound.Rate)], 1, Sound.Rate), 0f));
        band.Loop = true;
        band.Play();
    }

    private static Bundle Open(SteppedGame game, string name)
    {
        var opening = Open();
        while (!opening.IsCompleted) game.StepFrames(1);
        return opening.GetAwaiter().GetResult();

        async Task<Bundle> Open() => (await PackagedData.OpenBundle($"AssetBundles/{name}"))!;
    }

    private static double Median(double[] values) => values.Order().ElementAt(values.Length / 2);
}
