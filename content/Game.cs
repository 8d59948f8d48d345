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

/// <summary>Builds the game's content in the order of its dependencies, and starts the built game.</summary>
public static class Game
{
    public const string FirstScene = nameof(SceneIdentifier.QuenbySplash);

    /// <summary>Names of all scenes in which the built game can start, each with its own bundle.</summary>
    public static IEnumerable<string> Levels =>
        Enum.GetNames<SceneIdentifier>().Union(WrittenLevels.Select(static level => level.Name))
            .Where(static name => PackagedData.FileExists($"AssetBundles/{name.ToLowerInvariant()}")).Order(StringComparer.Ordinal);

    private static IEnumerable<Level> WrittenLevels => typeof(Level).Assembly.GetTypes()
        .Where(static type => type.IsSubclassOf(typeof(Level)) && !type.IsAbstract)
        .OrderBy(static type => type.Name, StringComparer.Ordinal)
        .Select(static type => (Level)Activator.CreateInstance(type)!);

    /// <summary>Returns the exact name of a level, ignoring case; null if there is no such level.</summary>
    public static string? FindLevel(string name) => Levels.FirstOrDefault(level => level.Equals(name, StringComparison.OrdinalIgnoreCase));

    /// <summary>Shows the window with the player's resolution, filled with the colour of the stage curtain while the game loads.</summary>
    public static void ShowFoyer()
    {
        GraphicsConfigurationController.ApplyResolution();
        // This camera is destroyed with the start-up scene, as soon as the first level appears.
        new SceneObject("Foyer").Add<Camera>().ClearColor = Color.Lerp(Palette.Dusk.Cloth, Color.Black, 0.45f);
        GameLoop.Advance(0.0);
    }

    /// <summary>
    /// Starts the built game in the level that the command line names, or in its first scene. Calling this method also loads this assembly,
    /// whose types the stored scenes need.
    /// </summary>
    public static void Launch()
    {
        if (LevelOnCommandLine is { } level && AssetManager.GetAssetBundle(level) is { } bundle)
        {
            AssetManager.Data.applicationStartTarget = new SceneMapping(level, bundle) { Name = level };
            Scenes.Loaded += ComeInByTheFirstEntrance;
            // A level started from the command line uses its own save, to protect the player's game.
            PersistenceManager.Instance.UseSaveData(new PreferencesSaveData(PersistenceManager.ProductName,
                PersistenceManager.PersistenceVersion, prefix: "trial-"));
        }

        AssetManager.OnApplicationLaunch();
    }

    /// <summary>
    /// The level in which the command line starts the game, or null. In "-load W01_L03", the level is where the next new game starts
    /// instead, see <see cref="CommandLineArgsToScene"/>.
    /// </summary>
    private static string? LevelOnCommandLine
    {
        get
        {
            var words = DeviceInfo.CommandLine;
            return words.Where((_, i) => i == 0 || !CommandLineArgsToScene.IsArg(words[i - 1], "-load")).Select(FindLevel)
                .FirstOrDefault(static level => level is not null);
        }
    }

    /// <summary>
    /// Selects the first entrance of the level that the command line names, because no scene transition has selected one.
    /// </summary>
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
        // Unused texts cause only a warning, so that a level can be tried before its code shows all of its texts.
        foreach (var id in Texts.FindUnused(workshop.ShownTexts))
            Console.WriteLine($"content/texts: warning VC0003: the text {id} is never used. Delete it from all tables.");
    }

    /// <summary>Prepares a level so that developers can open its current code without building all content again.</summary>
    /// <returns>An action that creates the level's objects.</returns>
    public static Action MakeNow(string name)
    {
        // A temporary workshop for the templates that the level uses. Its content is never written to disk.
        var workshop = new Workshop("");
        Effects.Add(workshop);
        StepFloors.Add(workshop);
        HillParts.Add(workshop);
        Keepsakes.Add(workshop);
        OldToys.Add(workshop);
        HealthFlowers.Add(workshop);
        Cast.Add(workshop);
        // Each visit needs a new instance, because a level's fields refer to the objects that it has built.
        return () => WrittenLevels.First(level => level.Name.Equals(name, StringComparison.OrdinalIgnoreCase)).BuildAll();
    }
}
