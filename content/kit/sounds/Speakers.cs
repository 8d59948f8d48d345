using System;
using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content;

/// <summary>Gives things their sounds: each kind of sound has a source of its own below the thing that makes it.</summary>
public static class Speakers
{
    /// <summary>A source with several takes, of which none is heard twice in a row.</summary>
    public static ControlledAudioSource Speaker(this SceneObject thing, string name, AudioClip[] takes, MixerGroup? group = null) =>
        Speaker<ControlledAudioSource>(thing, name, takes, group ?? Mixing.Foes);

    /// <summary>A source whose clips follow each other without a gap until it is stopped.</summary>
    public static ControlledAudioSequence LoopingSpeaker(this SceneObject thing, string name, AudioClip[] takes,
        MixerGroup? group = null) =>
        Speaker<ControlledAudioSequence>(thing, name, takes, group ?? Mixing.Foes);

    /// <summary>Somebody who speaks: what he says is also read. Saves know him, so that he ends his sentence after a load.</summary>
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
        // A priority of 0: heard whatever else is.
        speaker.prioritizedClips =
            new PrioritizedAudioClipCollection(Array.ConvertAll(takes, static take => new PrioritizedAudioClip(take, 0f)));
        speaker.sequence = takes.Length > 1 ? SequenceMode.UniqueRandom : SequenceMode.SequentialCycle;
        return speaker;
    }
}
