/*
 * Plays an AVI file: TryOpen checks the signature, has AviIndex list the chunks of each stream,
 * and accepts only JPEG pictures. ReadPicture then decodes one frame per call, while each sound
 * track advances through its own SoundCursor, independently of the pictures. Seek brings both back
 * in step. They all read from the same FilmData, which the film closes in Dispose.
 */
using System;
using System.Collections.Generic;
using System.IO;
using SkiaSharp;

namespace Engine;

/// <summary>A video in an AVI file with JPEG frames and uncompressed sound, as created by <see cref="AviWriter"/>.</summary>
internal sealed unsafe class AviFilm : Film
{
    private readonly FilmData data;
    private readonly AviStream pictures;
    private readonly List<SoundCursor> sounds = [];
    private int nextPicture;
    private byte[] compressed = [];

    private AviFilm(FilmData data, AviStream pictures, List<AviStream> soundStreams)
    {
        this.data = data;
        this.pictures = pictures;
        Width = pictures.Width;
        Height = pictures.Height;
        Rate = pictures.Rate;
        Length = pictures.Chunks.Count / pictures.Rate;
        foreach (var stream in soundStreams) sounds.Add(new SoundCursor(data, stream));
        Tracks = [.. sounds.ConvertAll(static sound => (sound.Format.Channels, sound.Format.SampleRate))];
    }

    /// <summary>Opens an AVI file. Returns null for other formats, and throws if it is damaged.</summary>
    public static AviFilm? TryOpen(FilmData data)
    {
        Span<byte> start = stackalloc byte[12];
        if (data.Length < start.Length) throw new InvalidDataException("it is empty");
        data.Read(0, start);
        if (!start.StartsWith("RIFF"u8) || !start[8..].SequenceEqual("AVI "u8)) return null;
        var index = new AviIndex(data);
        if (index.Streams.Find(static stream => stream.Width > 0) is not { } pictures) throw new InvalidDataException(
            "it contains no video stream");
        if (pictures.Compression != AviIndex.Id("MJPG"u8)) return null;
        // The constructor and Seek divide by Rate, so it must be positive. A header with a scale
        // of zero yields the rate 0 and is rejected here.
        if (pictures.Width > MostPixels || pictures.Height is 0 or > MostPixels || !(pictures.Rate is > 0.1 and < 1000.0)
            || pictures.Chunks.Count == 0)
            throw new InvalidDataException("it is damaged");
        // From here on the film closes data in Dispose. After a null result or an exception above,
        // data is still open.
        return new AviFilm(data, pictures, index.Streams.FindAll(static stream => stream.Sound is not null));
    }

    public override bool ReadPicture(byte[] texels)
    {
        if (nextPicture >= pictures.Chunks.Count) return false;
        // The position advances before decoding, so error messages count frames from 1, and the
        // next call continues behind a damaged frame.
        var (start, size) = pictures.Chunks[nextPicture++];
        if (compressed.Length < size) compressed = new byte[size + size / 2];
        data.Read(start, compressed.AsSpan(0, size));
        // Both arrays stay pinned until the codec is disposed, because Skia works on their raw
        // addresses. At four bytes per pixel, texels needs Width * Height * 4 bytes.
        fixed (byte* from = compressed, to = texels)
        {
            using var jpeg = SKData.Create((nint)from, size);
            using var codec = SKCodec.Create(jpeg);
            if (codec is null || codec.Info.Width != Width || codec.Info.Height != Height)
                throw new InvalidDataException($"its frame {nextPicture} is damaged");
            if (codec.GetPixels(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Opaque),
                (nint)to) != SKCodecResult.Success)
                throw new InvalidDataException($"its frame {nextPicture} is damaged");
        }

        return true;
    }

    public override int ReadSound(int track, Span<float> samples) => sounds[track].Read(samples);

    public override void Seek(double seconds)
    {
        // The small addend compensates for rounding: 0.29 s at 100 frames per second gives
        // 28.999999999999996, which would otherwise be cut to frame 28.
        nextPicture = Math.Clamp((int)(seconds * Rate + 1e-6), 0, pictures.Chunks.Count);
        // Sound starts where the chosen frame starts, not at the requested time: 1.03 s at 25
        // frames per second selects frame 25, so sound continues at 1.0 s.
        foreach (var sound in sounds) sound.Seek(nextPicture / Rate);
    }

    public override void Dispose() => data.Dispose();

    /// <summary>The read position in a sound track.</summary>
    private sealed class SoundCursor(FilmData data, AviStream stream)
    {
        private byte[] buffer = [];
        private int chunk;
        private int at;

        public WaveFormat Format { get; } = WaveFormat.Read(stream.Sound);

        public int Read(Span<float> samples)
        {
            // Skips used-up and empty chunks, and leftover bytes too short for a whole sound
            // frame.
            while (chunk < stream.Chunks.Count && stream.Chunks[chunk].Size - at < Format.BytesPerFrame)
            {
                chunk++;
                at = 0;
            }

            if (chunk >= stream.Chunks.Count) return 0;
            var (start, size) = stream.Chunks[chunk];
            // One call stays within one chunk, so it can return fewer samples than requested
            // before the end. With 400 bytes left, 4 bytes per frame and 2 channels, it returns at
            // most 200.
            var frames = Math.Min((size - at) / Format.BytesPerFrame, samples.Length / Format.Channels);
            var bytes = frames * Format.BytesPerFrame;
            if (buffer.Length < bytes) buffer = new byte[bytes];
            data.Read(start + at, buffer.AsSpan(0, bytes));
            Format.Convert(buffer, samples[..(frames * Format.Channels)]);
            at += bytes;
            return frames * Format.Channels;
        }

        public void Seek(double seconds)
        {
            // Truncating before the multiplication keeps the offset on a whole sound frame. Behind
            // the last chunk, the loop ends with chunk equal to the count, and Read returns 0.
            var skip = (long)(seconds * Format.SampleRate) * Format.BytesPerFrame;
            for (chunk = 0; chunk < stream.Chunks.Count && skip >= stream.Chunks[chunk].Size; chunk++) skip -= stream.Chunks[chunk].Size;
            at = (int)skip;
        }
    }
}
