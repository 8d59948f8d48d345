using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>Finds the colliders of all scenes by position. Disabled colliders stay in the store, but queries skip them.</summary>
internal static class ColliderStore
{
    /// <summary>
    /// Margin around each collider's box in the search tree, so that small movements of the collider don't change the tree.
    /// </summary>
    private const float Margin = 0.1f;

    /// <summary>
    /// Maximum margin between a collider and its leaf in the tree. If the collider shrinks so much that the margin becomes larger, the leaf
    /// is updated.
    /// </summary>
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

    /// <summary>
    /// Updates all colliders on an object and its children. Called when the object has gained or lost a rigid body, a character controller
    /// or a component with collision callbacks.
    /// </summary>
    public static void CompanyChanged(SceneObject above)
    {
        var components = above.ComponentList;
        for (var i = 0; i < components.Count; i++) (components[i] as Collider)?.Changed();
        foreach (var child in above.Transform.ChildList) CompanyChanged(child.Object);
    }

    public static Collider Get(int slot) => entries[slot].Collider;

    public static void NoteStale(Collider collider) => stale.Add(collider);

    /// <summary>Calls the visitor for each collider near a moving box. Colliders that have moved or changed are updated first.</summary>
    public static void Visit<T>(Vector3 from, Vector3 extents, Vector3 direction, float limit, ref T visitor)
        where T : struct, IBoxVisitor, allows ref struct
    {
        if (stale.Count > 0) TakeInChanges();
        tree.Visit(from, extents, direction, limit, ref visitor);
    }

    /// <summary>Updates the tree with all moved or changed colliders.</summary>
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
