/// <summary>Queries over all activators of an item holder. Null entries are ignored.</summary>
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

    /// <summary>Returns false if at least one activator takes the item away from the hero.</summary>
    public static bool PlayerKeepsItem(this ItemActivator?[] activators, InventoryItemType item)
    {
        foreach (var activator in activators)
            if (activator is { playerKeepsItem: false } && activator.Contains(item)) return false;
        return true;
    }
}
