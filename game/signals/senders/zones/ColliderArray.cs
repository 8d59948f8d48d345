using System;
using Engine;

/// <summary>A list of colliders. As a class of its own, it can be an element of another list.</summary>
[Serializable]
public sealed class ColliderArray
{
    public Collider[] colliders = [];

    public static implicit operator Collider[](ColliderArray array) => array.colliders;
}
