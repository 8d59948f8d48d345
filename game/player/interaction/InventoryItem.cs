using Engine;

/// <summary>Lies on an item's template and says how the player sees the item.</summary>
public sealed class InventoryItem : Component
{
    public InventoryItemType itemType;
    public Localization LOCALIZATION_inventoryName;

    /// <summary>The older form of the name.</summary>
    public LocalizationID inventoryName;

    public Sprite? sprite;
}
