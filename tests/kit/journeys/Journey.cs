using System;
using Engine;
using QuenbyCore.Persistence;
using Vimbrel.Content;

namespace Vimbrel.Tests.Kit;

/// <summary>
/// A minimal game for tests of saves, scene transitions, death and menus: a main menu and two levels with a treasure each. The simulated
/// disk keeps its files across restarts.
/// </summary>
public sealed class Journey : IDisposable
{
    private static readonly SceneIdentifier[] Levels = [SceneIdentifier.W01_L01, SceneIdentifier.W01_L02];

    private readonly Action<Level>? furnish;
    private BuiltGame built = null!;
    private Watcher watcher = null!;

    /// <param name="furnish">Adds further objects to each level.</param>
    public Journey(Action<Level>? furnish = null)
    {
        this.furnish = furnish;
        Begin();
        StepUntil(static () => SceneManager.IsMenu && !SceneManager.IsUnderWay);
    }

    public SteppedGame Game => built.Game;
    public SlowDisk Disk { get; } = new();

    public static Treasure? Treasure => SceneObject.FindFirst<Treasure>();
    public static bool IsAtRest =>
        !SceneManager.IsUnderWay && !ScreenFadeManager.IsFading && SceneManager.State == SceneManager.SceneState.None;

    /// <summary>Quits the game as by closing its window, then starts it again.</summary>
    public void Quit()
    {
        Application.Quit();
        // Quitting waits until the simulated disk has finished. No frames run during this wait, so the disk must finish without a delay.
        Disk.Delay = 0;
        Disk.Finish();
        Game.StepFrames(1);
        Restart();
    }

    /// <summary>Simulates a power failure, then starts the game again.</summary>
    public void Kill()
    {
        Disk.Cut();
        Restart();
    }

    public void Step(int frames = 1)
    {
        for (var i = 0; i < frames; i++)
        {
            Game.StepFrames(1);
            Disk.Step();
            watcher.Check();
        }
    }

    public void StepUntil(Func<bool> isTrue, int mostFrames = 1200)
    {
        for (var i = 0; i < mostFrames; i++)
        {
            if (isTrue()) return;
            Step();
        }

        throw new TimeoutException(
            $"The condition isn't true after {mostFrames} frames. Scene: {Scenes.Active}, state: {SceneManager.State}, "
            + $"transition: {SceneManager.CurrentWay}.");
    }

    /// <summary>Activates a menu item, door or checkpoint by its name.</summary>
    public static void Use(string name)
    {
        var thing = SceneObject.Find(name) ?? throw new InvalidOperationException($"There is no {name} in {Scenes.Active}.");
        if (thing.Get<SceneLoaderPingable>() is { } loader) loader.LoadScene();
        else if (thing.Get<QuickLoadPingable>() is { } checkpoint) checkpoint.QuickLoad();
        else thing.Get<SaveLoaderMenuComponent>()!.GoToScene();
    }

    /// <summary>Starts a new game and waits for its first level.</summary>
    public void BeginGame()
    {
        Use("New game");
        StepUntil(static () => Scenes.Active.Name == "W01_L01" && IsAtRest);
    }

    public void Dispose() => built.Dispose();

    private void Restart()
    {
        built.Dispose();
        Begin();
        StepUntil(static () => SceneManager.IsMenu && IsAtRest);
    }

    private void Begin()
    {
        built = new BuiltGame();
        built.Launch();
        PersistenceManager.Instance.UseSaveData(Disk);
        Game.Offer("MainMenu", MainMenu);
        foreach (var level in Levels) Game.Offer(level.ToString(), () => Level(level));
        Scenes.Build("Start", static () =>
        {
            new SceneObject("Scenes").Add<SceneManager>().sceneMappings = SceneMappings.All;
            var cover = new SceneObject("Cover").Add<ScreenFadeManager>();
            cover.Object.Add<ScreenFader>().settings = new ScreenFader.Settings { fadeOutDuration = 0.2f, fadeInDuration = 0.2f };
        });
        watcher = new Watcher();
        SceneManager.LoadScene(SceneIdentifier.MainMenu, SceneManager.LoadMode.DirectTransition, doSave: false);
    }

    private static void MainMenu()
    {
        var goesOn = new SceneObject("Continue", typeof(RectTransform)).Add<SaveLoaderMenuComponent>();
        new SceneObject("Look for a save").Add<InitSavegameMenuComponent>().saveLoaderMenuComponent = goesOn;
        Leads("New game", SceneLoaderPingable.SaveMode.ClearSave, new SplashScreenSceneLoad { scene = Levels[0] });
    }

    private void Level(SceneIdentifier level)
    {
        var parts = new Level();
        Kit.Level.Hero();
        parts.Place<Treasure>("Treasure").placeInBag = (Variable)Array.IndexOf(Levels, level);
        furnish?.Invoke(parts);
        var next = level == Levels[0] ? Levels[1] : Levels[0];
        Leads("Door", SceneLoaderPingable.SaveMode.None, new SplashScreenSceneLoad { scene = next });
        Leads("Main menu", SceneLoaderPingable.SaveMode.SaveAndWrite, new SplashScreenSceneLoad { scene = SceneIdentifier.MainMenu });
        Leads("Restart", SceneLoaderPingable.SaveMode.None,
            new SplashScreenSceneLoad { mode = SplashScreenSceneLoad.SplashScreenSceneLoadMode.RestartScene });
        new SceneObject("Load checkpoint").Add<QuickLoadPingable>().Identifier = -1;
    }

    private static void Leads(string name, SceneLoaderPingable.SaveMode saveMode, SplashScreenSceneLoad sceneLoad)
    {
        var leads = new SceneObject(name).Add<SceneLoaderPingable>();
        (leads.saveMode, leads.sceneLoad, leads.Identifier) = (saveMode, sceneLoad, -1);
    }
}
