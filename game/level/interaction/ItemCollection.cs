using System;

/// <summary>Kinds of items that count alike.</summary>
[Serializable]
public sealed class ItemCollection
{
    public InventoryItemType[] collection = [];

    public bool Contains(InventoryItemType item) => Array.IndexOf(collection, item) >= 0;
}
