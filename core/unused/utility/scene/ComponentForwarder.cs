/*
 * Lets one component answer lookups on behalf of other objects, querying them afresh on each call
 * so that changes to the list take effect at once.
 */
using System;
using System.Collections.Generic;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Finds components on the objects of a list, in the order of the list.</summary>
public sealed class ComponentForwarder : Component
{
    /// <summary>
    /// Entries may be null; the lookups skip them through OrNull.
    /// </summary>
    public List<SceneObject?> ForwardingTargets = [];

    public Component? ForwardComponent(Type type)
    {
        foreach (var target in ForwardingTargets)
            if (target.OrNull()?.Get(type) is { } found) return found;
        return null;
    }

    public T? ForwardComponent<T>() where T : class
    {
        foreach (var target in ForwardingTargets)
            if (target.OrNull()?.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>
    /// Each call creates a new list, which the caller may change freely, and passes it to each
    /// target in turn.
    /// </summary>
    public List<T> ForwardComponents<T>() where T : class
    {
        var found = new List<T>();
        foreach (var target in ForwardingTargets) target.OrNull()?.GetAll(found);
        return found;
    }
}
