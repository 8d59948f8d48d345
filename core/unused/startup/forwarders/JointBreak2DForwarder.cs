/*
 * Keeps the subscribers of a 2D joint event in a SafeAction and reports their number, but has no
 * engine callback that invokes them.
 */
using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Never raised: the world has depth.</summary>
public sealed class JointBreak2DForwarder : EventForwarderBase
{
    private readonly SafeAction<SceneObject, Joint2D> action = new();

    public event Action<SceneObject, Joint2D> JointBreak2D
    {
        add => action.Subscribe(value);
        remove => action.Unsubscribe(value);
    }

    public override int SubscriberCount => action.Count;
}
