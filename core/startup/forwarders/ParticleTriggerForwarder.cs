using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Raised when the object's particles meet their trigger.</summary>
public sealed class ParticleTriggerForwarder : EventForwarderBase
{
    private readonly SafeAction<SceneObject> action = new();

    public event Action<SceneObject> ParticleTrigger
    {
        add => action.Subscribe(value);
        remove => action.Unsubscribe(value);
    }

    public override int SubscriberCount => action.Count;

    protected override void OnParticleTrigger() => action.Invoke(Object);
}
