using Engine;

/// <summary>Uses the selected thing by a tap.</summary>
public sealed class InventoryUseButton : Component
{
    public void UseItem()
    {
        if (PlayerManager.PlayerManagerAndPlayerExists) PlayerManager.Inventory?.UseInventoryItem();
    }
}
