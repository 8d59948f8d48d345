using System;

namespace Engine;

/// <summary>A contact as one side sees it; reused after the callback.</summary>
public sealed class Collision
{
    /// <summary>The collider that was touched.</summary>
    public Collider Collider { get; internal set; } = null!;

    public SceneObject Object => Collider.Object;

    /// <summary>The rigid body to which the touched collider belongs.</summary>
    public RigidBody? Body => Collider.Body;

    /// <summary>Exactly as many points as there are, one to four; none when the contact has ended.</summary>
    public ContactPoint[] Contacts { get; internal set; } = Array.Empty<ContactPoint>();
}
