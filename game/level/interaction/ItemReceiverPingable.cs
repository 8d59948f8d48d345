/*
 * Keeps at most one item given by the hero and signals its arrival and removal through triggers.
 * OnStart registers CanUseItem and UseItem with the ItemReceiver on the same object and TakeBack
 * with its UseableObject, so the hero's actions arrive through these callbacks. In play, the
 * content changes through the ContainedItem setter, which sends the triggers; SetState writes the
 * fields directly and sends none. RefreshUse must follow a change made in play, because the setter
 * doesn't update whether the object can be used.
 */
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>
/// Accepts items without showing them, like a lock or a mouth. The level can switch it on and off, and can let the hero keep the item.
/// </summary>
public sealed class ItemReceiverPingable : PingableStateBehaviour
{
    public ItemActivator[] itemActivations = [];
    public BehaviourTriggerCollection itemInsertions = new("On Insert Item");
    public BehaviourTriggerCollection itemRemovals = new("On Remove Item");

    /// <summary>Whether there is an item inside at the start.</summary>
    public bool containsItem;
    /// <summary>
    /// Only meaningful while containsItem is true; it keeps the last type after the item is gone.
    /// </summary>
    public InventoryItemType containedItem;

    private ItemReceiver? cachedItemReceiver;
    private UseableObject? interactableObject;

    public InventoryItemType? ContainedItem
    {
        get => containsItem ? containedItem : null;
        private set
        {
            // Setting the same content again sends nothing, so resetting an empty holder stays
            // silent.
            if (value == ContainedItem) return;
            var before = ContainedItem;
            containsItem = value is not null;
            containedItem = value ?? containedItem;
            // The fields are already updated here, so a receiver that reads HasItem sees the new
            // state. Removal is signalled before insertion: an activation that lists both the old
            // and the new item gets false, then true, and ends with containsItem true.
            foreach (var activation in itemActivations)
            {
                if (before is { } gone && activation.Contains(gone)) activation.Invoke(this, false, 0f);
                if (value is { } come && activation.Contains(come)) activation.Invoke(this, true, 0f);
            }

            itemInsertions.Invoke(this, HasItem, 0f);
            itemRemovals.Invoke(this, !HasItem, 0f);
        }
    }

    public bool HasItem => containsItem;

    public override IEnumerable<IActivationNode> Receivers =>
        itemActivations.SelectMany(static activation => activation.Receivers).Concat(itemInsertions.Receivers)
            .Concat(itemRemovals.Receivers);

    /// <summary>
    /// Without an ItemReceiver this compares null with false, which counts as able to receive.
    /// </summary>
    private bool CanReceiveItem => cachedItemReceiver.OrNull()?.canReceiveItem != false;

    public bool Fits(InventoryItemType item) => itemActivations.Fits(item);
    public bool CanRecoverItem(InventoryItemType item) => itemActivations.CanRecoverItem(item);
    public bool PlayerKeepsItem(InventoryItemType item) => itemActivations.PlayerKeepsItem(item);

    protected override void OnCreated()
    {
        base.OnCreated();
        cachedItemReceiver = Get<ItemReceiver>();
        interactableObject = Get<UseableObject>();
        // Sets the activations' flags for the starting item without sending their triggers.
        NoteContent();
    }

    protected override void OnStart()
    {
        base.OnStart();
        ItemReceiver.SubScribe(Transform, CanUseItem, UseItem, this);
        UseableObject.Subscribe(Transform, TakeBack, this);
        ActivatableManager.RegisterSender(this);
    }

    public bool CanUseItem(InventoryItemType item) => !HasItem && CanReceiveItem && Fits(item);

    /// <summary>Takes an item, or only reacts to it if the hero keeps it. Returns false if it isn't accepted.</summary>
    public bool UseItem(InventoryItemType item)
    {
        if (!CanUseItem(item)) return false;
        if (PlayerKeepsItem(item))
        {
            // The item stays in the inventory and HasItem stays false, so the hero can give it
            // again.
            foreach (var activation in itemActivations)
                if (activation.playerKeepsItem && activation.Contains(item)) activation.Invoke(this, true, 0f);
        }
        else
        {
            // A missing inventory gives null, which also ends here, before anything has changed.
            if (InventoryManager.Instance?.RemoveInventoryItem(item) != true) return false;
            ContainedItem = item;
        }

        RefreshUse();
        return true;
    }

    private void TakeBack(bool beingUsed)
    {
        // The inventory must exist before the item is cleared, otherwise the item would be lost.
        if (!beingUsed || ContainedItem is not { } item || !CanRecoverItem(item) || InventoryManager.Instance is not { } inventory) return;
        inventory.AddInventoryItem(item, silent: false);
        ContainedItem = null;
        RefreshUse();
    }

    private void RefreshUse()
    {
        if (interactableObject.Exists()) interactableObject.CanBeUsed = ContainedItem is { } item && CanRecoverItem(item);
    }

    private void NoteContent()
    {
        foreach (var activation in itemActivations) activation.containsItem = ContainedItem is { } item && activation.Contains(item);
    }

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.Bool or PingParameterType.Reset;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        // Bool switches receiving on or off and leaves the content alone; anything else empties
        // the holder.
        if (parameter.parameterType == PingParameterType.Bool)
        {
            if (cachedItemReceiver.Exists()) cachedItemReceiver.canReceiveItem = parameter.boolParameter;
            return;
        }

        // The item is deleted, not returned to the hero.
        ContainedItem = null;
        RefreshUse();
    }

    public override void Propagate()
    {
        foreach (var activation in itemActivations) activation.Propagate(this);
        itemInsertions.Propagate(this, HasItem, 0f);
        itemRemovals.Propagate(this, !HasItem, 0f);
    }

    /// <summary>
    /// Reads in the order in which GetState writes: two flags, then the item's byte only if the
    /// first flag is set.
    /// </summary>
    public override void SetState(IReader reader)
    {
        (containsItem, var canReceiveItem) = reader.ReadFlags();
        if (cachedItemReceiver.Exists()) cachedItemReceiver.canReceiveItem = canReceiveItem;
        if (containsItem) containedItem = (InventoryItemType)reader.ReadByte();
        NoteContent();
    }

    public override void GetState(IWriter writer)
    {
        writer.WriteFlags(containsItem, CanReceiveItem);
        if (containsItem) writer.WriteByte((int)containedItem);
    }
}
