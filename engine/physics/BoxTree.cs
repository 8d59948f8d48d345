using System;
using System.Runtime.CompilerServices;
using Box = System.Numerics.Vector3;

namespace Engine;

/// <summary>
/// Finds boxes in space: a balanced binary tree whose leaves are added, moved and removed singly.
/// The same steps always build the same tree, so answers come in the same order in every run.
/// </summary>
internal sealed class BoxTree
{
    private const int None = -1;

    /// <summary>Enough for the height of a balanced tree of any size that fits into memory.</summary>
    private const int StackSize = 64;

    private Node[] nodes = new Node[16];
    private int root = None;
    private int free = None;
    private int used;

    /// <summary>Adds an item and answers its leaf.</summary>
    public int Add(Vector3 min, Vector3 max, int item)
    {
        var leaf = Take();
        ref var node = ref nodes[leaf];
        (node.Min, node.Max) = (ToBox(min), ToBox(max));
        (node.Left, node.Right, node.Height) = (None, item, 0);
        Insert(leaf);
        return leaf;
    }

    public void Remove(int leaf)
    {
        TakeOut(leaf);
        Release(leaf);
    }

    /// <summary>Gives a leaf another box.</summary>
    public void Move(int leaf, Vector3 min, Vector3 max)
    {
        TakeOut(leaf);
        (nodes[leaf].Min, nodes[leaf].Max) = (ToBox(min), ToBox(max));
        Insert(leaf);
    }

    /// <summary>Whether a leaf's box still serves for another one: it holds it, and is nowhere larger by more than the slack.</summary>
    public bool Serves(int leaf, Vector3 min, Vector3 max, float slack)
    {
        Box below = ToBox(min) - nodes[leaf].Min, above = nodes[leaf].Max - ToBox(max);
        var least = Box.Min(below, above);
        var most = Box.Max(below, above);
        return MathF.Min(least.X, MathF.Min(least.Y, least.Z)) >= 0f && MathF.Max(most.X, MathF.Max(most.Y, most.Z)) <= slack;
    }

    public void Clear()
    {
        root = free = None;
        used = 0;
    }

    /// <summary>Shows the visitor every item whose box a box of half the given size touches on its way, the nearer ones first; a way of length 0 finds what lies around the start.</summary>
    [SkipLocalsInit]
    public void Visit<T>(Vector3 from, Vector3 extents, Vector3 direction, float limit, ref T visitor) where T : struct, IBoxVisitor, allows ref struct
    {
        if (root == None) return;
        // What is missed lies infinitely far away, which must be beyond every limit.
        limit = MathF.Min(limit, float.MaxValue);
        Box origin = ToBox(from), margin = ToBox(extents);
        // A tiny number in place of 0 keeps the slabs' arithmetic free of "not a number".
        var inverse = new Box(Inverse(direction.x), Inverse(direction.y), Inverse(direction.z));
        Span<int> stack = stackalloc int[StackSize];
        var count = 0;
        if (Reach(nodes[root], origin, margin, inverse, limit) <= limit) stack[count++] = root;
        while (count > 0)
        {
            ref readonly var node = ref nodes[stack[--count]];
            if (node.Left == None)
            {
                limit = visitor.Visit(node.Right, limit);
                if (limit < 0f) return;
                continue;
            }

            float left = Reach(nodes[node.Left], origin, margin, inverse, limit), right = Reach(nodes[node.Right], origin, margin, inverse, limit);
            if (left <= right)
            {
                if (right <= limit) stack[count++] = node.Right;
                if (left <= limit) stack[count++] = node.Left;
            }
            else
            {
                if (left <= limit) stack[count++] = node.Left;
                stack[count++] = node.Right;
            }
        }
    }

    /// <summary>How far the box travels before it touches the node; infinite when it passes by.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static float Reach(in Node node, Box origin, Box margin, Box inverse, float limit)
    {
        var a = (node.Min - margin - origin) * inverse;
        var b = (node.Max + margin - origin) * inverse;
        var near = Box.Min(a, b);
        var far = Box.Max(a, b);
        var enter = MathF.Max(MathF.Max(near.X, near.Y), MathF.Max(near.Z, 0f));
        var leave = MathF.Min(MathF.Min(far.X, far.Y), far.Z);
        return enter <= leave && enter <= limit ? enter : float.PositiveInfinity;
    }

    private static float Inverse(float component) => MathF.Abs(component) < 1e-20f ? 1e20f : 1f / component;

    private void Insert(int leaf)
    {
        if (root == None)
        {
            root = leaf;
            nodes[leaf].Parent = None;
            return;
        }

        var sibling = FindSibling(leaf);
        var parent = Take();
        var above = nodes[sibling].Parent;
        ref var node = ref nodes[parent];
        (node.Parent, node.Left, node.Right) = (above, sibling, leaf);
        nodes[sibling].Parent = nodes[leaf].Parent = parent;
        if (above == None) root = parent;
        else if (nodes[above].Left == sibling) nodes[above].Left = parent;
        else nodes[above].Right = parent;
        RefitFrom(parent);
    }

    /// <summary>Goes down to where the new leaf makes the surface of all boxes grow least.</summary>
    private int FindSibling(int leaf)
    {
        Box min = nodes[leaf].Min, max = nodes[leaf].Max;
        var at = root;
        while (nodes[at].Left != None)
        {
            ref readonly var node = ref nodes[at];
            var joined = Surface(Box.Min(node.Min, min), Box.Max(node.Max, max));
            var inherited = 2f * (joined - Surface(node.Min, node.Max));
            float left = Cost(node.Left, min, max) + inherited, right = Cost(node.Right, min, max) + inherited;
            if (2f * joined < left && 2f * joined < right) break;
            at = left < right ? node.Left : node.Right;
        }

        return at;
    }

    private float Cost(int index, Box min, Box max)
    {
        ref readonly var node = ref nodes[index];
        var joined = Surface(Box.Min(node.Min, min), Box.Max(node.Max, max));
        return node.Left == None ? joined : joined - Surface(node.Min, node.Max);
    }

    private static float Surface(Box min, Box max)
    {
        var size = max - min;
        return size.X * size.Y + size.Y * size.Z + size.Z * size.X;
    }

    private void TakeOut(int leaf)
    {
        var parent = nodes[leaf].Parent;
        if (parent == None)
        {
            root = None;
            return;
        }

        var sibling = nodes[parent].Left == leaf ? nodes[parent].Right : nodes[parent].Left;
        var above = nodes[parent].Parent;
        nodes[sibling].Parent = above;
        if (above == None) root = sibling;
        else if (nodes[above].Left == parent) nodes[above].Left = sibling;
        else nodes[above].Right = sibling;
        Release(parent);
        RefitFrom(above);
    }

    private void RefitFrom(int index)
    {
        while (index != None)
        {
            index = Balance(index);
            Refit(index);
            index = nodes[index].Parent;
        }
    }

    private void Refit(int index)
    {
        ref var node = ref nodes[index];
        ref readonly var left = ref nodes[node.Left];
        ref readonly var right = ref nodes[node.Right];
        node.Min = Box.Min(left.Min, right.Min);
        node.Max = Box.Max(left.Max, right.Max);
        node.Height = 1 + Math.Max(left.Height, right.Height);
    }

    /// <summary>Lifts the higher child when the two differ by more than one level, and answers what now stands in the node's place.</summary>
    private int Balance(int index)
    {
        var difference = nodes[nodes[index].Right].Height - nodes[nodes[index].Left].Height;
        if (difference is >= -1 and <= 1) return index;
        var lifted = difference > 0 ? nodes[index].Right : nodes[index].Left;
        int higher = nodes[lifted].Left, lower = nodes[lifted].Right;
        if (nodes[higher].Height < nodes[lower].Height) (higher, lower) = (lower, higher);

        // The lifted child keeps its higher half; the node takes over the lower one.
        var above = nodes[index].Parent;
        nodes[lifted].Parent = above;
        if (above == None) root = lifted;
        else if (nodes[above].Left == index) nodes[above].Left = lifted;
        else nodes[above].Right = lifted;
        (nodes[lifted].Left, nodes[lifted].Right) = (index, higher);
        nodes[index].Parent = lifted;
        if (difference > 0) nodes[index].Right = lower;
        else nodes[index].Left = lower;
        nodes[lower].Parent = index;
        Refit(index);
        return lifted;
    }

    private int Take()
    {
        if (free != None)
        {
            var index = free;
            free = nodes[index].Parent;
            return index;
        }

        if (used == nodes.Length) Array.Resize(ref nodes, used * 2);
        return used++;
    }

    private void Release(int index)
    {
        nodes[index].Parent = free;
        free = index;
    }

    private static Box ToBox(Vector3 vector) => Unsafe.BitCast<Vector3, Box>(vector);

    private struct Node
    {
        public Box Min;
        public int Parent;
        public Box Max;

        /// <summary>The first child; <see cref="None"/> in a leaf.</summary>
        public int Left;

        /// <summary>The second child, or the item of a leaf.</summary>
        public int Right;

        public int Height;
    }
}
