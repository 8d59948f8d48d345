using System;
using System.Numerics;
using System.Runtime.InteropServices;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// A buffer in which a sound is mixed. In a loop, sounds that ring beyond the end continue at the beginning, without a seam.
/// </summary>
internal sealed class Tape
{
    /// <summary>Samples per second: enough for sounds of card, wood and tin, and a third less data than at the mixer's rate.</summary>
    public const int Rate = 32000;

    private readonly float[] left;
    private readonly float[] right;
    private readonly bool loops;

    public Tape(double seconds, bool stereo = false, bool loops = false)
    {
        left = new float[(int)Math.Round(seconds * Rate)];
        right = stereo ? new float[left.Length] : left;
        this.loops = loops;
    }

    /// <summary>Copies a stereo recording into a new buffer for further processing.</summary>
    public Tape(AudioClip clip) : this(clip.Length, stereo: true, loops: true)
    {
        var samples = new float[clip.FrameCount * 2];
        clip.Read(samples, 0);
        for (var i = 0; i < left.Length; i++) (left[i], right[i]) = (samples[i * 2], samples[i * 2 + 1]);
    }

    /// <summary>Returns a single sound with the reverb of a small theatre full of curtains.</summary>
    public static Tape OnStage(float[] sound) =>
        new Tape((double)sound.Length / Rate + 0.35).Add(sound).In(new Room(0.42, 0.5), 0.15f).Trim();

    /// <summary>Samples of the left channel. In mono, both channels are the same.</summary>
    public ReadOnlySpan<float> Left => left;

    public ReadOnlySpan<float> Right => right;

    private bool IsStereo => !ReferenceEquals(left, right);

    /// <summary>Mixes several buffers into one stereo buffer.</summary>
    public static Tape Mix(params ReadOnlySpan<Tape> together)
    {
        var mixed = new Tape((double)together[0].left.Length / Rate, stereo: true);
        foreach (var tape in together)
        {
            Mix(tape.left, mixed.left, 1f);
            Mix(tape.right, mixed.right, 1f);
        }

        return mixed;
    }

    /// <summary>Adds a sound at a time in seconds. The stereo position runs from -1 (left) to 1 (right).</summary>
    public Tape Add(float[] sound, double time = 0, double volume = 1, double place = 0)
    {
        var start = (int)Math.Round(time * Rate);
        if (loops) start = (start % left.Length + left.Length) % left.Length;
        var (toLeft, toRight) = IsStereo
            ? ((float)(volume * Math.Sqrt((1 - place) / 2) * 1.41421356), (float)(volume * Math.Sqrt((1 + place) / 2) * 1.41421356))
            : ((float)volume, 0f);
        for (int read = Math.Max(0, -start), at = Math.Max(0, start); read < sound.Length && at < left.Length; at = loops ? 0 : left.Length)
        {
            var part = sound.AsSpan(read, Math.Min(sound.Length - read, left.Length - at));
            Mix(part, left.AsSpan(at), toLeft);
            if (IsStereo) Mix(part, right.AsSpan(at), toRight);
            read += part.Length;
        }

        return this;
    }

    public Tape In(Room room, float amount)
    {
        room.Fill(left, right, amount, loops);
        return this;
    }

    public Tape Louder(float factor)
    {
        foreach (ref var sample in left.AsSpan()) sample *= factor;
        if (IsStereo)
            foreach (ref var sample in right.AsSpan()) sample *= factor;
        return this;
    }

    /// <summary>Changes the volume over time.</summary>
    /// <param name="volume">Returns the volume at a time in seconds.</param>
    public Tape Follow(Func<double, double> volume)
    {
        const int step = 64;
        for (var start = 0; start < left.Length; start += step)
        {
            var factor = (float)volume((double)start / Rate);
            for (var i = start; i < Math.Min(start + step, left.Length); i++)
            {
                left[i] *= factor;
                if (IsStereo) right[i] *= factor;
            }
        }

        return this;
    }

    /// <summary>Compresses peaks that exceed the given fraction of the highest peak, so that drums stay audible in a full band.</summary>
    public Tape Press(float part)
    {
        Press(left, part);
        if (IsStereo) Press(right, part);
        return this;
    }

    /// <summary>Fades both ends of a sound, so that it neither clicks nor stops abruptly.</summary>
    public Tape Trim()
    {
        Fade(0.0004, fromEnd: false);
        Fade(0.03, fromEnd: true);
        return this;
    }

    /// <summary>Measures the loudness of several buffers played together.</summary>
    public static Loudness Measure(params Tape[] together)
    {
        const float moment = Rate / 10f;
        float energy = 0f, loudest = 0f, peak = 0f;
        var sum = 0.0;
        // Imitates the ear, which is less sensitive to very low tones and most sensitive to the frequencies of speech.
        Filter lowLeft = Filter.HighPass(90, 0.5), lowRight = lowLeft, highLeft = Filter.Peak(3500, 0.6, 5), highRight = highLeft;
        var length = together[0].left.Length;
        for (var i = 0; i < length; i++)
        {
            float l = 0f, r = 0f;
            foreach (var tape in together)
            {
                l += tape.left[i];
                r += tape.right[i];
            }

            peak = Math.Max(peak, Math.Max(Math.Abs(l), Math.Abs(r)));
            l = highLeft.Pass(lowLeft.Pass(l));
            r = highRight.Pass(lowRight.Pass(r));
            var now = (l * l + r * r) * 0.5f;
            sum += now;
            energy += (now - energy) / moment;
            loudest = Math.Max(loudest, energy);
        }

        return new Loudness((float)Math.Sqrt(sum / length), MathF.Sqrt(loudest), peak);
    }

    public AudioClip ToClip(string name)
    {
        var channels = IsStereo ? 2 : 1;
        var samples = new float[left.Length * channels];
        for (var i = 0; i < left.Length; i++)
        {
            samples[i * channels] = Rounded(left[i]);
            if (IsStereo) samples[i * 2 + 1] = Rounded(right[i]);
        }

        return new AudioClip(name, samples, channels, Rate);

        // Rounds samples to steps that are too small to be heard, so that the files are smaller.
        static float Rounded(float sample) => MathF.Round(sample * 8192f) / 8192f;
    }

    /// <summary>Adds samples to a buffer, several at a time with vector instructions.</summary>
    private static void Mix(ReadOnlySpan<float> sound, Span<float> into, float volume)
    {
        var wide = MemoryMarshal.Cast<float, Vector<float>>(sound);
        var wideInto = MemoryMarshal.Cast<float, Vector<float>>(into);
        for (var i = 0; i < wide.Length; i++) wideInto[i] += wide[i] * volume;
        for (var i = wide.Length * Vector<float>.Count; i < sound.Length; i++) into[i] += sound[i] * volume;
    }

    private static void Press(float[] sound, float part)
    {
        var peak = 1e-6f;
        foreach (var sample in sound) peak = Math.Max(peak, Math.Abs(sample));
        var limit = part * peak;
        foreach (ref var sample in sound.AsSpan()) sample = limit * MathF.Tanh(sample / limit);
    }

    private void Fade(double seconds, bool fromEnd)
    {
        var length = Math.Min(left.Length, (int)(seconds * Rate));
        for (var i = 0; i < length; i++)
        {
            var at = fromEnd ? left.Length - 1 - i : i;
            left[at] *= (float)i / length;
            if (IsStereo) right[at] *= (float)i / length;
        }
    }
}
