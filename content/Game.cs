using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Assets;
using QuenbyCore.Persistence;
using Vimbrel.Content.Menu;
using Vimbrel.Content.W00;
using Vimbrel.Content.W01;

namespace Vimbrel.Content;

/// <summary>The whole game's content, in the order in which it is made.</summary>
public static class Game
{
    public const string FirstScene = nameof(SceneIdentifier.QuenbySplash);

    /// <summary>Where the built game can start, each with a bundle of its own.</summary>
    public static IEnumerable<string> Levels =>
        Enum.GetNames<SceneIdentifier>().Union(WrittenLevels.Select(static level => level.Name))
            .Where(static name => PackagedData.FileExists($"AssetBundles/{name.ToLowerInvariant()}")).Order(StringComparer.Ordinal);

    private static IEnumerable<Level> WrittenLevels => typeof(Level).Assembly.GetTypes()
        .Where(static type => type.IsSubclassOf(typeof(Level)) && !type.IsAbstract)
        .OrderBy(static type => type.Name, StringComparer.Ordinal)
        .Select(static type => (Level)Activator.CreateInstance(type)!);

    /// <summary>A level by its name, in small letters, too.</summary>
    public static string? FindLevel(string name) => Levels.FirstOrDefault(level => level.Equals(name, StringComparison.OrdinalIgnoreCase));

    /// <summary>Shows the curtain's colour at once; everything else begins behind it.</summary>
    public static void ShowFoyer()
    {
        // It goes with the start-up scene, when the first level hangs the real curtain.
        new SceneObject("Foyer").Add<Camera>().ClearColor = Color.Lerp(Palette.Dusk.Cloth, Color.Black, 0.45f);
        GameLoop.Advance(0.0);
    }

    /// <summary>
    /// Starts the built game, in a level that the command line names or in its first one. Called from here, since only what
    /// a program calls brings its module, and stored scenes name types of this one.
    /// </summary>
    public static void Launch()
    {
        if (DeviceInfo.CommandLine.Select(FindLevel).FirstOrDefault(static level => level is not null) is { } level
            && AssetManager.GetAssetBundle(level) is { } bundle)
        {
            AssetManager.Data.applicationStartTarget = new SceneMapping(level, bundle) { Name = level };
            Scenes.Loaded += ComeInByTheFirstEntrance;
            // Who tries a level keeps the game that was played before.
            PersistenceManager.Instance.UseSaveData(new PreferencesSaveData(PersistenceManager.ProductName,
                PersistenceManager.PersistenceVersion, prefix: "trial-"));
        }

        AssetManager.OnApplicationLaunch();
    }

    /// <summary>Nobody has led into a level that the command line names.</summary>
    private static void ComeInByTheFirstEntrance(Scene scene, SceneLoadMode mode)
    {
        if (scene.Name != AssetManager.Data.applicationStartTarget?.Name) return;
        Scenes.Loaded -= ComeInByTheFirstEntrance;
        foreach (var entry in Enum.GetValues<SceneEntryPoint>().Order())
        {
            if (!entry.ToString().StartsWith(scene.Name + "_E", StringComparison.Ordinal)) continue;
            SceneManager.EntryPoint = entry;
            return;
        }
    }

    public static void Build(Workshop workshop)
    {
        Sounds.BeginMusic();
        Fonts.Add(workshop);
        Texts.Add(workshop);
        TextRooms.Check();
        Effects.Add(workshop);
        Managers.Add(workshop);
        Sounds.Add(workshop);
        Speech.Add(workshop);
        Captions.Add(workshop);
        SavesOfTheGame.Add(workshop);
        InterfacePictures.Add(workshop);
        StepFloors.Add(workshop);
        HillParts.Add(workshop);
        Keepsakes.Add(workshop);
        OldToys.Add(workshop);
        HealthFlowers.Add(workshop);
        Maps.Add(workshop);
        workshop.AddFile(QuenbySplash.Film, SplashFilm.Record());
        Cast.Add(workshop);
        WorldsBehind.Add(workshop);
        foreach (var level in WrittenLevels) workshop.Add(level);
        Sounds.AddMusic(workshop);
        // A warning, so that a level can be tried without some of its texts.
        foreach (var id in Texts.FindUnused(workshop.ShownTexts))
            Console.WriteLine($"content/texts: warning VC0003: nothing shows the text {id}. Delete it from all tables.");
    }

    /// <summary>
    /// A level as its code is now, for whoever is at work on it: it can be opened in the game that was built before, without building
    /// everything anew.
    /// </summary>
    /// <returns>Makes its objects.</returns>
    public static Action MakeNow(string name)
    {
        // Levels take their foes and bursts from here; nothing of it is written.
        var workshop = new Workshop("");
        Effects.Add(workshop);
        StepFloors.Add(workshop);
        HealthFlowers.Add(workshop);
        Cast.Add(workshop);
        return WrittenLevels.First(level => level.Name.Equals(name, StringComparison.OrdinalIgnoreCase)).BuildAll;
    }
}
