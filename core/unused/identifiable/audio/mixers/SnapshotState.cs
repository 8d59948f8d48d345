using System;
using Engine;
using QuenbyCore.State;
using QuenbyCore.Utility;

namespace QuenbyCore.LegacyManagers;

/// <summary>The weights of a mixer's snapshots.</summary>
internal sealed class SnapshotState(MixerSnapshot[] snapshots) : IState
{
    private readonly float[] normalizedWeights = new float[snapshots.Length];

    public float this[int index] => normalizedWeights[index];

    /// <summary>Sets the weights to an interpolation between two states.</summary>
    public void SetState(SnapshotState a, SnapshotState b, float t)
    {
        for (var i = 0; i < normalizedWeights.Length; i++) normalizedWeights[i] = a[i] + (b[i] - a[i]) * MathUtility.Clamp01(t);
    }

    /// <summary>Sets the weights of the given snapshots. Returns false if none of them belongs to this mixer.</summary>
    public bool SetState(ReadOnlySpan<MixerSnapshot> blend, ReadOnlySpan<float> weights)
    {
        var found = false;
        for (var i = 0; i < normalizedWeights.Length; i++)
        {
            var place = blend.IndexOf(snapshots[i]);
            found |= place >= 0;
            normalizedWeights[i] = place >= 0 && place < weights.Length ? weights[place] : 0f;
        }

        return found;
    }

    public void ApplyState(AudioMixer mixer, float timeToReach) => mixer.TransitionTo(snapshots, normalizedWeights, timeToReach);

    // For each weight, a first flag is set if the weight is exactly 0 or 1, and a second flag then contains this value. All other weights
    // follow as numbers.
    public void SetState(IReader reader)
    {
        var flags = new BooleanReader(reader);
        for (var i = 0; i < normalizedWeights.Length; i++) normalizedWeights[i] = !flags.Read() ? float.NaN : flags.Read() ? 1f : 0f;
        for (var i = 0; i < normalizedWeights.Length; i++)
            if (float.IsNaN(normalizedWeights[i])) normalizedWeights[i] = reader.ReadSingle();
    }

    public void GetState(IWriter writer)
    {
        using (var flags = new BooleanWriter(writer))
        {
            foreach (var weight in normalizedWeights)
            {
                flags.Write(weight is 0f or 1f);
                if (weight is 0f or 1f) flags.Write(weight > 0f);
            }
        }

        foreach (var weight in normalizedWeights)
            if (weight is not (0f or 1f)) writer.Write(weight);
    }
}
