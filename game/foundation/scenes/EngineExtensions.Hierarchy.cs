using System;
using System.Collections;
using System.Collections.Generic;
using Engine;

/// <summary>Finds children, descendants by name, and components of parent objects.</summary>
public static partial class EngineExtensions
{
    private static readonly Queue<Transform> Ahead = [];

    public static IEnumerable<Transform> GetChildren(this Component component)
    {
        var transform = component.Transform;
        var count = transform.ChildCount;
        // The caller may add or remove children during the enumeration, so the number of children is checked each time.
        for (var i = 0; i < count && i < transform.ChildCount; i++)
            if (transform.GetChild(i) is { IsDestroyed: false } child) yield return child;
    }

    public static Transform[] GetChildrenArray(this Component component) => [.. component.Transform.Children];

    public static Transform? FindChildWithName(this Component component, string name) =>
        component.FindChildWithName(name, StringComparison.InvariantCultureIgnoreCase);

    /// <summary>Returns the nearest descendant with the given name, searching level by level.</summary>
    public static Transform? FindChildWithName(this Component component, string name, StringComparison comparison)
    {
        Transform? found = null;
        for (var at = component.Transform; at is not null && found is null; Ahead.TryDequeue(out at))
        {
            foreach (var child in at.Children)
            {
                if (string.Equals(child.Name, name, comparison))
                {
                    found = child;
                    break;
                }

                Ahead.Enqueue(child);
            }
        }

        Ahead.Clear();
        return found;
    }

    /// <summary>Returns the component on the object itself or on its nearest parent that has one.</summary>
    public static T? GetComponentInAncestor<T>(this Component component) where T : class =>
        component.GetInParents<T>(includeInactive: true);

    public static T? GetScriptComponent<T>(this Component component) where T : class => component.Get<T>();

    public static T? GetScriptComponentInAncestor<T>(this Component component) where T : class => component.GetComponentInAncestor<T>();

    /// <summary>Plays the particle system at the end of this frame, when all objects are at their final positions.</summary>
    public static void PlayNextFrame(this ParticleSystem particles, Component owner) => owner.StartRoutine(particles.PlayNextFrame());

    public static IEnumerator PlayNextFrame(this ParticleSystem particles)
    {
        yield return Wait.FrameEnd;
        if (particles.Exists()) particles.Play();
    }
}
