using System;
using System.Collections.Generic;
using System.Threading;
using System.Threading.Tasks;

namespace Engine;

/// <summary>
/// Decompresses sounds in turns on a single worker thread. A room starts a dozen pieces of music at once, and the other processor cores are
/// needed to draw its first frames.
/// </summary>
internal static class Unpacking
{
    private static readonly Lock Access = new();
    private static readonly List<PackedSound> Waiting = [];
    private static bool isWorking;

    static Unpacking() => CleanStart.Register(Reset);

    public static void Add(PackedSound sound)
    {
        lock (Access)
        {
            if (!Waiting.Contains(sound)) Waiting.Add(sound);
            if (isWorking) return;
            isWorking = true;
        }

        Task.Run(Work);
    }

    private static void Work()
    {
        while (Next() is { } sound)
        {
            try
            {
                if (sound.UnpackMore()) continue;
            }
            catch (Exception error)
            {
                // Only logged, so that the remaining sounds are still decompressed.
                EngineLog.Error($"The sound {sound.Name} isn't played, because it can't be decoded: {error}");
            }

            lock (Access) Waiting.Remove(sound);
        }
    }

    /// <summary>
    /// Returns the sound with the fewest decompression steps since its start, which probably has the fewest samples left to play.
    /// </summary>
    private static PackedSound? Next()
    {
        lock (Access)
        {
            PackedSound? next = null;
            foreach (var sound in Waiting)
                if (next is null || sound.Turns < next.Turns) next = sound;
            isWorking = next is not null;
            return next;
        }
    }

    private static void Reset()
    {
        lock (Access) Waiting.Clear();
    }
}
