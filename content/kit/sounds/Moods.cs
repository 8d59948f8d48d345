using System;
using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content;

/// <summary>Creates the music and background sounds of a level, and the mixer settings for special moments.</summary>
public static class Moods
{
    /// <summary>
    /// Creates a level's mood from the music of an act and the background sounds of a location in "beds.txt". The music changes when a
    /// fight starts and ends, and its position is saved with the level.
    /// </summary>
    /// <param name="players">The stems that play outside fights; empty for all.</param>
    public static Band MakeMood(this ActMusic music, string place, params ReadOnlySpan<Stem> players)
    {
        var band = Begin(music.MakeBand(plays: false), place, players);
        band.hasUkulele = ReferenceEquals(music, Sounds.Meadow);
        band.Object.Add<Cadence>().Prepare(band, music.Won, music.Bar);
        return band;
    }

    /// <summary>Creates a level's mood from a piece without fight music.</summary>
    public static Band MakeMood(this Music music, string place, params ReadOnlySpan<Stem> players) =>
        Begin(music.MakeBand(plays: false), place, players);

    /// <summary>Creates an order that makes a silent stem play.</summary>
    public static Order Joins(this Band band, Stem stem) => Order.Switch(Seat(band, stem, "joins"), true);

    /// <summary>Creates orders that mute or restore all stems.</summary>
    public static Order[] All(this Band band, bool play) => Array.ConvertAll(Enum.GetValues<Stem>(),
        stem => Order.Switch(Seat(band, stem, play ? "returns" : "rests"), play));

    /// <summary>Creates an order that mutes a stem permanently.</summary>
    public static Order Leaves(this Band band, Stem stem) => Order.Switch(Seat(band, stem, "leaves"), false);

    /// <summary>
    /// Adds two requests for the mixer settings of a special moment: one applies outside fights, the other in fights. Both should be active
    /// during the whole moment.
    /// </summary>
    internal static (AudioMixerSnapshotState Calm, AudioMixerSnapshotState Fight) Add(SceneObject at, Moment moment, float priority) =>
        (Request(at, moment, priority, inFight: false), Request(at, moment, priority, inFight: true));

    /// <summary>Creates settings that fade the screen to black and mute all sounds except voices.</summary>
    /// <param name="at">The object to which the component with the mixer setting is added.</param>
    public static ScreenFader.Settings FadesToBlack(this SceneObject at, float seconds)
    {
        var silence = at.Add<AudioMixerSnapshotState>();
        silence.Identifier = (short)Identifier.Ignore;
        (silence.snapshot, silence.transitionDurationIn) = (Mixing.OnlyVoices, seconds);
        silence.snapshotState = AudioManagerSnapshotState.Idle | AudioManagerSnapshotState.Action;
        return new ScreenFader.Settings { fadeOutDuration = seconds, fadeOutAudioSnapshot = silence };
    }

    /// <summary>Lowers all other sounds while a voice is playing.</summary>
    internal static StepBackForVoice LowerOthers(this ControlledAudioSource voice, Moment moment = Moment.Speech)
    {
        var others = voice.Object.StepsBack<StepBackForVoice>(moment, priority: 100f);
        others.voice = voice;
        return others;
    }

    /// <summary>
    /// Adds a component that lowers all other sounds during a special moment. If several moments coincide, only the component with the
    /// lowest priority value takes effect.
    /// </summary>
    internal static T StepsBack<T>(this SceneObject at, Moment moment, float priority) where T : StepBack, new()
    {
        var special = at.Add<T>();
        (special.calm, special.fight) = Add(at, moment, priority);
        return special;
    }

    internal static Band Begin(Band band, string place, ReadOnlySpan<Stem> players)
    {
        if (players.Length > 0) foreach (var stem in Enum.GetValues<Stem>()) band.Let(stem, players.Contains(stem) ? 1f : 0f);
        // Saves identify the music source and the mixer settings of a level's mood by fixed numbers. These are unique, because each level
        // has only one mood.
        band.leader.Identifier = (short)Identifier.SceneAudioManagerDefaultSnapshotControlledAudioSource;
        // Starts the music each time the level has been loaded, even from a save that was made before the music had started.
        var begins = Machine.Part<PingSelf>(band.Transform, "Begins");
        (begins.enableType, begins.Identifier) = (PingSelf.EnableType.OnEveryLoad, (short)Identifier.Ignore);
        foreach (var inFight in (bool[])[false, true])
        {
            // Calm moments and fights use the same audio source, so that the music continues and only the mixer settings change.
            var starts = Machine.Part<AudioMixerSnapshotStatePingable>(band.Transform, inFight ? "Fight" : "Calm");
            starts.Identifier = (short)Identifier.Ignore;
            var request = Request(starts.Object, Moment.Play, 500f, inFight);
            request.Identifier = (short)(inFight ? Identifier.SceneAudioManagerActionSnapshot
                : Identifier.SceneAudioManagerDefaultSnapshot);
            request.useAudioSource = true;
            request.audioSource = band.leader;
            request.audioSourceTransitionOutDuration = 2f;
            new Signal(begins.pingThis).Then(Order.Switch(starts, true));
        }

        band.Object.Below("Last heart").StepsBack<StepBackForHeart>(Moment.LastHeart, priority: 300f);
        var bed = Machine.Part<AudioSource>(band.Transform, place);
        bed.Clip = Beds.Get(place);
        bed.Group = Mixing.Beds;
        bed.Loop = true;
        bed.PlayOnCreation = true;
        return band;
    }

    private static StemPingable Seat(Band band, Stem stem, string does)
    {
        var part = Machine.Part<StemPingable>(band.Transform, $"{stem} {does}");
        (part.band, part.stem) = (band, stem);
        return part;
    }

    private static AudioMixerSnapshotState Request(SceneObject at, Moment moment, float priority, bool inFight)
    {
        var request = at.Add<AudioMixerSnapshotState>();
        request.Identifier = (short)Identifier.Ignore;
        request.snapshot = Mixing.Of(moment, inFight);
        request.snapshotState = inFight ? AudioManagerSnapshotState.Action : AudioManagerSnapshotState.Idle;
        request.transitionDurationIn = Mixing.TimeOf(moment, inFight);
        request.priority = priority;
        return request;
    }
}
