/*
 * Stores and counts the subscribers of a 2D trigger event, while no method here invokes the action
 * that holds them.
 */
using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Never raised: the world has depth.</summary>
public sealed class TriggerEnter2DForwarder : EventForwarderBase
{
    private readonly SafeAction<SceneObject, Collider2D> action = new();

    public event Action<SceneObject, Collider2D> TriggerEnter2D
    {
        add => action.Subscribe(value);
        remove => action.Unsubscribe(value);
    }

    public override int SubscriberCount => action.Count;
}
