using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Plays the stems of a piece in sync with a leader. Each stem can be turned on and off. The fight music of an act plays at the same time;
/// the mixer decides which version is audible.
/// </summary>
public sealed class Band : Component
{
    /// <summary>
    /// The muted audio source that controls the position of all stems and the volume of the whole band. Moods and saves only use this
    /// source.
    /// </summary>
    public SubtitledAudioSource leader = null!;

    /// <summary>The audio sources in the order of <see cref="Stem"/>, followed by those of the fight music.</summary>
    public AudioSource[] stems = [];

    /// <summary>Volume of each stem, 0 to 1. Fight music always plays all stems.</summary>
    public float[] volumes = [1f, 1f, 1f, 1f];

    /// <summary>Duration in seconds for fading a stem in or out.</summary>
    public float fade = 1.5f;

    /// <summary>
    /// The stems that pause, one for each repetition of the piece, to keep the music varied. After the last entry, the list starts again.
    /// <see cref="Stem.Drums"/> means that no stem pauses.
    /// </summary>
    public Stem[] rests = [];

    /// <summary>
    /// Whether the stem of strings is the hero's ukulele. If so, the stem is silent once the hero has found the picture that shows the sale
    /// of the ukulele.
    /// </summary>
    public bool hasUkulele;

    /// <summary>The notes of the chord at the start of each bar, as a bit mask of semitones above C.</summary>
    public int[] harmony = [];

    /// <summary>Seconds in which the whole band fades out or in when <see cref="Hushed"/> changes.</summary>
    private const float Hush = 0.1f;

    /// <summary>Seconds in which the music slows down to half its speed when the hero dies.</summary>
    private const float Fall = 1.2f;

    private float whole = 1f;
    private float[] heard = [];
    private int round;
    private int latest;

    /// <summary>Position of the music in seconds, used by objects that move in time with it.</summary>
    public float PlaybackTime => leader.CachedAudioSource.PlaybackTime;

    /// <summary>
    /// Returns whether a note, in semitones above C, fits the chord at the start of the current bar. Normally, the chord must contain the
    /// note. A note that no chord of the piece contains fits unless it is only a semitone away from a note of the chord.
    /// </summary>
    public bool Fits(int note)
    {
        if (harmony.Length == 0 || leader.ClipLength <= 0f) return true;
        // Rounded to the nearest bar, because the call can come slightly before the first beat.
        var bar = (int)MathF.Round(PlaybackTime / leader.ClipLength * harmony.Length) % harmony.Length;
        var all = 0;
        foreach (var chord in harmony) all |= chord;
        return (all & 1 << note) != 0 ? (harmony[bar] & 1 << note) != 0
            : (harmony[bar] & (1 << (note + 1) % 12 | 1 << (note + 11) % 12)) == 0;
    }

    /// <summary>Whether the whole band is temporarily silent. The music continues without sound.</summary>
    internal bool Hushed { get; set; }

    public bool IsSilent => Array.TrueForAll(volumes, static volume => volume <= 0f);

    /// <summary>Sets the volume of a stem: 1 turns it on, 0 turns it off.</summary>
    public void Let(Stem stem, float volume) => volumes[(int)stem] = volume;

    /// <summary>Turns all stems off.</summary>
    public void Rest() => Array.Clear(volumes);

    internal static Band Make(Music walk, Music? fight, SceneObject? at, bool plays)
    {
        var band = new SceneObject("Music").Add<Band>();
        band.Transform.SetParent(at?.Transform, keepWorldPlacement: false);
        var leader = band.Seat("Leader", walk.Stems[0], Mixing.Music);
        (leader.Mute, leader.PlayOnCreation) = (true, plays);
        band.harmony = walk.Harmony;
        band.leader = leader.Object.Add<LabeledControlledAudioSource>();
        // Music without a fight version also plays during fights, so it needs a different mixer group.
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

    /// <summary>
    /// Returns the stem that pauses in the current repetition of the piece. The change to the next repetition's stem comes slightly early,
    /// so that the returning stem has faded in when the repetition starts.
    /// </summary>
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
        source.Clip = clip;
        source.Group = group;
        source.Loop = true;
        return source;
    }
}
