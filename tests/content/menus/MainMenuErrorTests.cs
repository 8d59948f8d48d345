using System.IO;
using Engine;
using QuenbyCore.Assets;
using QuenbyCore.Persistence;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>
/// The menu must open even if the disk or the save is faulty, and a saved game must never be lost without the player's confirmation.
/// </summary>
public sealed class MainMenuErrorTests
{
    [Fact]
    public void Main_menu_opens_without_waiting_for_a_slow_disk()
    {
        using var game = new SteppedGame();
        var disk = new SlowDisk { Delay = 60 * 9 };
        disk.Files[SaveData.AUTOSAVE_IDENTIFIER] = (new SaveDataHeader { Identifier = SaveData.AUTOSAVE_IDENTIFIER }, [1, 2, 3]);
        WholeGame.LaunchWithoutLevel(game);
        PersistenceManager.Instance.UseSaveData(disk);
        SceneManager.LoadScene(SceneIdentifier.MainMenu, SceneManager.LoadMode.DirectTransition, doSave: false);

        // While the disk is slow, the player must see the closed curtain and a loading indicator instead of a black screen.
        for (var frames = 0; frames < 600 && SceneManager.Scene != SceneIdentifier.MainMenu; frames++) game.StepFrames(1);
        game.Step(2.0);
        Assert.Equal(1f, PersistentUIManager.LoadingIndicator!.interpolator!.T);
        Assert.Equal(0f, SceneObject.Find("Cover")!.Get<CanvasGroup>()!.Alpha);

        // After five seconds the menu opens without a response from the disk. Until the response arrives, a new game requires a
        // confirmation.
        var hand = MenuHand.PassTitle(game, "keys");
        game.Step(0.7);
        Assert.Equal(0f, PersistentUIManager.LoadingIndicator!.interpolator!.T);
        Assert.Equal(["First page"], hand.OpenPages);
        hand.Choose("MENUITEM_NEWGAME");
        hand.Choose("MENUITEM_POPUP_KEEPSAVE");
        for (var frame = 0; frame < 60 * 30; frame++)
        {
            disk.Step();
            game.StepFrames(1);
        }

        // The save is damaged, so the game can't be continued. But the save still exists, so a new game must ask before replacing it.
        Assert.True(NewGameMenuComponent.HasSaveGame);
        Assert.Equal(LocalizationManager.Get("MENUITEM_SAVE_DAMAGED"), Trouble);
        hand.Choose("MENUITEM_NEWGAME");
        hand.Choose("MENUITEM_POPUP_KEEPSAVE");
        Assert.False(SceneManager.IsUnderWay);
        Assert.Single(disk.Files);
    }

    [Fact]
    public void Main_menu_reports_a_locked_save_file()
    {
        using var game = new SteppedGame();
        var disk = new SlowDisk { IsBusy = true };
        // This save has lost its header.
        disk.Files[SaveData.AUTOSAVE_IDENTIFIER] = (null!, [1, 2, 3]);
        WholeGame.LaunchWithoutLevel(game);
        PersistenceManager.Instance.UseSaveData(disk);
        SceneManager.LoadScene(SceneIdentifier.MainMenu, SceneManager.LoadMode.DirectTransition, doSave: false);
        for (var frames = 0; frames < 600 && SceneManager.Scene != SceneIdentifier.MainMenu; frames++) game.StepFrames(1);
        game.Step(6.0);
        MenuHand.PassTitle(game, "keys");
        Assert.Equal(LocalizationManager.Get("MENUITEM_SAVE_HELD"), Trouble);
        Assert.True(NewGameMenuComponent.HasSaveGame);

        disk.IsBusy = false;
        game.StepFrames(3);
        Assert.Equal(LocalizationManager.Get("MENUITEM_SAVE_DAMAGED"), Trouble);
        Assert.True(NewGameMenuComponent.HasSaveGame);
    }

    [Fact]
    public void Save_cannot_be_loaded_while_another_instance_of_the_game_is_using_it()
    {
        using var game = new SteppedGame();
        WholeGame.Launch();
        MenuHand.PassTitle(game, "keys").Choose("MENUITEM_NEWGAME");
        for (var frames = 0; frames < 3000 && !(SceneManager.IsLevelInGameWorld() && SaveManager.CanRestart); frames++) game.StepFrames(1);
        Application.Quit();
        game.StepFrames(1);
        GameLoop.Begin(game.Host);
        using (new FileStream(Path.Combine(game.Host.DataFolder, "games.claim"), FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            WholeGame.Launch();
            MenuHand.PassTitle(game, "keys").ReachAllRows();
            Assert.Equal(LocalizationManager.Get("MENUITEM_SAVE_OPEN"), Trouble);
            Assert.Equal((false, false), (IsOffered<NewGameMenuComponent>(), IsOffered<SaveLoaderMenuComponent>()));
        }

        game.Step(0.2);
        Assert.Null(Trouble);
        Assert.Equal((true, true), (IsOffered<NewGameMenuComponent>(), IsOffered<SaveLoaderMenuComponent>()));
    }

    [Fact]
    public void Damaged_save_file_is_reported_and_never_deleted()
    {
        using var game = new SteppedGame();
        var path = Path.Combine(game.Host.DataFolder, "preferences");
        File.WriteAllBytes(path, [1, 2, 3]);
        // At the second start the preferences file is intact again, but contains no saved game.
        for (var start = 0; start < 2; start++)
        {
            GameLoop.Begin(game.Host);
            var hand = MenuHand.Open(game, "keys");
            Assert.Equal(LocalizationManager.Get("MENUITEM_SAVE_DAMAGED"), Trouble);
            hand.Choose("MENUITEM_NEWGAME");
            hand.Choose("MENUITEM_POPUP_KEEPSAVE");
            Assert.False(SceneManager.IsUnderWay);
            Preferences.SetInt("Another value", start);
            Preferences.Flush();
        }

        Assert.Equal([1, 2, 3], File.ReadAllBytes(path + ".unreadable-1"));
    }

    private static bool IsOffered<T>() where T : MenuComponent => SceneObject.FindFirst<T>() is { IsActiveAndEnabled: true };

    private static string? Trouble =>
        SceneObject.Find("Trouble") is { ActiveInHierarchy: true } shown ? shown.Get<StaticTextLocalizer>()!.text.Text : null;

    [Fact]
    public void Main_menu_opens_even_if_its_background_image_is_missing()
    {
        using var game = new SteppedGame();
        var (start, opened) = game.Build(static () =>
        {
            var start = new SceneObject("Start").Add<InitSavegameMenuComponent>();
            start.skipLoad = true;
            start.backgrounds = start.Object.Add<MainMenuBackgroundController>();
            (start.backgrounds.useWorldBackgrounds, start.backgrounds.backgroundHolder) = (true, start.Transform);
            start.backgrounds.fallback = new BundleReference("gone");
            var opened = new SceneObject("Opened");
            opened.SetActive(false);
            start.onInitialized.Add(opened, nameof(SceneObject.SetActive), true);
            return (start, opened);
        });
        game.StepFrames(5);
        Assert.True(start.Exists() && opened.ActiveSelf);
        Assert.Contains(game.Log, static entry => entry.Message.Contains("background of the main menu"));
    }
}
