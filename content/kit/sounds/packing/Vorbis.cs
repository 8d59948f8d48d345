using System;
using System.Numerics;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Packs music as Ogg Vorbis: about 11 kB for a second of a stem, in 2 ms. Each sound is taken as a round, so a loop has no seam, and
/// gets books of its own, made for what it holds.
/// </summary>
internal sealed class Vorbis
{
    /// <summary>Samples of a block, and from the middle of a long one to the next.</summary>
    private const int Long = 2048, Short = 256, Hop = Long / 2;

    /// <summary>Something begins where so many samples hold so many times the energy of those before.</summary>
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
        // One short block, then in each hop a long one or eight short ones.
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

    /// <summary>The hops in which something begins: a long block would let it be heard before.</summary>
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
                    // What begins is bright.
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

        // The second ear hears nearly the same as the first: written is the louder, and how far the other is from it.
        for (var i = 0; i < size; i += 2)
        {
            int left = both[i], right = both[i + 1];
            var louder = Math.Abs(left) > Math.Abs(right) ? left : right;
            (both[i], both[i + 1]) = (louder, louder > 0 ? left - right : right - left);
        }

        residue.Write(both.AsSpan(0, size), draft);
        draft.EndPacket(Math.Min(middle, tape.Left.Length));
    }

    /// <summary>Takes out a block and lets it rise and fall where it lies over its neighbours.</summary>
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

    /// <summary>Rises so that it and its mirror image add up, once squared.</summary>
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
        // The bit rate may be anything.
        for (var i = 0; i < 3; i++) bits.Write(0, 32);
        bits.Write((uint)BitOperations.Log2(Short), 4);
        bits.Write((uint)BitOperations.Log2(Long), 4);
        bits.Write(1, 1);
        file.Add(bits.Take(), 0);
        file.EndPage();

        // No comments.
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
        // Short blocks and long ones have a mapping and a mode each.
        bits.Write(1, 6);
        for (var i = 0u; i < 2; i++)
        {
            bits.Write(0, 16);
            // Both ears together, the left one first.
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
