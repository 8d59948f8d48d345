using System;
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Creates the game's audio mixer. All sounds of a level play through one of its groups, so that the volume options and the snapshots
/// affect them.
/// </summary>
public static class Mixing
{
    private const float Silence = -80f;

    /// <summary>For each snapshot: the fade time in seconds, then the change of each group's volume in decibels.</summary>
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

    /// <summary>The part of an act's music that is audible outside fights.</summary>
    public static MixerGroup Walk => Mixer.FindGroup(nameof(Walk))!;

    /// <summary>The part of an act's music that is audible during fights.</summary>
    public static MixerGroup Fight => Mixer.FindGroup(nameof(Fight))!;

    public static MixerGroup Voice => Mixer.FindGroup(nameof(Voice))!;

    /// <summary>
    /// Parent group of all effects. Snapshots don't change this group's volume, only the volumes of its children, because otherwise a child
    /// with a constant volume would become louder during a fade.
    /// </summary>
    public static MixerGroup SFX => Mixer.FindGroup(nameof(SFX))!;

    /// <summary>Group for the sounds of enemies and hits, and for all effects without their own group.</summary>
    public static MixerGroup Foes => Mixer.FindGroup(nameof(Foes))!;

    /// <summary>Group for the background sounds of a location: wind, water, crickets.</summary>
    public static MixerGroup Beds => Mixer.FindGroup(nameof(Beds))!;

    public static MixerGroup Machines => Mixer.FindGroup(nameof(Machines))!;
    public static MixerGroup Steps => Mixer.FindGroup(nameof(Steps))!;

    /// <summary>Group for the sounds of the user interface: menus, hearts, hints.</summary>
    public static MixerGroup Signs => Mixer.FindGroup(nameof(Signs))!;

    /// <summary>
    /// Snapshot in which only voices are audible, so that the hero's last cry can still be heard while the screen is black.
    /// </summary>
    public static MixerSnapshot OnlyVoices => Mixer.snapshots[^1];

    public static MixerSnapshot Of(Moment moment, bool inFight) =>
        Mixer.snapshots.Find(snapshot => snapshot.Name == NameOf(moment, inFight))!;

    /// <summary>
    /// Returns the duration in seconds of the fade to a snapshot. The music of a fight starts quickly and fades out slowly.
    /// </summary>
    public static float TimeOf(Moment moment, bool inFight) => moment == Moment.Play && inFight ? 0.4f : Settings[moment].Seconds;

    /// <summary>
    /// Adds the mixer with all its groups and snapshots to one bundle. Otherwise its parts would be spread over the bundles that use them
    /// first.
    /// </summary>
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
        // Lowers background sounds in fights, because they would distract.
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
