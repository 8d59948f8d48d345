using System;
using Engine;

/// <summary>A list of colliders, for lists of such lists.</summary>
[Serializable]
public sealed class ColliderArray
{
    public Collider[] colliders = [];

    public static implicit operator Collider[](ColliderArray array) => array.colliders;
}
