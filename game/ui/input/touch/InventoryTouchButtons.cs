using Engine;

/// <summary>The functions of the inventory buttons on the touch screen.</summary>
public sealed class InventoryTouchButtons : Component
{
    private static PlayerInventory? Bag => PlayerManager.PlayerManagerAndPlayerExists ? PlayerManager.Inventory : null;

    public void ScrollLeft() => Bag?.ScrollInventory(PlayerInventory.ScrollDirection.Left);
    public void ScrollRight() => Bag?.ScrollInventory(PlayerInventory.ScrollDirection.Right);
    public void UseItem() => Bag?.UseInventoryItem();
}
