using System.Collections.Generic;
using System.Threading;

namespace Engine;

/// <summary>
/// The music that lies in memory as it is heard. All that a long evening brings would fill half a gigabyte, so what nobody has played
/// for some minutes is packed away.
/// </summary>
internal static class UnpackedMusic
{
    private const long Minute = 60 * Sound.Rate;

    private static readonly Lock Access = new();
    private static readonly List<PackedSound> Pieces = [];
    private static long nextLook;

    static UnpackedMusic() => CleanStart.Register(Reset);

    /// <summary>May be called on any thread.</summary>
    public static void Add(PackedSound piece)
    {
        piece.LastPlayed = Sound.HeardFrame;
        lock (Access)
            if (!Pieces.Contains(piece)) Pieces.Add(piece);
    }

    /// <summary>Called in every frame with all that sounds.</summary>
    public static void Tidy(List<Voice> voices, long frame)
    {
        if (frame < nextLook) return;
        nextLook = frame + Minute;
        foreach (var voice in voices)
            if (voice.Clip?.Packed is { } played) played.LastPlayed = frame;
        lock (Access)
            for (var i = Pieces.Count - 1; i >= 0; i--)
            {
                if (Pieces[i].LastPlayed + 2 * Minute > frame) continue;
                Pieces[i].PackAway();
                Pieces.RemoveAt(i);
            }
    }

    private static void Reset()
    {
        lock (Access) Pieces.Clear();
        nextLook = 0;
    }
}
