using Engine;

/// <summary>The wheel of items as the player sees it.</summary>
public sealed class InventoryUI : Component
{
    public bool IsAnimatingInventory => false;
}
