using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>A machine that accepts an item from the inventory and shows it.</summary>
public sealed class Socket(SceneObject thing, ItemActivator items) : Machine(thing)
{
    public Signal Filled => new(items.insertTriggers);
    public Signal Emptied => new(items.retrieveTriggers);
}
