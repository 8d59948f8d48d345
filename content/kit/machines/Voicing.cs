using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

namespace Vimbrel.Content;

/// <summary>Lets a machine be heard.</summary>
public static class Voicing
{
    /// <summary>Up to here a machine is as loud as it can be; from there on it isn't heard any more.</summary>
    private const float Near = 7f, Far = 32f;

    /// <summary>A sound of effects.txt that a thing makes when it is told to; a loop goes on until it is told to stop.</summary>
    /// <param name="thing">From where it sounds.</param>
    /// <param name="sound">Its name.</param>
    /// <param name="moment">What is more than a noise lets all others step back, and is heard everywhere.</param>
    public static (Order Play, Order Stop) Voice(this SceneObject thing, string sound, Moment? moment = null)
    {
        var speaker = thing.Noise(sound);
        if (moment is { } special)
        {
            speaker.CachedAudioSource.SpatialBlend = 0f;
            speaker.LowerOthers(special);
        }

        return Tell(speaker);
    }

    /// <summary>A loop that goes on for so many seconds.</summary>
    public static Order[] VoiceFor(this SceneObject thing, string loop, float seconds)
    {
        var (play, stop) = thing.Voice(loop);
        return [play, stop.After(seconds)];
    }

    /// <summary>The takes of a sound, one after another until it is told to stop: what clicks as long as one turns it.</summary>
    internal static (Order Play, Order Stop) Rattle(this SceneObject thing, string sound) =>
        Tell(Place(thing.LoopingSpeaker($"{thing.Name}: {sound}", Sounds.Of(sound), Mixing.Machines)));

    /// <summary>A sign for the player, as loud wherever he is; its takes follow one another.</summary>
    internal static Order Sign(this SceneObject thing, string sound)
    {
        var speaker = thing.Speaker($"{thing.Name}: {sound}", Sounds.Of(sound), Mixing.Signs);
        speaker.sequence = SequenceMode.SequentialCycle;
        return Tell(speaker).Play;
    }

    /// <summary>Somebody says a few words of no language.</summary>
    /// <param name="somebody">From where they are heard.</param>
    /// <param name="takes">One of them each time.</param>
    internal static Order Mutters(this SceneObject somebody, AudioClip[] takes)
    {
        var name = takes[0].Name.TrimEnd('1');
        if (somebody.Tag != CompanionManager.COMPANION_TAG) return Tell(Place(somebody.Speaker(name, takes, Mixing.Voice))).Play;
        var voice = Place(somebody.SpokenSpeaker(name, takes, Mixing.Voice));
        // It opens its mouth.
        voice.actorOwner = SubtitledAudioSource.ActorOwner.Companion;
        return Tell(voice).Play;
    }

    /// <summary>A sound that a thing makes by itself.</summary>
    internal static ControlledAudioSource Noise(this SceneObject thing, string sound)
    {
        var speaker = Place(thing.Speaker($"{thing.Name}: {sound}", Sounds.Of(sound), Mixing.Machines));
        speaker.Loop = Sounds.IsLoop(sound);
        return speaker;
    }

    /// <summary>A loop that is heard near a thing, whatever happens.</summary>
    public static void Hums(this SceneObject thing, string loop)
    {
        var source = Machine.Part<AudioSource>(thing.Transform, $"{thing.Name}: {loop}");
        (source.Clip, source.Group, source.Loop, source.PlayOnCreation) = (Sounds.Of(loop)[0], Mixing.Machines, true, true);
        Place(source);
    }

    /// <summary>Whenever the thing comes out of the pool, it is heard.</summary>
    internal static void SoundsAtOnce(this SceneObject thing, string sound) =>
        thing.Source(sound, Mixing.Foes, volume: 1f).PlayOnCreation = true;

    /// <summary>A source for the first take of a sound, silent until something plays it.</summary>
    internal static AudioSource Source(this SceneObject thing, string sound, MixerGroup group, float volume)
    {
        var source = Machine.Part<AudioSource>(thing.Transform, sound);
        (source.Clip, source.Group, source.Volume) = (Sounds.Of(sound)[0], group, volume);
        Place(source);
        return source;
    }

    /// <summary>Each new particle is heard, and none quite like the one before it.</summary>
    internal static void Crackles(this ParticleSystem particles, string sound, float volume)
    {
        var heard = particles.Object.Add<AudioOnParticleBirthDeath>();
        (heard.particleSystem, heard.rndPitchMin, heard.rndPitchMax) = (particles, 0.7f, 1.5f);
        heard.audioOnBirth = particles.Object.Source(sound, Mixing.Machines, volume);
    }

    private static T Place<T>(T speaker) where T : ControlledAudioSource
    {
        Place(speaker.CachedAudioSource);
        return speaker;
    }

    internal static void Place(AudioSource source) =>
        (source.SpatialBlend, source.MinDistance, source.MaxDistance) = (0.85f, Near, Far);

    private static (Order Play, Order Stop) Tell(ControlledAudioSource speaker)
    {
        var player = speaker.Object.Add<AudioSourcePingable>();
        player.controlledAudioSource = speaker;
        // Saves know what goes on until it is told to stop.
        if (speaker.Loop) (player.fadeOutDuration, player.saveAudioState) = (0.15f, true);
        else player.Identifier = (short)Identifier.Ignore;
        return (Order.Switch(player, true), Order.Switch(player, false));
    }
}
