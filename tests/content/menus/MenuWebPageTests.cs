using System.Collections.Generic;
using Vimbrel.Content.Menu;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Tests menu items for web pages about the game. They only exist if the build contains addresses.</summary>
public sealed class MenuWebPageTests
{
    private const string Community = "https://example.org/players", Privacy = "https://example.org/privacy";

    [Fact]
    public void Menu_lists_only_web_pages_that_have_an_address()
    {
        using var game = new SteppedGame();
        WholeGame.LaunchWithoutLevel(game);
        var (menu, page) = Build(game, new() { ["MENUITEM_COMMUNITY"] = Community, ["MENUITEM_PRIVACY"] = Privacy });
        page!.Container.Activate();
        game.Step(0.5);
        foreach (var row in Rows(page))
        {
            row.OnButtonClick();
            Assert.True(row.IsInteractable);
        }

        Assert.Equal([Community, Privacy], game.Host.OpenedAddresses);
        menu.Manager.Object.Destroy();

        (menu, page) = Build(game, new() { ["MENUITEM_COMMUNITY"] = "", ["MENUITEM_PRIVACY"] = Privacy });
        Assert.Single(Rows(page!));
        menu.Manager.Object.Destroy();
        Assert.Null(Build(game, []).Page);
    }

    private static (MenuScreen Menu, MenuPage? Page) Build(SteppedGame game, Dictionary<string, string> addresses)
    {
        var built = game.Build(() =>
        {
            var menu = new MenuScreen("Menu");
            var first = menu.Page(null);
            menu.Manager.initialMenu = first.Container;
            return (menu, Extras.Add(menu, first, addresses));
        });
        built.menu.Manager.SetActive(true);
        game.Step(0.5);
        return built;
    }

    private static List<MenuComponent> Rows(MenuPage page)
    {
        var rows = new List<MenuComponent>();
        page.Container.GetAllInChildren(rows, includeInactive: true);
        return rows;
    }
}
