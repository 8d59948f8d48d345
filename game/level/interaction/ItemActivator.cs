using System;
using System.Collections.Generic;
using System.Linq;
using QuenbyCore.Identifiable;

/// <summary>A group of items, and the signals sent when one of them is inserted or removed.</summary>
[Serializable]
public sealed class ItemActivator
{
    /// <summary>Whether the hero keeps the item that he gives. Only for item receivers, not for sockets.</summary>
    public bool playerKeepsItem;

    public ItemCollection items = new();
    public BehaviourTriggerCollection insertTriggers = new("On Insert Item");

    public bool canRecoverItem;

    public BehaviourTriggerCollection retrieveTriggers = new("On Remove Item");

    [NonSerialized] public bool containsItem;

    public IEnumerable<IActivationNode> Receivers => insertTriggers.Receivers.Concat(retrieveTriggers.Receivers);

    public bool Contains(InventoryItemType item) => items.Contains(item);

    public void Invoke(ErrorLessStateBehaviour sender, bool containsItem, float delay)
    {
        insertTriggers.Invoke(sender, containsItem, delay);
        retrieveTriggers.Invoke(sender, !containsItem, delay);
        this.containsItem = containsItem;
    }

    public void Propagate(ErrorLessStateBehaviour sender)
    {
        insertTriggers.Propagate(sender, containsItem, 0f);
        retrieveTriggers.Propagate(sender, !containsItem, 0f);
    }
}
