using System;
using System.Numerics;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Compresses music as Ogg Vorbis. One second of a stem takes about 11 kB, and 2 ms to compress. Each sound is treated as a loop, so that
/// loops have no seam, and has its own optimized codebooks.
/// </summary>
internal sealed class Vorbis
{
    /// <summary>Samples in a long and in a short block, and the distance between the centres of two long blocks.</summary>
    private const int Long = 2048, Short = 256, Hop = Long / 2;

    /// <summary>
    /// Number of samples in a section, and the factor by which its energy must exceed that of the previous sections to count as the start
    /// of a sound.
    /// </summary>
    private const int Piece = 64, Stroke = 5;

    private readonly Tape tape;
    private readonly CodeBook curveBook = new(64);
    private readonly Residue residue = new(Long);
    private readonly NoiseCurve longCurve, shortCurve;
    private readonly CodeBook[] books;
    private readonly Draft draft;
    private readonly Spectrum longSpectrum = new(Long), shortSpectrum = new(Short);
    private readonly float[] longSlope = Slope(Long / 2), shortSlope = Slope(Short / 2);
    private readonly float[] block = new float[Long], spectrum = new float[Long / 2], steps = new float[Long / 2];
    private readonly int[] both = new int[Long];

    private Vorbis(Tape tape)
    {
        this.tape = tape;
        longCurve = new NoiseCurve(curveBook, Long / 2,
            4, 10, 16, 22, 29, 36, 44, 53, 63, 75, 88, 103, 121, 142, 167, 197, 232, 275, 325, 385, 455, 545, 660, 820);
        shortCurve = new NoiseCurve(curveBook, Short / 2, 3, 7, 12, 19, 29, 43, 64, 92);
        books = [curveBook, .. residue.Books];
        draft = new Draft(books, tape.Left.Length);
    }

    public static AudioClip Pack(string name, Tape tape) => AudioClip.Decode(name, new Vorbis(tape).Pack(), ".sound");

    private byte[] Pack()
    {
        var frames = tape.Left.Length;
        var isStruck = FindStrokes();
        // The file starts with one short block. Each section of the sound then becomes one long block, or eight short blocks if a sudden
        // sound starts in it.
        Add(0, isLong: false);
        for (int hop = 0, middle = Hop / 2 + Short / 4; middle - Hop < frames; hop++, middle += Hop)
        {
            if (!IsStruck(hop)) Add(middle, isLong: true, hop > 0 && !IsStruck(hop - 1), !IsStruck(hop + 1));
            else for (var i = 0; i < 8; i++) Add(middle + (2 * i - 7) * Short / 4, isLong: false);
        }

        var file = new OggWriter();
        var bits = new BitWriter();
        WriteHeaders(file, bits);
        draft.Write(file, bits);
        file.EndPage(isLast: true);
        return file.ToArray();

        bool IsStruck(int hop) => hop < isStruck.Length && isStruck[hop];
    }

    /// <summary>
    /// Returns for each hop, the distance between two long blocks, whether a sound starts in it. Such hops need short blocks, because the
    /// compression noise of a long block would be audible before the sound.
    /// </summary>
    private bool[] FindStrokes()
    {
        var isStruck = new bool[tape.Left.Length / Hop + 2];
        Listen(tape.Left);
        Listen(tape.Right);
        return isStruck;

        void Listen(ReadOnlySpan<float> ear)
        {
            float before = 0f, calm = 0f;
            for (var start = 0; start + Piece <= ear.Length; start += Piece)
            {
                var energy = 1e-9f;
                for (var i = start; i < start + Piece; i++)
                {
                    // Measures the differences between neighbouring samples. They are large for high frequencies, which mark the start of a
                    // sound.
                    var slope = ear[i] - before;
                    before = ear[i];
                    energy += slope * slope;
                }

                if (energy > Stroke * calm)
                {
                    isStruck[Math.Max(0, start - 3 * Piece) / Hop] = true;
                    isStruck[start / Hop] = true;
                }

                calm = Math.Max(calm * 0.84f, energy);
            }
        }
    }

    private void Add(int middle, bool isLong, bool isLongBefore = false, bool isLongAfter = false)
    {
        draft.Add(isLong ? 2 : 0, 2);
        if (isLong) draft.Add((isLongBefore ? 1 : 0) + (isLongAfter ? 2 : 0), 2);
        var size = isLong ? Long : Short;
        for (var ear = 0; ear < 2; ear++)
        {
            Cut(ear == 0 ? tape.Left : tape.Right, middle - size / 2, block.AsSpan(0, size), isLongBefore ? longSlope : shortSlope,
                isLongAfter ? longSlope : shortSlope);
            (isLong ? longSpectrum : shortSpectrum).Of(block, spectrum);
            (isLong ? longCurve : shortCurve).Follow(spectrum.AsSpan(0, size / 2), steps, draft);
            for (var i = 0; i < size / 2; i++) both[i * 2 + ear] = (int)MathF.Round(spectrum[i] / steps[i]);
        }

        // Stores the louder value and the difference between both channels. This difference is usually small, because the channels are
        // similar.
        for (var i = 0; i < size; i += 2)
        {
            int left = both[i], right = both[i + 1];
            var louder = Math.Abs(left) > Math.Abs(right) ? left : right;
            (both[i], both[i + 1]) = (louder, louder > 0 ? left - right : right - left);
        }

        residue.Write(both.AsSpan(0, size), draft);
        draft.EndPacket(Math.Min(middle, tape.Left.Length));
    }

    /// <summary>Copies a block of samples and fades both ends where it overlaps the neighbouring blocks.</summary>
    private static void Cut(ReadOnlySpan<float> sound, int from, Span<float> block, float[] rise, float[] fall)
    {
        for (var at = 0; at < block.Length;)
        {
            var rest = sound[((from + at + sound.Length) % sound.Length)..];
            rest = rest[..Math.Min(rest.Length, block.Length - at)];
            rest.CopyTo(block[at..]);
            at += rest.Length;
        }

        var start = block.Length / 4 - rise.Length / 2;
        block[..start].Clear();
        for (var i = 0; i < rise.Length; i++) block[start + i] *= rise[i];
        start = block.Length * 3 / 4 - fall.Length / 2;
        for (var i = 0; i < fall.Length; i++) block[start + i] *= fall[^(i + 1)];
        block[(start + fall.Length)..].Clear();
    }

    /// <summary>Returns a fade curve. The squares of the curve and of its mirror image add up to 1.</summary>
    private static float[] Slope(int length)
    {
        var slope = new float[length];
        for (var i = 0; i < length; i++)
        {
            var sine = Math.Sin(Math.PI / 2 * (i + 0.5) / length);
            slope[i] = (float)Math.Sin(Math.PI / 2 * sine * sine);
        }

        return slope;
    }

    private void WriteHeaders(OggWriter file, BitWriter bits)
    {
        Begin(1);
        bits.Write(0, 32);
        bits.Write(2, 8);
        bits.Write(Tape.Rate, 32);
        // Zeros mean that the bit rate isn't specified.
        for (var i = 0; i < 3; i++) bits.Write(0, 32);
        bits.Write((uint)BitOperations.Log2(Short), 4);
        bits.Write((uint)BitOperations.Log2(Long), 4);
        bits.Write(1, 1);
        file.Add(bits.Take(), 0);
        file.EndPage();

        // The comment header is empty.
        Begin(3);
        bits.Write(0, 32);
        bits.Write(0, 32);
        bits.Write(1, 1);
        file.Add(bits.Take(), 0);

        Begin(5);
        bits.Write((uint)books.Length - 1, 8);
        foreach (var book in books) book.WriteSetup(bits);
        bits.Write(0, 6 + 16);
        bits.Write(1, 6);
        shortCurve.WriteSetup(bits, 0);
        longCurve.WriteSetup(bits, 0);
        bits.Write(0, 6);
        residue.WriteSetup(bits, 1);
        // Two mappings and two modes follow: one of each for short blocks, and one of each for long blocks.
        bits.Write(1, 6);
        for (var i = 0u; i < 2; i++)
        {
            bits.Write(0, 16);
            // Both channels are coupled, with the left one first.
            bits.Write(0b10, 2);
            bits.Write(0, 8);
            bits.Write(0b10, 2);
            bits.Write(0, 2);
            bits.Write(0, 8);
            bits.Write(i, 8);
            bits.Write(0, 8);
        }

        bits.Write(1, 6);
        for (var i = 0u; i < 2; i++)
        {
            bits.Write(i, 1);
            bits.Write(0, 32);
            bits.Write(i, 8);
        }

        bits.Write(1, 1);
        file.Add(bits.Take(), 0);
        file.EndPage();

        void Begin(uint kind)
        {
            bits.Write(kind, 8);
            bits.Write("vorbis"u8);
        }
    }
}
