using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Notifies subscribers while particles of the object are inside a trigger of the particle system.</summary>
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
