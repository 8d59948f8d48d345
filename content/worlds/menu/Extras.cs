using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;

namespace Vimbrel.Content.Menu;

/// <summary>
/// Builds the menu page with links to web pages about the game. Links without an address in addresses.tsv are omitted, and so is the page
/// if no links remain.
/// </summary>
public static class Extras
{
    private const string Community = "MENUITEM_COMMUNITY", Privacy = "MENUITEM_PRIVACY";

    /// <summary>Adds the page, and a row on the first page that opens it. Returns null if there are no links.</summary>
    public static MenuPage? Add(MenuScreen menu, MenuPage first) => Add(menu, first, ReadAddresses());

    /// <param name="addresses">Addresses of the links, by the text id of each link's row.</param>
    public static MenuPage? Add(MenuScreen menu, MenuPage first, IReadOnlyDictionary<string, string> addresses)
    {
        string community = AddressOf(Community), privacy = AddressOf(Privacy);
        if (community.Length + privacy.Length == 0) return null;
        var page = menu.Page("MENUITEM_EXTRAS");
        if (community.Length > 0) page.Row<URLMenuComponent>(Community).url = community;
        if (privacy.Length > 0) AddPrivacy(page, privacy);
        var row = first.Opens("MENUITEM_EXTRAS", page);
        // On phones, the link to the community page is hidden, because the app store replaces it. Without a link to the privacy page, this
        // menu page would then be empty, so the row that opens it is hidden, too.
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
