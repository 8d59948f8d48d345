using System;
using Engine;

/// <summary>A list of colliders that can be an element of another list.</summary>
[Serializable]
public sealed class ColliderArray
{
    public Collider[] colliders = [];

    public static implicit operator Collider[](ColliderArray array) => array.colliders;
}
