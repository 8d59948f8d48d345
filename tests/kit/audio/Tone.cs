using System;
using System.Linq;
using Engine;

namespace Vimbrel.Tests.Kit;

/// <summary>Creates sounds with known samples.</summary>
public static class Tone
{
    public static float[] Sine(int frames, double hertz = 440.0, int from = 0, int rate = Sound.Rate) =>
        [.. Enumerable.Range(from, frames).Select(frame => 0.5f * (float)Math.Sin(frame * hertz * 2.0 * Math.PI / rate))];

    public static AudioClip Clip(params float[] samples) => new("tone", samples, 1, Sound.Rate);

    /// <summary>Creates a clip in which each sample's value shows its own frame number.</summary>
    public static AudioClip Steps(int frames) => Clip([.. Enumerable.Range(1, frames).Select(frame => frame / 1_000_000f)]);

    public static AudioClip Constant(float value, int frames) => Clip([.. Enumerable.Repeat(value, frames)]);

    public static AudioSource Source(AudioClip clip, bool plays = true)
    {
        var source = new SceneObject("Source").Add<AudioSource>();
        source.Clip = clip;
        if (plays) source.Play();
        return source;
    }

    public static float[] Left(float[] stereo) => [.. stereo.Where((_, index) => index % 2 == 0)];
}
