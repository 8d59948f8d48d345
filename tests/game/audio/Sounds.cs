using System;
using System.Linq;
using Engine;

namespace Vimbrel.Tests.Audio;

/// <summary>Creates audio sources whose clips have constant levels, so that the mixed sum shows which are audible.</summary>
internal static class Sounds
{
    private static short lastIdentifier;

    public static AudioClip Clip(float level, int frames, string name = "level", int rate = Sound.Rate) =>
        new(name, [.. Enumerable.Repeat(level, frames)], 1, rate);

    public static ControlledAudioSource Source(float priority, params AudioClip[] clips) => Source<ControlledAudioSource>(priority, clips);

    public static T Source<T>(float priority, params AudioClip[] clips) where T : ControlledAudioSource
    {
        var source = new SceneObject(typeof(T).Name).Add<T>();
        // Gives each source a different identifier, starting at 1, for the whole test run.
        source.Identifier = ++lastIdentifier;
        // All clips of a source share one priority. Tests that need different ones replace this
        // collection, and without clips it is empty.
        source.prioritizedClips =
            new PrioritizedAudioClipCollection(Array.ConvertAll(clips, clip => new PrioritizedAudioClip(clip, priority)));
        return source;
    }
}
