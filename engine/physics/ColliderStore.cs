using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>All colliders of all scenes, found by place. Switching one off leaves it here; queries skip it.</summary>
internal static class ColliderStore
{
    /// <summary>Leaves are this much larger than their colliders, so that small moves leave the tree alone.</summary>
    private const float Margin = 0.1f;

    /// <summary>When a collider has shrunk by more than this, its leaf shrinks, too.</summary>
    private const float MostMargin = 0.5f;

    private static readonly BoxTree tree = new();
    private static readonly List<int> freeSlots = [];
    private static readonly List<Collider> stale = [];
    private static Entry[] entries = new Entry[64];
    private static int used;

    static ColliderStore() => CleanStart.Register(Reset);

    public static void Add(Collider collider)
    {
        if (freeSlots.Count > 0)
        {
            collider.slot = freeSlots[^1];
            freeSlots.RemoveAt(freeSlots.Count - 1);
        }
        else
        {
            if (used == entries.Length) Array.Resize(ref entries, used * 2);
            collider.slot = used++;
        }

        entries[collider.slot] = new Entry { Collider = collider, Leaf = -1 };
        collider.stale = true;
        stale.Add(collider);
    }

    public static void Remove(Collider collider)
    {
        if (collider.slot < 0) return;
        ref var entry = ref entries[collider.slot];
        if (entry.Leaf >= 0) tree.Remove(entry.Leaf);
        entry = default;
        freeSlots.Add(collider.slot);
        collider.slot = -1;
        IgnoredPairs.Forget(collider);
    }

    /// <summary>An object has got or lost what makes one thing of the colliders below it, or what listens to them.</summary>
    public static void CompanyChanged(SceneObject above)
    {
        var components = above.ComponentList;
        for (var i = 0; i < components.Count; i++) (components[i] as Collider)?.Changed();
        foreach (var child in above.Transform.ChildList) CompanyChanged(child.Object);
    }

    public static Collider Get(int slot) => entries[slot].Collider;

    public static void NoteStale(Collider collider) => stale.Add(collider);

    /// <summary>Shows the visitor the colliders near the way of a box; what was changed before this call counts.</summary>
    public static void Visit<T>(Vector3 from, Vector3 extents, Vector3 direction, float limit, ref T visitor)
        where T : struct, IBoxVisitor, allows ref struct
    {
        if (stale.Count > 0) TakeInChanges();
        tree.Visit(from, extents, direction, limit, ref visitor);
    }

    /// <summary>Brings the tree up to date with all colliders that moved or changed.</summary>
    public static void TakeInChanges()
    {
        for (var i = 0; i < stale.Count; i++)
        {
            var collider = stale[i];
            if (collider.slot < 0) continue;
            collider.Refresh();
            Fit(ref entries[collider.slot], collider);
            Encounters.Note(collider);
        }

        stale.Clear();
    }

    private static void Fit(ref Entry entry, Collider collider)
    {
        var bounds = collider.Bounds;
        Vector3 min = bounds.Min, max = bounds.Max;
        if (entry.Leaf >= 0 && tree.Serves(entry.Leaf, min, max, MostMargin)) return;
        var margin = new Vector3(Margin, Margin, Margin);
        if (entry.Leaf >= 0) tree.Move(entry.Leaf, min - margin, max + margin);
        else entry.Leaf = tree.Add(min - margin, max + margin, collider.slot);
    }

    private static void Reset()
    {
        tree.Clear();
        freeSlots.Clear();
        stale.Clear();
        Array.Clear(entries);
        used = 0;
    }

    private struct Entry
    {
        public Collider Collider;
        public int Leaf;
    }
}
