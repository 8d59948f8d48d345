using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// A character of folded card for a scene or template: a skinned mesh, its bones, an animator, and named attachment points.
/// </summary>
public sealed class Figure(SceneObject thing, SkinnedRenderer skin, Animator animator)
{
    public SceneObject Object { get; } = thing;
    public SkinnedRenderer Skin { get; } = skin;
    public Animator Animator { get; } = animator;

    /// <summary>Returns a bone or attachment point by its name, at any depth.</summary>
    public Transform Point(string name) =>
        Find(Object.Transform, name)
            ?? throw new ArgumentException($"{Object.Name} has no bone or attachment point \"{name}\".", nameof(name));

    private static Transform? Find(Transform at, string name)
    {
        if (at.Name == name) return at;
        for (var i = 0; i < at.ChildCount; i++)
            if (Find(at.GetChild(i), name) is { } found) return found;
        return null;
    }
}
