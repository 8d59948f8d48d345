using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Plays the stems of a piece. They are always where the leader is, and each joins and leaves as it is told. In an act those of the
/// fight run along: the mixer decides which of the two is heard.
/// </summary>
public sealed class Band : Component
{
    /// <summary>Keeps the time, and nobody hears it. Moods and saves deal with this source alone;
    /// its volume is that of the whole band.</summary>
    public SubtitledAudioSource leader = null!;

    /// <summary>In the order of <see cref="Stem"/>, then those of the fight.</summary>
    public AudioSource[] stems = [];

    /// <summary>How loud each stem is to be; a fight is always whole.</summary>
    public float[] volumes = [1f, 1f, 1f, 1f];

    /// <summary>Seconds in which a stem comes and goes.</summary>
    public float fade = 1.5f;

    /// <summary>Who takes a rest in each round, over and over; with <see cref="Stem.Drums"/> all play. So a
    /// piece stays fresh for an hour.</summary>
    public Stem[] rests = [];

    /// <summary>Its strings are the ukulele's. Since the picture in which that is sold, nobody hears them.</summary>
    public bool hasUkulele;

    /// <summary>The notes of the chord with which each bar begins, a bit for each half-tone above C.</summary>
    public int[] harmony = [];

    /// <summary>Seconds in which all fall silent at a sign.</summary>
    private const float Hush = 0.1f;

    /// <summary>Seconds in which the music sinks to half its speed when the hero falls.</summary>
    private const float Fall = 1.2f;

    private float whole = 1f;
    private float[] heard = [];
    private int round;
    private int latest;

    /// <summary>Where the music is, in seconds; things that dance ask this.</summary>
    public float PlaybackTime => leader.CachedAudioSource.PlaybackTime;

    /// <summary>Whether a note, in half-tones above C, is one of the chord with which this bar begins. One that no chord of the piece has
    /// goes with those that have none right beside it.</summary>
    public bool Fits(int note)
    {
        if (harmony.Length == 0 || leader.ClipLength <= 0f) return true;
        // Whoever asks on the first beat may be a little early.
        var bar = (int)MathF.Round(PlaybackTime / leader.ClipLength * harmony.Length) % harmony.Length;
        var all = 0;
        foreach (var chord in harmony) all |= chord;
        return (all & 1 << note) != 0 ? (harmony[bar] & 1 << note) != 0
            : (harmony[bar] & (1 << (note + 1) % 12 | 1 << (note + 11) % 12)) == 0;
    }

    /// <summary>All are silent for a while, and go on counting.</summary>
    internal bool Hushed { get; set; }

    /// <summary>Nobody plays.</summary>
    public bool IsSilent => Array.TrueForAll(volumes, static volume => volume <= 0f);

    /// <summary>Lets a stem join (1) or leave (0).</summary>
    public void Let(Stem stem, float volume) => volumes[(int)stem] = volume;

    /// <summary>Nobody plays until he joins.</summary>
    public void Rest() => Array.Clear(volumes);

    internal static Band Make(Music walk, Music? fight, SceneObject? at, bool plays)
    {
        var band = new SceneObject("Music").Add<Band>();
        band.Transform.SetParent(at?.Transform, keepWorldPlacement: false);
        var leader = band.Seat("Leader", walk.Stems[0], Mixing.Music);
        (leader.Mute, leader.PlayOnCreation) = (true, plays);
        band.harmony = walk.Harmony;
        band.leader = leader.Object.Add<LabeledControlledAudioSource>();
        // Music without a fight is heard in fights, too.
        var group = fight is null ? Mixing.Music : Mixing.Walk;
        band.stems = [.. Array.ConvertAll(walk.Stems, stem => band.Seat(stem.Name, stem, group)),
            .. Array.ConvertAll(fight?.Stems ?? [], stem => band.Seat(stem.Name, stem, Mixing.Fight))];
        foreach (var stem in band.stems) stem.Leader = leader;
        return band;
    }

    protected override void OnStart()
    {
        heard = new float[stems.Length];
        for (var i = 0; i < heard.Length; i++) heard[i] = Wanted(i, Stem.Drums);
    }

    protected override void OnAfterFrame()
    {
        var source = leader.CachedAudioSource;
        var resting = Resting(source);
        whole = Math.Clamp(whole + (Hushed ? -Time.Delta : Time.Delta) / Hush, 0f, 1f);
        source.Pitch = PlayerManager.PlayerManagerAndPlayerExists && PlayerManager.InState(PlayerState.Dying)
            ? Math.Max(source.Pitch - 0.5f * Time.Delta / Fall, 0.5f) : 1f;
        for (var i = 0; i < stems.Length; i++)
        {
            heard[i] += Math.Clamp(Wanted(i, resting) - heard[i], -Time.Delta / fade, Time.Delta / fade);
            stems[i].Volume = source.Volume * whole * heard[i];
        }
    }

    private float Wanted(int stem, Stem resting)
    {
        if (stem >= volumes.Length) return 1f;
        if (hasUkulele && stem == (int)Stem.Strings && CollectibleManager.HasCollectible(CollectibleType.SoldUkulele)) return 0f;
        return resting != Stem.Drums && (int)resting == stem ? 0f : volumes[stem];
    }

    /// <summary>The next round counts a little before it begins: so whoever comes back has the upbeat, too.</summary>
    private Stem Resting(AudioSource source)
    {
        if (rests.Length == 0 || source.Clip is not { } clip) return Stem.Drums;
        var ahead = (source.SamplePosition + (int)(fade * clip.SampleRate)) % clip.FrameCount;
        if (ahead < latest) round++;
        latest = ahead;
        return rests[round % rests.Length];
    }

    private AudioSource Seat(string name, AudioClip clip, MixerGroup group)
    {
        var source = new SceneObject(name).Add<AudioSource>();
        source.Transform.SetParent(Transform, keepWorldPlacement: false);
        (source.Clip, source.Group, source.Loop) = (clip, group, true);
        return source;
    }
}
