using Engine;
using static Vimbrel.Content.MenuParts;
using static Vimbrel.Content.PaperPicture;

namespace Vimbrel.Content.Menu;

/// <summary>The main menu, in front of the toy theatre's stage as seen from behind.</summary>
public sealed class MainMenu() : Level(Backstage.Night)
{
    public override string Name => "MainMenu";

    protected override void Build(Scenery scenery)
    {
        var menu = new MenuScreen("Main menu");
        var (cover, opensCover) = Cover();
        var settings = SettingsPages.Add(menu);
        var first = menu.Page(null);
        var continues = Continue(first);
        var trouble = Trouble(first);
        var newGame = NewGame(menu, first);
        first.Opens("MENUITEM_SETTINGS", settings);
        var extras = Extras.Add(menu, first);
        var credits = Credits.Add(menu);
        first.Opens("MENUITEM_CREDITS", credits);
        var exit = first.Row<GameExitMenuComponent>("MENUITEM_EXITGAME");
        exit.fader = cover;
        exit.disableForDemo = true;
        exit.disableForPlatforms = SettingsPages.Phones;
        menu.Manager.initialMenu = first.Container;

        var eye = Backstage.Eye(scenery);
        Shows(eye, 0, first, credits);
        if (extras is not null) Shows(eye, 0, extras);
        Shows(eye, 1, settings, menu["MENUITEM_AUDIO"], menu["MENUITEM_VIDEO"], menu["MENUITEM_SCREEN"]);
        Shows(eye, 2, menu["MENUITEM_CONTROLS"], menu["MENUITEM_LANGUAGE"]);
        var stage = new Backstage(scenery);
        stage.Scenes.Answer(continues, newGame, exit);
        var nods = first.Container.Object.Add<NodsWithRows>();
        (nods.page, nods.bags) = (first.Container, stage.Bags);

        var title = Title.Add(menu, first, stage.Front);
        var start = new SceneObject("Start").Add<MainMenuInitializer>();
        var save = start.Object.Add<InitSavegameMenuComponent>();
        (save.saveLoaderMenuComponent, save.backgrounds) = (continues, stage.Worlds);
        save.trouble = trouble;
        save.LOCALIZATION_damaged = "MENUITEM_SAVE_DAMAGED";
        save.LOCALIZATION_tooNew = "MENUITEM_SAVE_NEWER";
        save.LOCALIZATION_held = "MENUITEM_SAVE_HELD";
        save.LOCALIZATION_openElsewhere = "MENUITEM_SAVE_OPEN";
        save.newGame = newGame;
        // The black cover opens before the save has been read, because the closed stage curtain hides everything that isn't ready yet.
        save.onPreInitialize.Add(opensCover, nameof(FadeOnStart.CanAdvance), true);
        save.onInitialized.Add(stage.Waiting, nameof(WhoWaits.Look))
            .Add(title, nameof(LogoMenuComponent.ActivateCanAdvaceWaitTimer));
        AskBeforeLeaving(menu, title);
        Sounds.Title.MakeBand().hasUkulele = true;
        new SceneObject("Remote settings").Add<RemoteSettingsEventSender>().key = "News";
    }

    /// <summary>
    /// Moves the camera to the given stop when one of the pages opens, so that a matching part of the background is visible.
    /// </summary>
    private static void Shows(StepMoverPingable eye, int stop, params MenuPage[] pages)
    {
        foreach (var page in pages) new Signal(page.Container.onActivated).Then(Order.Number(eye, stop));
    }

    /// <summary>Creates a black cover that hides the scene until it is ready, and again when the game ends.</summary>
    private static (CanvasGroupFader Fader, FadeOnStart Opener) Cover()
    {
        var area = (RectTransform)new SceneObject("Cover", typeof(RectTransform)).Transform;
        area.Object.Add<Canvas>().Order = CanvasOrder.Fader - 1;
        var cloth = Area(area, "Cloth");
        cloth.Picture(null).Color = Color.Black;
        var fader = area.Object.Add<CanvasGroupFader>();
        fader.canvasGroup = area.Object.Add<CanvasGroup>();
        fader.fadeInDuration = SmallScenes.Seconds;
        fader.fadeOutDuration = 0.3f;
        var opener = area.Object.Add<FadeOnStart>();
        opener.fader = fader;
        return (fader, opener);
    }

    /// <summary>Adds the row that continues the saved game, with the name of the saved room below.</summary>
    private static SaveLoaderMenuComponent Continue(MenuPage page)
    {
        var row = page.Row<SaveLoaderMenuComponent>("MENUITEM_CONTINUE");
        row.sceneNameText = page.Note(row);
        row.Object.SetActive(false);
        return row;
    }

    /// <summary>Adds a message that replaces the row "Continue" if the save can't be loaded.</summary>
    private static StaticTextLocalizer Trouble(MenuPage page)
    {
        var area = Area(page.Container, "Trouble");
        area.Object.Add<VerticalLayoutGroup>().Padding = new Edges(0f, 0f, 0f, 16f);
        var words = area.Object.Add<StaticTextLocalizer>();
        words.text = Area(area, "Words").Words(30f, Ink);
        words.text.Wrapping = true;
        area.Object.Add<CardSides>().parts = [(RectTransform)words.text.Transform];
        area.Object.SetActive(false);
        return words;
    }

    private static NewGameMenuComponent NewGame(MenuScreen menu, MenuPage page)
    {
        var begins = menu.Way<SceneLoaderPingable>("New game begins");
        begins.saveMode = SceneLoaderPingable.SaveMode.ClearSave;
        begins.sceneLoad = new SplashScreenSceneLoad
        {
            mode = SplashScreenSceneLoad.SplashScreenSceneLoadMode.EntryPoint, entryPoint = SceneEntryPoint.W00_L01_E01
        };
        begins.Object.Add<CommandLineArgsToScene>().sceneLoader = begins;
        var overwrite = menu.Ask("MENUITEM_POPUP_OVERWRITESAVE", "MENUITEM_POPUP_KEEPSAVE", "MENUITEM_POPUP_STARTOVER");
        overwrite.onAcceptBehaviours.Add(begins);
        var row = page.Row<NewGameMenuComponent>("MENUITEM_NEWGAME");
        row.sceneLoader = begins;
        row.OnClickNoSaveGame.Add(begins);
        row.OnClickHasSaveGame.Add(overwrite);
        return row;
    }

    /// <summary>Makes the back button ask whether to leave the game, but only on the first page.</summary>
    private static void AskBeforeLeaving(MenuScreen menu, LogoMenuComponent title)
    {
        var leave = menu.Way<AndroidBackButtonController>("Back leaves");
        leave.menuManager = menu.Manager;
        leave.options = MenuScreen.Question("MENUITEM_POPUP_EXITGAME", "MENUITEM_POPUP_STAY", "MENUITEM_POPUP_LEAVE");
        leave.Enabled = false;
        title.onButtonClickEvents.Add(leave, nameof(Component.Enabled), true);
        menu.Popup.onPopupEnter.Add(leave, nameof(Component.Enabled), false);
        menu.Popup.onPopupExit.Add(leave, nameof(Component.Enabled), true);
    }
}
