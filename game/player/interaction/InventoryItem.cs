using Engine;

/// <summary>The name and image of an item in the inventory. Belongs on the item's template.</summary>
public sealed class InventoryItem : Component
{
    public InventoryItemType itemType;
    public Localization LOCALIZATION_inventoryName;

    /// <summary>The text ID of the item's name, in an older format.</summary>
    public LocalizationID inventoryName;

    public Sprite? sprite;
}
