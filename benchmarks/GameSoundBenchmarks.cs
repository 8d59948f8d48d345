using System.Diagnostics;
using Engine;

namespace Vimbrel.Benchmarks;

/// <summary>Benchmarks of the game's sound playback and object pools.</summary>
internal sealed class GameSoundBenchmarks : IBenchmarks
{
    private const int Pooled = 1000;

    public void Run(Report report)
    {
        var host = new SteppedHost();
        GameLoop.Begin(host);
        Pools(report);
        Plays(report, host);
        Hour(report, host);
    }

    private static void Pools(Report report)
    {
        var template = new SceneObject("Spark");
        template.SetActive(false);
        template.Add<AudioSource>();
        template.Add<PlayOnceAudioSource>();
        for (var i = 0; i < 3; i++) new SceneObject("Part").Transform.SetParent(template.Transform);
        PoolManager.PreAllocate(template, Pooled);
        report.Compare(
            "taking a copy from a pool of 1,000 and giving it back, against making and destroying one",
            () => PoolManager.Free(PoolManager.Allocate(template)),
            () =>
            {
                var copy = template.Copy();
                copy.SetActive(true);
                copy.Destroy();
                Destruction.Run();
            },
            limit: 0.5);
    }

    private static void Plays(Report report, SteppedHost host)
    {
        var source = Source(3f, 0.1f);
        var others = new ControlledAudioSource[200];
        for (var i = 0; i < others.Length; i++) others[i] = Source(0f, 0f);
        host.Step(1.0 / 60.0);
        report.Compare("a play that asks the gate, against the engine's own", () => source.Play(0), source.CachedAudioSource.Play,
            limit: 50.0);
        foreach (var other in others) (other.Loop, other.PlayOnAwake) = (true, false);
        foreach (var other in others) other.Play();
        source.Stop();
        report.Bytes("a frame of the game with 200 playing sources", () => host.Step(1.0 / 60.0));
        foreach (var other in others) other.Stop();
    }

    /// <summary>Measures how long it takes to simulate an hour of the game's sound.</summary>
    private static void Hour(Report report, SteppedHost host)
    {
        var (important, cue) = (Source(1f, 0.25f), Source(5f, 0.25f));
        var music = Source(0f, 0.25f);
        music.Loop = true;
        music.Play();
        var start = Stopwatch.GetTimestamp();
        for (var frame = 0; frame < 3600 * 30; frame++)
        {
            if (frame % 100 == 0) important.Play();
            if (frame % 70 == 0) cue.Play();
            host.Step(1.0 / 30.0);
        }

        report.Figure("an hour of stepped play with music and two competing sounds", Stopwatch.GetElapsedTime(start).TotalSeconds, "s",
            limit: 5.0);
    }

    private static ControlledAudioSource Source(float priority, float volume)
    {
        var source = new SceneObject("Source").Add<ControlledAudioSource>();
        source.Identifier = -1;
        source.prioritizedClips =
            new PrioritizedAudioClipCollection(new PrioritizedAudioClip(new AudioClip("tone", new float[Sound.Rate], 1, Sound.Rate),
                priority));
        source.Volume = volume;
        return source;
    }
}
