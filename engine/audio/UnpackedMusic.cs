using System.Collections.Generic;
using System.Threading;

namespace Engine;

/// <summary>Manages the decompressed music in memory: the parts of each piece heard next and, for a short time, those just heard.</summary>
internal static class UnpackedMusic
{
    private const long Second = Sound.Rate;

    private static readonly Lock Access = new();
    private static readonly List<PackedSound> Pieces = [];
    private static long nextLook;

    static UnpackedMusic() => CleanStart.Register(Reset);

    /// <summary>
    /// Number of audio frames after which unused music is freed. Without a background thread, music is kept longer, because decompressing
    /// it again would delay a game frame.
    /// </summary>
    private static long Kept => GameLoop.Host.WorksInBackground ? 2 * Second : 120 * Second;

    /// <summary>Registers a piece of music with decompressed blocks, on any thread.</summary>
    public static void Add(PackedSound piece)
    {
        lock (Access)
            if (!Pieces.Contains(piece)) Pieces.Add(piece);
    }

    /// <summary>Decompresses the next blocks of all playing music and frees unused ones. Called every frame.</summary>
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
