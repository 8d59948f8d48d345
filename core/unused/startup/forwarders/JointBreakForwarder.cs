using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Never notifies its subscribers, because the engine has no joints.</summary>
public sealed class JointBreakForwarder : EventForwarderBase
{
    private readonly SafeAction<SceneObject, float> action = new();

    public event Action<SceneObject, float> JointBreak
    {
        add => action.Subscribe(value);
        remove => action.Unsubscribe(value);
    }

    public override int SubscriberCount => action.Count;
}
