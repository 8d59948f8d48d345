using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>The place among other objects: parent, children, and ways from one to another.</summary>
public partial class Transform
{
    private readonly List<Transform> children = [];

    public Transform? Parent { get; private set; }

    /// <summary>The children in order. Do not change the hierarchy while walking this list; walk by index then.</summary>
    public IReadOnlyList<Transform> Children => children;

    /// <summary>The same list for the engine's own loops, which then allocate nothing.</summary>
    internal List<Transform> ChildList => children;

    public int ChildCount => children.Count;
    public Transform GetChild(int index) => children[index];

    public Transform Root
    {
        get
        {
            var at = this;
            while (at.Parent is { } above) at = above;
            return at;
        }
    }

    /// <summary>Puts the object under another, or at the scene's root, as the last child; in the same place in the
    /// world or with the same local values.</summary>
    public void SetParent(Transform? parent, bool keepWorldPlacement = true)
    {
        if (ReferenceEquals(parent, Parent)) return;
        if (parent is not null && parent.IsDescendantOf(this))
        {
            EngineLog.Error($"{Name} cannot be put under {parent.Name}, which lies below it.", this);
            return;
        }

        // Asked first: a parent that has gone throws here, before anything has changed.
        if (parent is { Object.IsTemplate: true } && !Object.IsTemplate)
        {
            EngineLog.Error($"{Name} lives in a scene and cannot be put under the template {parent.Name}. Copy the template first.", this);
            return;
        }

        Vector3 position = Position, scale = WorldScale;
        var rotation = Rotation;
        var oldParent = Parent;
        if (oldParent is null) Object.Scene?.RemoveRoot(Object);
        else oldParent.children.Remove(this);
        Parent = parent;
        if (parent is null) Object.Scene?.AddRoot(Object);
        else parent.children.Add(this);
        OnParentAssigned();
        // Rectangles remember their canvas, also those below a plain object.
        if (this is not RectTransform && (IsInRectangle(oldParent) || IsInRectangle(parent))) Canvases.HierarchyChanged();

        if (keepWorldPlacement) StayAt(position, rotation, scale);

        if (Drawn is not null) Drawn.Step = DrawnPlacement.None;
        MarkMoved();
        // A marked object that leaves a marked parent would otherwise miss its end.
        if (IsDestroyed && oldParent is { IsDestroyed: true }) Destruction.MarkDetached(Object);
        // What sleeps needs its flags before it wakes in the parent's scene.
        if (!Object.IsAwake) Activation.HierarchyChanged(Object);
        if (parent is not null) Scenes.MoveInto(Object, parent.Object.Scene);
        Activation.HierarchyChanged(Object);
        if (oldParent.Exists()) Activation.ChildrenChanged(oldParent);
        if (parent.Exists()) Activation.ChildrenChanged(parent);
        Activation.ParentChanged(this);
    }

    public int SiblingIndex
    {
        get => Parent is null ? Object.Scene?.IndexOfRoot(Object) ?? 0 : Parent.children.IndexOf(this);
        set
        {
            if (Parent is null)
            {
                Object.Scene?.MoveRoot(Object, value);
                return;
            }

            Parent.children.Remove(this);
            Parent.children.Insert(Math.Clamp(value, 0, Parent.children.Count), this);
            Activation.ChildrenChanged(Parent);
        }
    }

    /// <summary>True for the object itself and everything below it.</summary>
    public bool IsDescendantOf(Transform ancestor)
    {
        for (var at = this; at is not null; at = at.Parent)
            if (ReferenceEquals(at, ancestor)) return true;
        return false;
    }

    private static bool IsInRectangle(Transform? at)
    {
        while (at is not null and not RectTransform) at = at.Parent;
        return at is not null;
    }

    /// <summary>A descendant by its path, such as "Model/Windmill/Wings".</summary>
    public Transform? Find(string path)
    {
        var at = this;
        foreach (var range in path.AsSpan().Split('/'))
        {
            var name = path.AsSpan(range);
            Transform? next = null;
            foreach (var child in at.children)
            {
                if (child.IsDestroyed || !name.SequenceEqual(child.Name)) continue;
                next = child;
                break;
            }

            if (next is null) return null;
            at = next;
        }

        return at;
    }
}
