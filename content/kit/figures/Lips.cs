using System;
using System.Collections.Generic;
using Engine;

namespace Vimbrel.Content;

/// <summary>Opens a figure's mouth according to the loudness of its voice.</summary>
public sealed class Lips : Component
{
    /// <summary>Loudness at which the mouth is fully open, and the speed at which the mouth follows the voice, per second.</summary>
    private const float Loud = 0.12f, Pace = 14f;

    public SkinnedRenderer face = null!;

    /// <summary>Index of the blend shape that opens the mouth.</summary>
    public int shape;

    private readonly List<SubtitledAudioSource> voices = [];
    private readonly float[] heard = new float[512];
    private float open;

    protected override void OnStart() => GetAllInChildren(voices, includeInactive: true);

    protected override void OnFrame()
    {
        var wanted = 0f;
        foreach (var voice in voices)
            if (voice.Exists() && voice.IsPlaying && voice.CachedAudioSource is { Clip: { } words } source)
                wanted = Math.Max(wanted, LoudnessOf(words, source.SamplePosition));
        if (wanted == 0f && open == 0f) return;
        open += (wanted - open) * Math.Min(Time.Delta * Pace, 1f);
        if (open < 0.01f && wanted == 0f) open = 0f;
        face.SetBlendShapeWeight(shape, open * 100f);
    }

    private float LoudnessOf(AudioClip words, int at)
    {
        words.Read(heard, at);
        return Math.Clamp(PowerOf(heard) / Loud, 0f, 1f);
    }

    /// <summary>Returns the root mean square of the samples.</summary>
    internal static float PowerOf(ReadOnlySpan<float> samples)
    {
        var power = 0f;
        foreach (var sample in samples) power += sample * sample;
        return MathF.Sqrt(power / samples.Length);
    }
}
