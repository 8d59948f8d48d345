using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;

namespace Vimbrel.Content.Menu;

/// <summary>
/// The web pages about the game. Their addresses stand in addresses.tsv: what has none isn't there, and without any there is no such page.
/// </summary>
public static class Extras
{
    private const string Community = "MENUITEM_COMMUNITY", Privacy = "MENUITEM_PRIVACY";

    /// <summary>Adds the page's row to the first page, and answers the page if it has rows.</summary>
    public static MenuPage? Add(MenuScreen menu, MenuPage first) => Add(menu, first, ReadAddresses());

    /// <param name="addresses">By the ids of their rows' texts.</param>
    public static MenuPage? Add(MenuScreen menu, MenuPage first, IReadOnlyDictionary<string, string> addresses)
    {
        string community = AddressOf(Community), privacy = AddressOf(Privacy);
        if (community.Length + privacy.Length == 0) return null;
        var page = menu.Page("MENUITEM_EXTRAS");
        if (community.Length > 0) page.Row<URLMenuComponent>(Community).url = community;
        if (privacy.Length > 0) AddPrivacy(page, privacy);
        var row = first.Opens("MENUITEM_EXTRAS", page);
        // Phones have a shop in place of the players' page.
        if (privacy.Length == 0) row.disableForPlatforms = SettingsPages.Phones;
        return page;

        string AddressOf(string id) => addresses.GetValueOrDefault(id, "");
    }

    private static void AddPrivacy(MenuPage page, string address)
    {
        var row = page.Row<MenuComponent>(Privacy);
        var opens = row.Object.Add<PrivacyUtility>();
        (opens.button, opens.url) = (row, address);
        row.onButtonClickEvents.Add(opens, nameof(PrivacyUtility.OpenDataPrivacyUrl));
    }

    private static Dictionary<string, string> ReadAddresses()
    {
        using var stream = typeof(Extras).Assembly.GetManifestResourceStream("menu/addresses.tsv")!;
        using var reader = new StreamReader(stream);
        return reader.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries).Skip(1).Select(static line => line.Split('\t'))
            .ToDictionary(static cells => cells[0], static cells => cells[1].Trim());
    }
}
