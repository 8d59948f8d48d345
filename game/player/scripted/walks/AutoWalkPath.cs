/*
 * Caches the child transforms as an array and gathers them again on access when their number
 * differs or a cached node is gone or has another parent.
 */
using System;
using Engine;

/// <summary>A path for the hero's automatic walk, given by its child objects.</summary>
public sealed class AutoWalkPath : Component
{
    private Transform[] pathBuffer = [];

    public Transform[] Path
    {
        get
        {
            if (IsDirty) Gather();
            return pathBuffer;
        }
    }

    private bool IsDirty
    {
        get
        {
            if (pathBuffer.Length != Transform.ChildCount) return true;
            foreach (var node in pathBuffer)
                if (!node.Exists() || !ReferenceEquals(node.Parent, Transform)) return true;
            return false;
        }
    }

    private void Gather()
    {
        // Allocates a new array only if the length changes; otherwise the array that callers
        // already hold is overwritten.
        Array.Resize(ref pathBuffer, Transform.ChildCount);
        for (var i = 0; i < pathBuffer.Length; i++) pathBuffer[i] = Transform.GetChild(i);
    }
}
