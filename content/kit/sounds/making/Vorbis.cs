using System;
using System.IO;
using Engine;
using OggVorbisEncoder;

namespace Vimbrel.Content;

/// <summary>Packs music as Ogg Vorbis: 12 kB for a second of a stem.</summary>
internal static class Vorbis
{
    /// <summary>Finer than this only takes more room.</summary>
    private const float Quality = 0.4f;

    /// <summary>So many frames the encoder swallows at the beginning: the end of the round lies
    /// there, which leads into its beginning.</summary>
    private const int Swallowed = 1024;

    private const int Step = 4096;

    public static AudioClip Pack(string name, Tape tape)
    {
        var info = VorbisInfo.InitVariableBitRate(2, Tape.Rate, Quality);
        var stream = new OggStream(serialNumber: 1);
        stream.PacketIn(HeaderPacketBuilder.BuildInfoPacket(info));
        stream.PacketIn(HeaderPacketBuilder.BuildCommentsPacket(new Comments()));
        stream.PacketIn(HeaderPacketBuilder.BuildBooksPacket(info));
        using var file = new MemoryStream();
        Flush(force: true);

        var state = ProcessingState.Create(info);
        float[][] ears = [[.. tape.Left[^Swallowed..], .. tape.Left], [.. tape.Right[^Swallowed..], .. tape.Right]];
        for (var at = 0; at < ears[0].Length; at += Step)
        {
            var end = Math.Min(at + Step, ears[0].Length);
            state.WriteData([ears[0][at..end], ears[1][at..end]], end - at);
            if (end == ears[0].Length) state.WriteEndOfStream();
            while (state.PacketOut(out var packet))
            {
                stream.PacketIn(packet);
                Flush(force: false);
            }
        }

        Flush(force: true);
        return AudioClip.Decode(name, file.ToArray(), ".sound");

        void Flush(bool force)
        {
            while (stream.PageOut(out var page, force))
            {
                file.Write(page.Header);
                file.Write(page.Body);
            }
        }
    }
}
