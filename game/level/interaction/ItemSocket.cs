/*
 * Holds at most one item, shows its model and sends the triggers of the activators that list it.
 * OnStart registers CanUseItem, UseItem and TakeBack as callbacks, through which the hero's giving
 * and taking arrive. UseItem and TakeBack change the content through SetItem, which updates the
 * fields, the model, the lamp and the two neighbouring components, and then call Tell for the
 * triggers. OnStart and SetState call only SetItem, so showing a starting or loaded item sends no
 * triggers.
 */
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Holds and shows an item, for example a battery. The level can allow the hero to take it back.</summary>
public sealed class ItemSocket : ErrorLessStateBehaviour, IActivationNode
{
    private const string ContainerName = "Item";
    /// <summary>
    /// Saved in place of an item. SetState takes any negative number as empty, so item values must
    /// lie in the 0 to 127 of a signed byte.
    /// </summary>
    private const int NoItem = -1;

    public ItemActivator?[] activators = [];

    /// <summary>Whether there is an item in the socket at the start.</summary>
    public bool containsItem;
    public InventoryItemType containedItem;

    /// <summary>Parent of the item's model. Defaults to the child named "Item".</summary>
    public Transform? itemContainer;

    /// <summary>A flickering lamp. The material of the item in the socket glows and flickers with it.</summary>
    public LightFlickerPingable? lightFlicker;

    private UseableObject? useableObject;
    private ItemReceiver? itemReceiver;

    public InventoryItemType? ContainedItem => containsItem ? containedItem : null;
    public bool HasItem => containsItem;
    public Vector3 Position => Transform.Position;
    public IEnumerable<IActivationNode> Receivers => activators.SelectMany(static activator => activator?.Receivers ?? []);

    public bool Fits(InventoryItemType item) => activators.Fits(item);
    public bool CanRecoverItem(InventoryItemType item) => activators.CanRecoverItem(item);

    protected override void OnCreated()
    {
        base.OnCreated();
        if (!itemContainer.Exists()) itemContainer = this.FindChildWithName(ContainerName);
        if (!lightFlicker.Exists()) lightFlicker = Get<LightFlickerPingable>();
        useableObject = Get<UseableObject>();
        itemReceiver = Get<ItemReceiver>();
    }

    protected override void OnStart()
    {
        base.OnStart();
        ItemReceiver.SubScribe(Transform, CanUseItem, UseItem, this);
        UseableObject.Subscribe(Transform, TakeBack, this);
        // Needs the components found in OnCreated, and overwrites canReceiveItem: an empty socket
        // starts able to receive, a full one doesn't.
        SetItem(ContainedItem);
        ActivatableManager.RegisterSender(this);
    }

    public bool CanUseItem(InventoryItemType item) => !HasItem && Fits(item);

    /// <summary>Moves an item from the inventory into the socket. Returns false if that isn't possible.</summary>
    public bool UseItem(InventoryItemType item)
    {
        // The inventory is only touched once the socket is known to be empty and the item to fit,
        // so a refused item stays with the hero.
        if (!CanUseItem(item) || InventoryManager.Instance?.RemoveInventoryItem(item) != true) return false;
        SetItem(item);
        Tell(item, isInside: true);
        return true;
    }

    private void TakeBack(bool beingUsed)
    {
        if (!beingUsed || ContainedItem is not { } item || !CanRecoverItem(item) || InventoryManager.Instance is not { } inventory) return;
        inventory.AddInventoryItem(item, silent: false);
        SetItem(null);
        // SetItem has cleared ContainedItem by now, so the removed item is passed from the local
        // variable.
        Tell(item, isInside: false);
    }

    private void Tell(InventoryItemType item, bool isInside)
    {
        foreach (var activator in activators)
            if (activator?.Contains(item) == true) activator.Invoke(this, isInside, 0f);
    }

    private void SetItem(InventoryItemType? item)
    {
        containsItem = item is not null;
        containedItem = item ?? containedItem;
        // The old model goes first, because RemoveModel destroys every child of the container and
        // would take the new one with it.
        RemoveModel();
        if (item is { } shown) ShowModel(shown);
        if (useableObject.Exists()) useableObject.CanBeUsed = item is { } held && CanRecoverItem(held);
        if (itemReceiver.Exists()) itemReceiver.canReceiveItem = !containsItem;
    }

    private void ShowModel(InventoryItemType item)
    {
        // Without a template only the model is missing: containsItem is already set, so the socket
        // still counts as full.
        if (InventoryManager.Instance?.GetInventoryItemTemplate(item) is not { } template)
        {
            this.Error("The item {0} can't be shown, because the template ITEM_{0} is missing.", item);
            return;
        }

        var model = template.Object.Copy(itemContainer.OrNull() ?? Transform);
        if (lightFlicker.Exists() && model.GetInChildren<Renderer>()?.Material is { } material) lightFlicker.Materials.Add(material);
    }

    private void RemoveModel()
    {
        if (itemContainer.Exists())
            foreach (var child in itemContainer.Children) child.Object.Destroy();
        if (lightFlicker.Exists()) lightFlicker.Materials.Clear();
    }

    public void Propagate()
    {
        foreach (var activator in activators)
        {
            if (activator is null) continue;
            // SetItem doesn't touch the activators' flags, so for a starting or loaded item they
            // are derived here before being passed on.
            if (ContainedItem is not { } item) activator.containsItem = false;
            else if (activator.Contains(item)) activator.containsItem = true;
            activator.Propagate(this);
        }
    }

    public override void SetState(IReader reader)
    {
        var item = reader.ReadSByte();
        SetItem(item < 0 ? null : (InventoryItemType)item);
    }

    public override void GetState(IWriter writer) => writer.WriteSByte(containsItem ? (int)containedItem : NoItem);
}
