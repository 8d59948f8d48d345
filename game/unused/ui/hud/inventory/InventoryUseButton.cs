using Engine;

/// <summary>Uses the selected item when the button is tapped.</summary>
public sealed class InventoryUseButton : Component
{
    public void UseItem()
    {
        if (PlayerManager.PlayerManagerAndPlayerExists) PlayerManager.Inventory?.UseInventoryItem();
    }
}
