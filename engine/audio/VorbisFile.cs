using System;
using System.IO;
using NVorbis;

namespace Engine;

/// <summary>Music that was compressed as Ogg Vorbis during the build, to a tenth of its size without an audible difference.</summary>
internal sealed class VorbisFile : PackedSound
{
    /// <summary>Block size in audio frames, about half a second of most music.</summary>
    private const int Stretch = 1 << 14;

    private readonly ReadOnlyMemory<byte> file;
    private readonly VorbisEntries entries;

    private VorbisFile(string name, ReadOnlyMemory<byte> file, VorbisReader reader)
        : base(name, reader.Channels, reader.SampleRate, reader.TotalSamples, Stretch) =>
            (this.file, entries) = (file, new VorbisEntries(file));

    /// <summary>Reads an Ogg Vorbis file, on any thread. Throws if it is damaged.</summary>
    public static AudioClip Read(string name, ReadOnlyMemory<byte> file)
    {
        OggPages.Check(file.Span);
        using var reader = new VorbisReader(AudioDecoder.Open(file), closeOnDispose: true);
        return new AudioClip(name, new VorbisFile(name, file, reader));
    }

    protected override bool IsMusic => true;

    public override byte[] Write() => file.ToArray();

    protected override void Decode(int first, int last)
    {
        UnpackedMusic.Add(this);
        var samples = new float[Stretch * Channels];
        using var reader = new VorbisReader(AudioDecoder.Open(entries.From(first * Stretch, last * Stretch, out var ahead)),
            closeOnDispose: true);
        for (var left = ahead * Channels; left > 0;) left -= Read(reader, samples, 0, Math.Min(left, samples.Length));
        for (var block = first; block < last; block++)
        {
            var start = block * Stretch;
            var count = Math.Min(Stretch, FrameCount - start) * Channels;
            for (var read = 0; read < count;) read += Read(reader, samples, read, count - read);
            var unpacked = MakeRoom(block);
            for (var at = 0; at < count; at++)
                unpacked[at % Channels][at / Channels] = (short)Math.Clamp(samples[at] * 32768f, short.MinValue, short.MaxValue);
            Done(block, unpacked);
        }
    }

    private static int Read(VorbisReader reader, float[] samples, int at, int count) =>
        reader.ReadSamples(samples, at, count) is > 0 and var read ? read : throw new EndOfStreamException(
            "its Ogg Vorbis data ends too early");
}
