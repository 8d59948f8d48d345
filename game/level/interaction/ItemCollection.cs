using System;

/// <summary>Types of items that are treated alike.</summary>
[Serializable]
public sealed class ItemCollection
{
    public InventoryItemType[] collection = [];

    public bool Contains(InventoryItemType item) => Array.IndexOf(collection, item) >= 0;
}
