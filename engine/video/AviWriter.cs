/*
 * Collects JPEG frames and sound in memory and builds the file only when ToArray is called. Add
 * encodes each picture at once, while SetSound replaces the sound set before. ToArray nests its
 * parts through Chunk: WriteHeaders comes first, then WriteFilm, which interleaves pictures and
 * sound and fills the index list. The index is written last, because it needs the positions that
 * WriteFilm has recorded.
 */
using System;
using System.Collections.Generic;
using System.IO;
using SkiaSharp;

namespace Engine;

/// <summary>
/// Creates AVI files with JPEG frames and uncompressed sound, which the game can play on every system without additional software.
/// </summary>
public sealed unsafe class AviWriter(int width, int height, int picturesPerSecond, int quality = 90)
{
    private const int SoundChannels = 2;
    /// <summary>
    /// In an index entry, this flag marks a picture that can be decoded on its own, as each JPEG
    /// can. The same bit in the main header says that the file has an index.
    /// </summary>
    private const int KeyPicture = 0x10;
    private readonly List<byte[]> pictures = [];
    private short[] sound = [];

    /// <summary>Adds a frame as RGBA pixels, starting with the top row.</summary>
    public void Add(ReadOnlySpan<byte> texels)
    {
        if (texels.Length != width * height * 4)
            throw new ArgumentException(
                $"A frame of this video must have {width * height * 4} bytes, but got {texels.Length}.", nameof(texels));
        // SKPixmap only points to the pixels, so the span must stay pinned until Encode has
        // returned.
        fixed (byte* first = texels)
        {
            using var map = new SKPixmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque), (nint)first);
            using var jpeg = map.Encode(SKEncodedImageFormat.Jpeg, quality)
                ?? throw new InvalidOperationException("The frame can't be encoded as JPEG.");
            pictures.Add(jpeg.ToArray());
        }
    }

    /// <summary>Sets the sound as interleaved stereo samples at 48,000 Hz.</summary>
    public void SetSound(ReadOnlySpan<float> stereo)
    {
        // Drops an incomplete pair at the end: 7 values give 7 / 2 * 2 = 6 samples.
        sound = new short[stereo.Length / SoundChannels * SoundChannels];
        // 1.0 becomes 32768, one more than a short can hold, and is clamped to 32767.
        for (var i = 0; i < sound.Length; i++)
            sound[i] = (short)Math.Clamp(MathF.Round(stereo[i] * 32768f), short.MinValue, short.MaxValue);
    }

    public byte[] ToArray()
    {
        var stream = new MemoryStream();
        using var file = new BinaryWriter(stream);
        var index = new List<(uint Id, int Flags, int Offset, int Size)>();
        Chunk(file, "RIFF"u8, () =>
        {
            file.Write("AVI "u8);
            Chunk(file, "LIST"u8, () => WriteHeaders(file));
            Chunk(file, "LIST"u8, () => WriteFilm(file, index));
            Chunk(file, "idx1"u8, () =>
            {
                foreach (var (id, flags, offset, size) in index)
                {
                    file.Write(id);
                    file.Write(flags);
                    file.Write(offset);
                    file.Write(size);
                }
            });
        });
        return stream.ToArray();
    }

    private void WriteHeaders(BinaryWriter file)
    {
        file.Write("hdrl"u8);
        // Starts with the microseconds per frame, rounded down: 33,333 at 30 pictures per second.
        // The number of streams must agree with the check below that leaves out the sound's list.
        Chunk(file, "avih"u8, () => Write(file, 1_000_000 / picturesPerSecond, 0, 0, KeyPicture, pictures.Count, 0, sound.Length > 0
            ? 2 : 1, 0, width, height, 0, 0, 0, 0));
        Chunk(file, "LIST"u8, () =>
        {
            file.Write("strl"u8);
            Chunk(file, "strh"u8, () =>
            {
                file.Write("vidsMJPG"u8);
                Write(file, 0, 0, 0, 1, picturesPerSecond, 0, pictures.Count, 0, -1, 0, 0, width | height << 16);
            });
            Chunk(file, "strf"u8, () =>
            {
                Write(file, 40, width, height, 1 | 24 << 16);
                file.Write("MJPG"u8);
                Write(file, width * height * 3, 0, 0, 0, 0);
            });
        });
        if (sound.Length == 0) return;
        Chunk(file, "LIST"u8, () =>
        {
            file.Write("strl"u8);
            Chunk(file, "strh"u8, () =>
            {
                file.Write("auds"u8);
                Write(file, 0, 0, 0, 0, 1, Sound.Rate, 0, sound.Length / SoundChannels, 0, -1, SoundChannels * 2, 0, 0);
            });
            Chunk(file, "strf"u8, () =>
                Write(file, 1 | SoundChannels << 16, Sound.Rate, Sound.Rate * SoundChannels * 2, SoundChannels * 2 | 16 << 16));
        });
    }

    /// <summary>Writes the frames, each followed by the sound for its duration.</summary>
    private void WriteFilm(BinaryWriter file, List<(uint Id, int Flags, int Offset, int Size)> index)
    {
        // Index offsets count from the word "movi", so the first chunk has offset 4.
        var start = (int)file.BaseStream.Position;
        file.Write("movi"u8);
        for (var i = 0; i < pictures.Count; i++)
        {
            // Added before the chunk is written, while the position is still that of its id. The
            // size excludes the padding byte.
            index.Add((AviIndex.Id("00dc"u8), KeyPicture, (int)file.BaseStream.Position - start, pictures[i].Length));
            Chunk(file, "00dc"u8, () => file.Write(pictures[i]));
            // The last picture takes all remaining sound, even if that lasts longer than the
            // picture.
            int from = SoundAt(i), to = i == pictures.Count - 1 ? sound.Length : SoundAt(i + 1);
            if (from == to) continue;
            index.Add((AviIndex.Id("01wb"u8), KeyPicture, (int)file.BaseStream.Position - start, (to - from) * 2));
            Chunk(file, "01wb"u8, () =>
            {
                foreach (var sample in sound.AsSpan(from, to - from)) file.Write(sample);
            });
        }
    }

    /// <summary>
    /// Multiplies as long, because at 48,000 Hz an int would overflow from picture 44,740. The
    /// channels are multiplied after the division, so that a chunk never starts between left and
    /// right: at 7 pictures per second, picture 1 starts at 6857 * 2 = 13,714.
    /// </summary>
    private int SoundAt(int picture) => (int)Math.Min((long)picture * Sound.Rate / picturesPerSecond * SoundChannels, sound.Length);

    private static void Write(BinaryWriter file, params ReadOnlySpan<int> numbers)
    {
        foreach (var number in numbers) file.Write(number);
    }

    /// <summary>Writes a chunk, and then its size, which is only known afterwards.</summary>
    private static void Chunk(BinaryWriter file, ReadOnlySpan<byte> id, Action content)
    {
        file.Write(id);
        file.Write(0);
        var start = file.BaseStream.Position;
        content();
        var end = file.BaseStream.Position;
        // The size field is the four bytes before the content. Going back to fill it in requires a
        // seekable stream.
        file.BaseStream.Position = start - 4;
        file.Write((int)(end - start));
        file.BaseStream.Position = end;
        // Chunks start at even positions. The padding isn't part of the chunk's own size, but an
        // enclosing chunk counts it, because it is written within that chunk's content.
        if (end % 2 == 1) file.Write((byte)0);
    }
}
