public sealed partial class InventoryManager
{
    /// <summary>An item in the bag, and the world in which it was found: in others it is of no use, unless that is none.</summary>
    public readonly record struct InventoryItemWrapper(InventoryItemType type, World originWorld);
}
