using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Takes one of its things out of the bag and shows it.</summary>
public sealed class Socket(SceneObject thing, ItemActivator items) : Machine(thing)
{
    public Signal Filled => new(items.insertTriggers);
    public Signal Emptied => new(items.retrieveTriggers);
}
