using System;
using System.Collections.Generic;
using System.Linq;
using QuenbyCore.Identifiable;

/// <summary>What happens when one of these items goes in, and when it comes out.</summary>
[Serializable]
public sealed class ItemActivator
{
    /// <summary>He gives it and has it still. Only for receivers.</summary>
    public bool playerKeepsItem;

    public ItemCollection items = new();
    public BehaviourTriggerCollection insertTriggers = new("On Insert Item");

    /// <summary>He may take it back.</summary>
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
