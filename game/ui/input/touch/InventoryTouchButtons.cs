using Engine;

/// <summary>What the bag's buttons on the touch screen do.</summary>
public sealed class InventoryTouchButtons : Component
{
    private static PlayerInventory? Bag => PlayerManager.PlayerManagerAndPlayerExists ? PlayerManager.Inventory : null;

    public void ScrollLeft() => Bag?.ScrollInventory(PlayerInventory.ScrollDirection.Left);
    public void ScrollRight() => Bag?.ScrollInventory(PlayerInventory.ScrollDirection.Right);
    public void UseItem() => Bag?.UseInventoryItem();
}
