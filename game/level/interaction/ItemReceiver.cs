using System;
using Engine;

/// <summary>
/// Receives the hero's items and passes them to the component that has registered its callbacks here: a socket or an
/// <see cref="ItemReceiverPingable"/>.
/// </summary>
public sealed class ItemReceiver : Component, IEnableable
{
    public bool canReceiveItem = true;

    private Func<InventoryItemType, bool>? useItem;
    private Func<InventoryItemType, bool>? canUseItem;

    public bool IsActive
    {
        get => canReceiveItem;
        set => canReceiveItem = value;
    }

    /// <summary>Takes an item. Returns whether it was taken.</summary>
    public Func<InventoryItemType, bool>? UseItem
    {
        get => useItem;
        set
        {
            if (useItem is not null) this.Error("ItemUsed callback was already assigned.");
            useItem = value;
        }
    }

    /// <summary>Returns whether an item would be taken.</summary>
    public Func<InventoryItemType, bool>? CanUseItem
    {
        get => canUseItem;
        set
        {
            if (canUseItem is not null) this.Error("CanUseItem callback was already assigned.");
            canUseItem = value;
        }
    }

    public static void SubScribe(Transform transform, Func<InventoryItemType, bool> canUseItem, Func<InventoryItemType, bool> useItem,
        Component sender)
    {
        if (transform.Get<ItemReceiver>() is not { } receiver)
        {
            sender.Warning("ItemReceiver not found on {0}", transform.Name);
            return;
        }

        receiver.CanUseItem = canUseItem;
        receiver.UseItem = useItem;
    }

    public bool CanUse(InventoryItemType item) => canUseItem?.Invoke(item) == true;
    public bool Use(InventoryItemType item) => useItem?.Invoke(item) == true;
}
