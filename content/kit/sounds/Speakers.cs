using System;
using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content;

/// <summary>Adds audio sources to objects. Each kind of sound has its own child object.</summary>
public static class Speakers
{
    /// <summary>Adds an audio source with several takes, which never plays the same take twice in a row.</summary>
    public static ControlledAudioSource Speaker(this SceneObject thing, string name, AudioClip[] takes, MixerGroup? group = null) =>
        Speaker<ControlledAudioSource>(thing, name, takes, group ?? Mixing.Foes);

    /// <summary>Adds an audio source that plays its clips one after another without gaps until it is stopped.</summary>
    public static ControlledAudioSequence LoopingSpeaker(this SceneObject thing, string name, AudioClip[] takes,
        MixerGroup? group = null) =>
        Speaker<ControlledAudioSequence>(thing, name, takes, group ?? Mixing.Foes);

    /// <summary>
    /// Adds an audio source for speech with subtitles. A line that was being spoken when the game was saved doesn't continue after loading.
    /// </summary>
    public static SubtitledAudioSource SpokenSpeaker(this SceneObject thing, string name, AudioClip[] takes, MixerGroup? group = null)
    {
        var speaker = Speaker<SubtitledAudioSource>(thing, name, takes, group ?? Mixing.Foes);
        speaker.Identifier = 0;
        return speaker;
    }

    internal static T Speaker<T>(this SceneObject thing, string name, AudioClip[] takes, MixerGroup group)
        where T : ControlledAudioSource, new()
    {
        var place = new SceneObject(name);
        place.Transform.SetParent(thing.Transform, keepWorldPlacement: false);
        place.Add<AudioSource>().Group = group;
        var speaker = place.Add<T>();
        speaker.Identifier = (short)QuenbyCore.Identifiable.Identifier.Ignore;
        // Priority 0 is the highest, so that these clips are always played.
        speaker.prioritizedClips =
            new PrioritizedAudioClipCollection(Array.ConvertAll(takes, static take => new PrioritizedAudioClip(take, 0f)));
        speaker.sequence = takes.Length > 1 ? SequenceMode.UniqueRandom : SequenceMode.SequentialCycle;
        return speaker;
    }
}
