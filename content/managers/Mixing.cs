using Engine;

namespace Vimbrel.Content;

/// <summary>
/// The game's mixer. What sounds in a level plays through one of its groups: so the volumes of the options reach it, and
/// the moods of the moment.
/// </summary>
public static class Mixing
{
    private static AudioMixer? mixer;

    static Mixing() => CleanStart.Register(static () => mixer = null);

    public static AudioMixer Mixer => mixer ??= Make();
    public static MixerGroup Music => Mixer.FindGroup(nameof(Music))!;

    /// <summary>What of an act's music is heard outside its fights.</summary>
    public static MixerGroup Walk => Mixer.FindGroup(nameof(Walk))!;

    /// <summary>And what in them.</summary>
    public static MixerGroup Fight => Mixer.FindGroup(nameof(Fight))!;

    public static MixerGroup Voice => Mixer.FindGroup(nameof(Voice))!;

    /// <summary>Blows, foes and all that has no group of its own below.</summary>
    public static MixerGroup SFX => Mixer.FindGroup(nameof(SFX))!;

    /// <summary>Everything as loud as it was made.</summary>
    public static MixerSnapshot Plain => Mixer.snapshots[0];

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
        var music = made.FindGroup(nameof(Music));
        made.AddGroup(nameof(Walk), music);
        made.AddSnapshot("Plain", (made.AddGroup(nameof(Fight), music), -80f));
        return made;
    }
}
