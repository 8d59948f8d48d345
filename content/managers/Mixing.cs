using System;
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// The game's mixer. What sounds in a level plays through one of its groups: so the volumes of the options reach it, and
/// the moods of the moment.
/// </summary>
public static class Mixing
{
    private const float Silence = -80f;

    /// <summary>Seconds until the mixer is there, and then by how much each group sinks, in decibels.</summary>
    private static readonly Dictionary<Moment, Setting> Settings = new()
    {
        [Moment.Play] = new(2f, 0f, 0f, 0f, 0f, 0f, 0f, 0f),
        [Moment.Speech] = new(0.25f, -6f, -4f, -4f, -3f, -3f, 0f, 0f),
        [Moment.Chime] = new(0.3f, -14f, -6f, -9f, -6f, -6f, -3f, 0f),
        [Moment.Still] = new(0.3f, -10f, -12f, -20f, -20f, -20f, -6f, 0f),
        [Moment.LastHeart] = new(1f, -3f, -6f, -6f, 0f, 0f, 0f, 2f),
        [Moment.DarkWave] = new(0.5f, -8f, -12f, -9f, -6f, 0f, 0f, 0f),
    };

    private static AudioMixer? mixer;

    static Mixing() => CleanStart.Register(static () => mixer = null);

    public static AudioMixer Mixer => mixer ??= Make();
    public static MixerGroup Music => Mixer.FindGroup(nameof(Music))!;

    /// <summary>What of an act's music is heard outside its fights.</summary>
    public static MixerGroup Walk => Mixer.FindGroup(nameof(Walk))!;

    /// <summary>And what in them.</summary>
    public static MixerGroup Fight => Mixer.FindGroup(nameof(Fight))!;

    public static MixerGroup Voice => Mixer.FindGroup(nameof(Voice))!;

    /// <summary>All effects. No moment lowers this group: its children fade on their own, or a child that stays would get louder
    /// half way.</summary>
    public static MixerGroup SFX => Mixer.FindGroup(nameof(SFX))!;

    /// <summary>Enemies, blows and every effect without a group of its own.</summary>
    public static MixerGroup Foes => Mixer.FindGroup(nameof(Foes))!;

    /// <summary>Wind, water, crickets: what a place sounds like by itself.</summary>
    public static MixerGroup Beds => Mixer.FindGroup(nameof(Beds))!;

    public static MixerGroup Machines => Mixer.FindGroup(nameof(Machines))!;
    public static MixerGroup Steps => Mixer.FindGroup(nameof(Steps))!;

    /// <summary>What the game says to the player: menus, hearts, hints.</summary>
    public static MixerGroup Signs => Mixer.FindGroup(nameof(Signs))!;

    /// <summary>Everything else is silent. The hero's last cry is still heard when the screen is black.</summary>
    public static MixerSnapshot OnlyVoices => Mixer.snapshots[^1];

    public static MixerSnapshot Of(Moment moment, bool inFight) =>
        Mixer.snapshots.Find(snapshot => snapshot.Name == NameOf(moment, inFight))!;

    /// <summary>Seconds until the mixer is there. A fight begins at once and is left slowly.</summary>
    public static float TimeOf(Moment moment, bool inFight) => moment == Moment.Play && inFight ? 0.4f : Settings[moment].Seconds;

    /// <summary>Packed as a whole, or its parts would lie wherever they are first used.</summary>
    internal static void Add(BundlePlan bundle)
    {
        bundle.Add("Mixing/Mixer", Mixer);
        foreach (var group in Mixer.groups) bundle.Add($"Mixing/{group.Name}", group);
        foreach (var snapshot in Mixer.snapshots) bundle.Add($"Mixing/{snapshot.Name} (snapshot)", snapshot);
    }

    private static AudioMixer Make()
    {
        var made = AudioMixer.Create("Mixer");
        made.Expose("Master", made.groups[0]);
        foreach (var name in (string[])[nameof(Music), nameof(Voice), nameof(SFX)]) made.Expose(name, made.AddGroup(name));
        foreach (var name in (string[])[nameof(Walk), nameof(Fight)]) made.AddGroup(name, made.FindGroup(nameof(Music)));
        foreach (var name in (string[])[nameof(Foes), nameof(Beds), nameof(Machines), nameof(Steps), nameof(Signs)])
            made.AddGroup(name, made.FindGroup(nameof(SFX)));
        foreach (var moment in Settings.Keys)
            foreach (var inFight in (bool[])[false, true]) AddSnapshot(made, moment, inFight);
        made.AddSnapshot(nameof(OnlyVoices), [.. from @group in made.groups
            where @group.parent is not null && @group.Name is not (nameof(SFX) or nameof(Voice)) select (@group, Silence)]);
        return made;
    }

    private static void AddSnapshot(AudioMixer made, Moment moment, bool inFight)
    {
        var setting = Settings[moment];
        // In a fight nobody listens to the wind.
        var (beds, machines, steps) = inFight ? (Math.Min(setting.Beds, -9f), Math.Min(setting.Machines, -6f), Math.Min(setting.Steps, -6f))
            : (setting.Beds, setting.Machines, setting.Steps);
        made.AddSnapshot(
            NameOf(moment, inFight),
            (Group(nameof(Music)), setting.Music), (Group(nameof(Walk)), inFight ? Silence : 0f),
            (Group(nameof(Fight)), inFight ? 0f : Silence),
            (Group(nameof(Voice)), setting.Voices), (Group(nameof(Foes)), setting.Foes), (Group(nameof(Beds)), beds),
            (Group(nameof(Machines)), machines), (Group(nameof(Steps)), steps), (Group(nameof(Signs)), setting.Signs));

        MixerGroup Group(string name) => made.FindGroup(name)!;
    }

    private static string NameOf(Moment moment, bool inFight) => inFight ? $"{moment} in a fight" : $"{moment}";

    private readonly record struct Setting(float Seconds, float Music, float Beds, float Machines, float Steps, float Foes, float Voices,
        float Signs);
}
