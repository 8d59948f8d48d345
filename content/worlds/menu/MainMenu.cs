using Engine;

namespace Vimbrel.Content;

/// <summary>The theatre from behind, where every journey begins.</summary>
public sealed class MainMenu() : Level(Palette.Dusk)
{
    public override string Name => "MainMenu";

    protected override void Build(Scenery scenery)
    {
        scenery.Eye(new Vector3(0f, 5.2f, 0f), halfHeight: 5.4f);
        new SceneObject("Start").Add<MainMenuInitializer>();

        var menu = new MenuScreen("Main menu");
        var settings = SettingsPages.Add(menu);
        var first = menu.Page(null);
        var newGame = first.Row<NewGameMenuComponent>("MENUITEM_NEWGAME");
        first.Opens("MENUITEM_SETTINGS", settings);
        first.Row<GameExitMenuComponent>("MENUITEM_EXITGAME");

        var begins = new SceneObject("New game begins").Add<SceneLoaderPingable>();
        begins.saveMode = SceneLoaderPingable.SaveMode.ClearSave;
        var overwrite = menu.Ask("MENUITEM_POPUP_OVERWRITESAVE", "MENUITEM_POPUP_KEEPSAVE", "MENUITEM_POPUP_STARTOVER");
        newGame.sceneLoader = begins;
        newGame.OnClickNoSaveGame.Add(begins);
        newGame.OnClickHasSaveGame.Add(overwrite);
        overwrite.onAcceptBehaviours.Add(begins);
        menu.Manager.initialMenu = first.Container;
        menu.Manager.waitForActivation = false;
    }
}
