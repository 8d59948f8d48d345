using System;
using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content;

/// <summary>What a level sounds like, and what it sounds like while something special goes on.</summary>
public static class Moods
{
    /// <summary>
    /// The music of an act with the sounds of a place (beds.txt): it begins with the level, goes over into the fight with the first foe
    /// and back when all are gone, and is saved with the level.
    /// </summary>
    /// <param name="players">Who plays here outside a fight; all if none is named.</param>
    public static Band MakeMood(this ActMusic music, string place, params ReadOnlySpan<Stem> players)
    {
        var band = Begin(music.MakeBand(plays: false), place, players);
        band.hasUkulele = ReferenceEquals(music, Sounds.Meadow);
        band.Object.Add<Cadence>().Prepare(band, music.Won, music.Bar);
        return band;
    }

    /// <summary>The same for a piece that knows no fight, or nothing else.</summary>
    public static Band MakeMood(this Music music, string place, params ReadOnlySpan<Stem> players) =>
        Begin(music.MakeBand(plays: false), place, players);

    /// <summary>A player who has been silent so far joins.</summary>
    public static Order Joins(this Band band, Stem stem) => Order.Switch(Seat(band, stem, "joins"), true);

    /// <summary>All players of a band put down their instruments, or take them up again.</summary>
    public static Order[] All(this Band band, bool play) => Array.ConvertAll(Enum.GetValues<Stem>(),
        stem => Order.Switch(Seat(band, stem, play ? "returns" : "rests"), play));

    /// <summary>A player puts down his instrument for good.</summary>
    public static Order Leaves(this Band band, Stem stem) => Order.Switch(Seat(band, stem, "leaves"), false);

    /// <summary>Two requests for the mixer, for the calm and for a fight; whoever has them asks for
    /// both as long as the moment lasts.</summary>
    internal static (AudioMixerSnapshotState Calm, AudioMixerSnapshotState Fight) Add(SceneObject at, Moment moment, float priority) =>
        (Request(at, moment, priority, inFight: false), Request(at, moment, priority, inFight: true));

    /// <summary>The screen goes black in so many seconds, and all sound but voices falls silent with it.</summary>
    /// <param name="at">Carries the request for the mixer.</param>
    /// <param name="seconds">How long it takes.</param>
    public static ScreenFader.Settings FadesToBlack(this SceneObject at, float seconds)
    {
        var silence = at.Add<AudioMixerSnapshotState>();
        silence.Identifier = (short)Identifier.Ignore;
        (silence.snapshot, silence.transitionDurationIn) = (Mixing.OnlyVoices, seconds);
        silence.snapshotState = AudioManagerSnapshotState.Idle | AudioManagerSnapshotState.Action;
        return new ScreenFader.Settings { fadeOutDuration = seconds, fadeOutAudioSnapshot = silence };
    }

    /// <summary>Lets everything else step back while a voice is heard.</summary>
    internal static StepBackForVoice LowerOthers(this ControlledAudioSource voice, Moment moment = Moment.Speech)
    {
        var others = voice.Object.StepsBack<StepBackForVoice>(moment, priority: 100f);
        others.voice = voice;
        return others;
    }

    /// <summary>Gives a thing something for which all sounds step back; the lower its priority, the more it counts.</summary>
    internal static T StepsBack<T>(this SceneObject at, Moment moment, float priority) where T : StepBack, new()
    {
        var special = at.Add<T>();
        (special.calm, special.fight) = Add(at, moment, priority);
        return special;
    }

    internal static Band Begin(Band band, string place, ReadOnlySpan<Stem> players)
    {
        if (players.Length > 0) foreach (var stem in Enum.GetValues<Stem>()) band.Let(stem, players.Contains(stem) ? 1f : 0f);
        // A level has one mood, and these are its numbers in every save.
        band.leader.Identifier = (short)Identifier.SceneAudioManagerDefaultSnapshotControlledAudioSource;
        // After each load, also of a snapshot that is older than the first note.
        var begins = Machine.Part<PingSelf>(band.Transform, "Begins");
        (begins.enableType, begins.Identifier) = (PingSelf.EnableType.OnEveryLoad, (short)Identifier.Ignore);
        foreach (var inFight in (bool[])[false, true])
        {
            // Both have the same music: so only the mixer moves.
            var starts = Machine.Part<AudioMixerSnapshotStatePingable>(band.Transform, inFight ? "Fight" : "Calm");
            starts.Identifier = (short)Identifier.Ignore;
            var request = Request(starts.Object, Moment.Play, 500f, inFight);
            request.Identifier = (short)(inFight ? Identifier.SceneAudioManagerActionSnapshot
                : Identifier.SceneAudioManagerDefaultSnapshot);
            (request.useAudioSource, request.audioSource, request.audioSourceTransitionOutDuration) = (true, band.leader, 2f);
            new Signal(begins.pingThis).Then(Order.Switch(starts, true));
        }

        band.Object.Below("Last heart").StepsBack<StepBackForHeart>(Moment.LastHeart, priority: 300f);
        var bed = Machine.Part<AudioSource>(band.Transform, place);
        (bed.Clip, bed.Group, bed.Loop, bed.PlayOnCreation) = (Beds.Get(place), Mixing.Beds, true, true);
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
