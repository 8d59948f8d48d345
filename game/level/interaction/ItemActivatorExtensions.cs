/// <summary>What holders of items ask all their activators. Missing ones are passed over.</summary>
public static class ItemActivatorExtensions
{
    public static bool Fits(this ItemActivator?[] activators, InventoryItemType item)
    {
        foreach (var activator in activators)
            if (activator?.Contains(item) == true) return true;
        return false;
    }

    public static bool CanRecoverItem(this ItemActivator?[] activators, InventoryItemType item)
    {
        foreach (var activator in activators)
            if (activator is { canRecoverItem: true } && activator.Contains(item)) return true;
        return false;
    }

    /// <summary>One activator that takes the item away is enough.</summary>
    public static bool PlayerKeepsItem(this ItemActivator?[] activators, InventoryItemType item)
    {
        foreach (var activator in activators)
            if (activator is { playerKeepsItem: false } && activator.Contains(item)) return false;
        return true;
    }
}
