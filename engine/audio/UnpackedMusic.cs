using System.Collections.Generic;
using System.Threading;

namespace Engine;

/// <summary>The music that lies in memory: what is heard next of each piece, and for a moment what was heard last.</summary>
internal static class UnpackedMusic
{
    private const long Second = Sound.Rate;

    private static readonly Lock Access = new();
    private static readonly List<PackedSound> Pieces = [];
    private static long nextLook;

    static UnpackedMusic() => CleanStart.Register(Reset);

    /// <summary>Where nobody works in the background, music is unpacked in the middle of a frame: better once than over and over.</summary>
    private static long Kept => GameLoop.Host.WorksInBackground ? 2 * Second : 120 * Second;

    /// <summary>May be called on any thread.</summary>
    public static void Add(PackedSound piece)
    {
        lock (Access)
            if (!Pieces.Contains(piece)) Pieces.Add(piece);
    }

    /// <summary>Called in every frame with all that sounds.</summary>
    public static void Tidy(List<Voice> voices, long frame)
    {
        foreach (var voice in voices)
            if (voice.Clip?.Packed is { } played) played.Follow(voice.Position, frame);
        if (frame < nextLook) return;
        nextLook = frame + Second;
        lock (Access)
            for (var i = Pieces.Count - 1; i >= 0; i--)
                if (!Pieces[i].PackAway(before: frame - Kept)) Pieces.RemoveAt(i);
    }

    private static void Reset()
    {
        lock (Access) Pieces.Clear();
        nextLook = 0;
    }
}
