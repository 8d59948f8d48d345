using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Notifies subscribers when particles hit the object, or when the object's own particles hit another object.</summary>
public sealed class ParticleCollisionForwarder : EventForwarderBase
{
    private readonly SafeAction<SceneObject, SceneObject> action = new();

    public event Action<SceneObject, SceneObject> ParticleCollision
    {
        add => action.Subscribe(value);
        remove => action.Unsubscribe(value);
    }

    public override int SubscriberCount => action.Count;

    protected override void OnParticleCollision(SceneObject other) => action.Invoke(Object, other);
}
