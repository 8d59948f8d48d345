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
        page.Row<RestartMenuComponent>("MENUITEM_RESTARTLEVEL").onButtonClickEvents.Add(restart, nameof(RaisePopupMenuPingable.DoPopup));

        var leaves = menu.Way<SceneLoaderPingable>("Main menu");
        leaves.saveMode = SceneLoaderPingable.SaveMode.SaveAndWrite;
        leaves.sceneLoad = new SplashScreenSceneLoad { scene = SceneIdentifier.MainMenu };
        loads.fadeSettings = restarts.fadeSettings = leaves.fadeSettings = quick;
        var leave = menu.Ask("MENUITEM_POPUP_EXITTOMENU", "MENUITEM_POPUP_PLAYON", "MENUITEM_POPUP_LEAVE");
        leave.onAcceptBehaviours.Add(leaves);
        page.Asks("MENUITEM_EXITTOMAINMENU", leave);

        CheatScreen.Add(menu, page);

        menu.Manager.initialMenu = page.Container;
        menu.Manager.menuAudio = Audio(menu.Manager);
        menu.Manager.pauseEffect = Effect(menu.Manager, display);
        menu.Manager.Transform.SetParent(display.Transform, keepWorldPlacement: false);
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
