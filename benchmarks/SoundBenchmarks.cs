using System;
using Engine;

namespace Vimbrel.Benchmarks;

internal sealed class SoundBenchmarks : IBenchmarks
{
    private const int Blocks = 100;

    public void Run(Report report)
    {
        var many = Play(64, 1f);
        report.Compare("64 audible sources, against one", many, Play(1, 1f), 70.0);

        // Mixing takes some time even without any sources. With 512 sources, this time is negligible.
        report.Compare("a silent source, against an audible one", Play(512, 0f), Play(512, 1f), 0.1);
        report.Bytes("mixing 10,000 blocks", () =>
        {
            for (var i = 0; i < 10_000 / Blocks; i++) many();
        });

        GameLoop.Begin(new SteppedHost());
        var clip = new AudioClip("tone", new float[48_000], 1, Sound.Rate);
        var source = new SceneObject("Source").Add<AudioSource>();
        (source.Clip, source.Loop) = (clip, true);
        source.Play();
        GameLoop.Advance(1.0 / 60.0);
        var sum = 0.0;
        report.Bytes("reading clock and position", () => sum += Sound.Clock + source.SamplePosition);
        report.Bytes("a frame of the game with a moving volume", () =>
        {
            source.Volume = 1.5f - source.Volume;
            Sound.BeginFrame(1.0 / 60.0);
            Sound.HandOver();
        });
    }

    /// <summary>Creates a mixer with the given number of sources. Each call of the returned action mixes 100 blocks.</summary>
    private static Action Play(int sources, float volume)
    {
        var mixer = new SoundMixer();
        var clip = new AudioClip("tone", new float[48_000], 1, Sound.Rate);
        var changes = new System.Collections.Generic.List<VoiceChange>();
        for (var i = 0; i < sources; i++)
            changes.Add(new VoiceChange(new MixedVoice(), VoiceOrder.Start, 1, clip, 0, i,
                new VoiceSettings(volume, volume, 1.0, true, false, null, null)));
        mixer.HandOver(changes, [], [], null, false);
        var block = new float[SoundMixer.Block * 2];
        return () =>
        {
            for (var i = 0; i < Blocks; i++) mixer.Render(block);
        };
    }
}
