using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

namespace Vimbrel.Content;

/// <summary>Adds sounds to machines and characters.</summary>
public static class Voicing
{
    /// <summary>
    /// Distances in metres: a machine is heard at full volume up to the first one, and not at all from the second one on.
    /// </summary>
    private const float Near = 7f, Far = 32f;

    /// <summary>Creates the orders that play and stop a sound of "effects.txt" at an object. A loop plays until it is stopped.</summary>
    /// <param name="moment">Marks a sound as an important moment: other sounds get quieter, and it is equally loud everywhere. Null for
    /// ordinary sounds.</param>
    /// <param name="from">Position of the sound relative to the object, for objects whose visible part is far from their position.</param>
    public static (Order Play, Order Stop) Voice(this SceneObject thing, string sound, Moment? moment = null, Vector3 from = default)
    {
        var speaker = thing.Noise(sound);
        speaker.Transform.LocalPosition = from;
        if (moment is { } special)
        {
            speaker.CachedAudioSource.SpatialBlend = 0f;
            speaker.LowerOthers(special);
        }

        return Tell(speaker);
    }

    /// <summary>Creates the orders that play a loop for the given number of seconds.</summary>
    public static Order[] VoiceFor(this SceneObject thing, string loop, float seconds)
    {
        var (play, stop) = thing.Voice(loop);
        return [play, stop.After(seconds)];
    }

    /// <summary>Creates the orders that start and stop playing all takes of a sound in turn, for example the clicks of a crank.</summary>
    internal static (Order Play, Order Stop) Rattle(this SceneObject thing, string sound) =>
        Tell(Place(thing.LoopingSpeaker($"{thing.Name}: {sound}", Sounds.Of(sound), Mixing.Machines)));

    /// <summary>Creates an order that plays a notification for the player, equally loud everywhere. The takes are played in turn.</summary>
    internal static Order Sign(this SceneObject thing, string sound)
    {
        var speaker = thing.Speaker($"{thing.Name}: {sound}", Sounds.Of(sound), Mixing.Signs);
        speaker.sequence = SequenceMode.SequentialCycle;
        return Tell(speaker).Play;
    }

    /// <summary>Creates an order that makes a character say a few words in an invented language.</summary>
    /// <param name="takes">The recorded takes, of which one is played each time.</param>
    internal static Order Mutters(this SceneObject somebody, AudioClip[] takes)
    {
        var name = takes[0].Name.TrimEnd('1');
        if (somebody.Tag != CompanionManager.COMPANION_TAG) return Tell(Place(somebody.Speaker(name, takes, Mixing.Voice))).Play;
        var voice = Place(somebody.SpokenSpeaker(name, takes, Mixing.Voice));
        // Makes the companion's mouth move with the voice.
        voice.actorOwner = SubtitledAudioSource.ActorOwner.Companion;
        return Tell(voice).Play;
    }

    /// <summary>Adds an audio source for a sound that an object makes.</summary>
    internal static ControlledAudioSource Noise(this SceneObject thing, string sound)
    {
        var speaker = Place(thing.Speaker($"{thing.Name}: {sound}", Sounds.Of(sound), Mixing.Machines));
        speaker.Loop = Sounds.IsLoop(sound);
        return speaker;
    }

    /// <summary>Adds a looping sound that can always be heard near the object.</summary>
    public static void Hums(this SceneObject thing, string loop)
    {
        var source = Machine.Part<AudioSource>(thing.Transform, $"{thing.Name}: {loop}");
        source.Clip = Sounds.Of(loop)[0];
        source.Group = Mixing.Machines;
        source.Loop = true;
        source.PlayOnCreation = true;
        Place(source);
    }

    /// <summary>Makes an object play a sound whenever it is taken from the pool.</summary>
    internal static void SoundsAtOnce(this SceneObject thing, string sound) =>
        thing.Source(sound, Mixing.Foes, volume: 1f).PlayOnCreation = true;

    /// <summary>Adds an audio source with the first take of a sound. The source doesn't start automatically.</summary>
    internal static AudioSource Source(this SceneObject thing, string sound, MixerGroup group, float volume)
    {
        var source = Machine.Part<AudioSource>(thing.Transform, sound);
        source.Clip = Sounds.Of(sound)[0];
        source.Group = group;
        source.Volume = volume;
        Place(source);
        return source;
    }

    /// <summary>Plays a sound for each new particle, with a random pitch.</summary>
    internal static void Crackles(this ParticleSystem particles, string sound, float volume)
    {
        var heard = particles.Object.Add<AudioOnParticleBirthDeath>();
        heard.particleSystem = particles;
        heard.rndPitchMin = 0.7f;
        heard.rndPitchMax = 1.5f;
        heard.audioOnBirth = particles.Object.Source(sound, Mixing.Machines, volume);
    }

    private static T Place<T>(T speaker) where T : ControlledAudioSource
    {
        Place(speaker.CachedAudioSource);
        return speaker;
    }

    internal static void Place(AudioSource source)
    {
        source.SpatialBlend = 0.85f;
        source.MinDistance = Near;
        source.MaxDistance = Far;
    }

    private static (Order Play, Order Stop) Tell(ControlledAudioSource speaker)
    {
        var player = speaker.Object.Add<AudioSourcePingable>();
        player.controlledAudioSource = speaker;
        // Only loops save whether they are playing, because they play until they are stopped.
        if (speaker.Loop) (player.fadeOutDuration, player.saveAudioState) = (0.15f, true);
        else player.Identifier = (short)Identifier.Ignore;
        return (Order.Switch(player, true), Order.Switch(player, false));
    }
}
