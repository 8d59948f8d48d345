using System;

namespace Engine;

/// <summary>A contact, as reported to one of the two colliders. The instance is reused after the callback.</summary>
public sealed class Collision
{
    /// <summary>The other collider.</summary>
    public Collider Collider { get; internal set; } = null!;

    public SceneObject Object => Collider.Object;

    /// <summary>The other collider's rigid body.</summary>
    public RigidBody? Body => Collider.Body;

    /// <summary>The contact points, one to four. Empty when the contact has ended.</summary>
    public ContactPoint[] Contacts { get; internal set; } = Array.Empty<ContactPoint>();
}
