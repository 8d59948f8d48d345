/*
 * Builds one static table from the inventory bundles and answers template lookups from it. Until
 * InitializeAssets has created the table, GetInventoryItemTemplate returns null. Keys are
 * upper-case object names compared ordinally, so the names built by GetItemName and
 * GetItemWithWorldSuffix must match them exactly.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using System.Threading.Tasks;
using Engine;

/// <summary>Finds items' templates by name: "ITEM_NUT", or "ITEM_NUT_THEHOLLOW" for the variant of one world.</summary>
public sealed partial class InventoryManager
{
    private const string ITEM_NAME_FORMAT = "ITEM_{0}";

    private static Dictionary<string, InventoryItem>? inventoryItemTemplates;

    /// <summary>Loads the templates of all items, once before the first scene opens.</summary>
    [InitializeAssets]
    public static async ValueTask InitializeAssets()
    {
        if (inventoryItemTemplates is not null) return;
        var manager = await ManagerManager.CreateManager<InventoryManager>("", instantiate: false);
        inventoryItemTemplates = new Dictionary<string, InventoryItem>(StringComparer.Ordinal);
        // Without a manager, the table stays empty. If two templates have the same upper-case
        // name, the later one replaces the earlier.
        foreach (var bundle in manager?.inventoryTemplatesBundle ?? [])
            foreach (var template in await bundle.LoadAllAssets<SceneObject>())
                if (template.Exists() && template.Get<InventoryItem>() is { } item)
                    inventoryItemTemplates[template.Name.ToUpperInvariant()] = item;
    }

    /// <summary>
    /// Negative types share one name: -1 gives "ITEM_CHEAT".
    /// </summary>
    public static string GetItemName(InventoryItemType item) =>
        string.Format(CultureInfo.InvariantCulture, ITEM_NAME_FORMAT, item < 0 ? InventoryItemType.CHEAT : item);

    public static string GetItemWithWorldSuffix(InventoryItemType item) =>
        $"{GetItemName(item)}_{SceneManager.World.ToString().ToUpperInvariant()}";

    public InventoryItem? GetInventoryItemTemplate(InventoryItemType item)
    {
        if (inventoryItemTemplates is null) return null;
        // The current world's variant takes precedence; the plain name is tried only if there is
        // none.
        if (!inventoryItemTemplates.TryGetValue(GetItemWithWorldSuffix(item), out var template))
            inventoryItemTemplates.TryGetValue(GetItemName(item), out template);
        return template.OrNull();
    }
}
