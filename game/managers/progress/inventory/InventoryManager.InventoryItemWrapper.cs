public sealed partial class InventoryManager
{
    /// <summary>
    /// An item in the inventory and the world in which it was found. It can be used only there, or everywhere if the world is None.
    /// </summary>
    public readonly record struct InventoryItemWrapper(InventoryItemType type, World originWorld);
}
