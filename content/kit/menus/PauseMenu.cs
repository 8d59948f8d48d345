using Engine;
using static Vimbrel.Content.PaperPicture;

namespace Vimbrel.Content;

/// <summary>Builds the pause menu. While it is open, the level is darkened and the camera shows the hero next to the menu.</summary>
internal static class PauseMenu
{
    public static void Add(IngameUIManager display)
    {
        var menu = new MenuScreen("Pause menu", isIngame: true);
        var settings = SettingsPages.Add(menu);
        var page = menu.Page("CONTROL_MENU_PAUSE");
        page.Calls("MENUITEM_RESUME", menu.Manager, nameof(MenuManager.ResumeGame));
        page.Opens("MENUITEM_SETTINGS", settings);
        var quick = menu.Manager.Object.FadesToBlack(0.3f);
        var loads = menu.Way<QuickLoadPingable>("Load checkpoint");
        page.Calls("MENUITEM_LOADCHECKPOINT", loads, nameof(QuickLoadPingable.QuickLoad));

        var restarts = menu.Way<SceneLoaderPingable>("Restart");
        restarts.sceneLoad = new SplashScreenSceneLoad { mode = SplashScreenSceneLoad.SplashScreenSceneLoadMode.RestartScene };
        var restart = menu.Ask("MENUITEM_POPUP_RESTARTSCENE", "MENUITEM_POPUP_PLAYON", "MENUITEM_POPUP_BEGINAGAIN");
        restart.onAcceptBehaviours.Add(restarts);
        loads.fadeSettings = restarts.fadeSettings = quick;
        page.Row<RestartMenuComponent>("MENUITEM_RESTARTLEVEL").onButtonClickEvents.Add(restart, nameof(RaisePopupMenuPingable.DoPopup));

        var leave = menu.Way<LeaveQuestion>("Leave");
        leave.otherwise = Leave(menu, "MENUITEM_POPUP_EXITTOMENU", SceneLoaderPingable.SaveMode.SaveAndWrite, quick);
        leave.whileUnsaved = Leave(menu, "MENUITEM_POPUP_EXITUNSAVED", SceneLoaderPingable.SaveMode.SaveAndWrite, quick);
        // A new save would replace the last checkpoint. After each death, the hero would be back in the same fight, as weak as he is now.
        leave.duringFight = Leave(menu, "MENUITEM_POPUP_EXITINFIGHT", SceneLoaderPingable.SaveMode.FlushToDisk, quick);
        page.Calls("MENUITEM_EXITTOMAINMENU", leave, nameof(LeaveQuestion.Ask));

        CheatScreen.Add(menu, page);

        menu.Manager.initialMenu = page.Container;
        menu.Manager.menuAudio = Audio(menu.Manager);
        menu.Manager.pauseEffect = Effect(menu.Manager, display);
        menu.Manager.Transform.SetParent(display.Transform, keepWorldPlacement: false);
    }

    /// <summary>Creates a question whose answer leads to the main menu.</summary>
    private static RaisePopupMenuPingable Leave(MenuScreen menu, string text, SceneLoaderPingable.SaveMode saveMode,
        ScreenFader.Settings fade)
    {
        var leaves = menu.Way<SceneLoaderPingable>("Main menu");
        leaves.saveMode = saveMode;
        leaves.sceneLoad = new SplashScreenSceneLoad { scene = SceneIdentifier.MainMenu };
        leaves.fadeSettings = fade;
        var question = menu.Ask(text, "MENUITEM_POPUP_PLAYON", "MENUITEM_POPUP_LEAVE");
        question.onAcceptBehaviours.Add(leaves);
        return question;
    }

    private static MenuAudio Audio(MenuManager menu)
    {
        var audio = menu.Object.Add<MenuAudio>();
        (audio.openMenuDefaultSnapshotState, audio.openMenuActionSnapshotState) = Moods.Add(menu.Object, Moment.Still, priority: 10f);
        audio.openSound = MenuSounds.Source(menu, "Opening", Sounds.MenuOpen);
        audio.closeSound = MenuSounds.Source(menu, "Closing", Sounds.MenuClose);
        audio.ambientLoop = MenuSounds.Source(menu, "Ropes", Sounds.Ropes);
        audio.ambientLoop.Loop = true;
        return audio;
    }

    private static PauseEffect Effect(MenuManager menu, IngameUIManager display)
    {
        // The dark layer is below the HUD, so that only the level is darkened and not the texts.
        var dark = MenuParts.Area(display, "Lamps down");
        dark.Object.Add<Canvas>().Order = CanvasOrder.Hud - 1;
        dark.Picture(null).Color = Color.Lerp(Ink, Color.Black, 0.5f).WithAlpha(0.5f);
        var effect = menu.Object.Add<PauseEffect>();
        effect.imageEffectInterpolator = dark.Fade(0.16f, 0.12f);
        effect.moveCamera = true;
        // The level isn't darkened when the inventory or the photo mode pauses the game.
        effect.subscribeToPauseEvent = false;
        effect.cameraTarget = new CameraBehaviour { ignoreTimeScale = true, moveDuration = 0.3f };
        (effect.cameraTarget.target.screenOffsetHasValue, effect.cameraTarget.target.screenOffset) = (true, new Vector2(-2.6f, 0f));
        return effect;
    }
}
