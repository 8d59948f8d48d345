using System;
using System.Collections.Generic;

namespace Engine;

public partial class Transform
{
    private readonly List<Transform> children = [];

    public Transform? Parent { get; private set; }

    /// <summary>The children in order. To change the hierarchy in a loop, iterate by index.</summary>
    public IReadOnlyList<Transform> Children => children;

    /// <summary>The same children as a list, for loops without allocations.</summary>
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

    /// <summary>
    /// Moves the object to another parent, as the last child, or to the root of the scene for null. Keeps either its position in the world
    /// or its local values.
    /// </summary>
    public void SetParent(Transform? parent, bool keepWorldPlacement = true)
    {
        if (ReferenceEquals(parent, Parent)) return;
        if (parent is not null && parent.IsDescendantOf(this))
        {
            EngineLog.Error($"{Name} can't become a child of {parent.Name}, which is one of its descendants.", this);
            return;
        }

        // Throws if the parent is destroyed, before anything is changed.
        if (parent is { Object.IsTemplate: true } && !Object.IsTemplate)
        {
            EngineLog.Error(
                $"{Name} is in a scene and can't become a child of the template {parent.Name}. Use a copy of the template.", this);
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
        // Rectangles among the object's descendants store a reference to their canvas. This reference must be updated even if the object
        // itself has no rectangle.
        if (this is not RectTransform && (IsInRectangle(oldParent) || IsInRectangle(parent))) Canvases.HierarchyChanged();

        if (keepWorldPlacement) StayAt(position, rotation, scale);

        if (Drawn is not null) Drawn.Step = DrawnPlacement.None;
        MarkMoved();
        // The object was marked as destroyed together with its old parent. It is no longer a child of this parent, so it must be removed
        // separately.
        if (IsDestroyed && oldParent is { IsDestroyed: true }) Destruction.MarkDetached(Object);
        // Updates whether the object is active under its new parent. This must happen before the object moves into the parent's scene,
        // because its callbacks can be called there.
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

    /// <summary>Returns whether <paramref name="ancestor"/> is the object itself or any of its parents.</summary>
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

    /// <summary>Returns a descendant by its path, such as "Model/Windmill/Wings", or null.</summary>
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
