/*
 * Uses the inventory's item on a click, if a player exists.
 */
using Engine;

public sealed class InventoryUseButton : Component
{
    public void UseItem()
    {
        if (PlayerManager.PlayerManagerAndPlayerExists) PlayerManager.Inventory?.UseInventoryItem();
    }
}
