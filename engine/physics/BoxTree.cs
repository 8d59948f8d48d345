using System;
using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;

namespace Engine;

/// <summary>
/// A balanced binary tree that finds boxes in space. The same operations always build the same tree, so results have the same order in
/// every run.
/// </summary>
internal sealed class BoxTree
{
    private const int None = -1;

    /// <summary>Size of the search stack: enough for a balanced tree of any size that fits into memory.</summary>
    private const int StackSize = 128;

    /// <summary>
    /// Maximum height difference between two sibling subtrees. The value is high, because tightly fitting boxes speed up searches more than
    /// a perfectly balanced tree.
    /// </summary>
    private const int MostSkew = 10;

    private Node[] nodes = new Node[16];
    private int root = None;
    private int free = None;
    private int used;

    /// <summary>Adds an item and returns the index of its leaf.</summary>
    public int Add(Vector3 min, Vector3 max, int item)
    {
        var leaf = Take();
        ref var node = ref nodes[leaf];
        (node.Min, node.Max) = (Corner(min, 0f), Corner(max, 1f));
        (node.Left, node.Right, node.Height) = (None, item, 0);
        Insert(leaf);
        return leaf;
    }

    public void Remove(int leaf)
    {
        TakeOut(leaf);
        Release(leaf);
    }

    public void Move(int leaf, Vector3 min, Vector3 max)
    {
        TakeOut(leaf);
        (nodes[leaf].Min, nodes[leaf].Max) = (Corner(min, 0f), Corner(max, 1f));
        Insert(leaf);
    }

    /// <summary>
    /// Whether a leaf can keep its box for a changed item. The box must contain the item's new box, and exceed it by at most the slack on
    /// each side.
    /// </summary>
    public bool Serves(int leaf, Vector3 min, Vector3 max, float slack)
    {
        Vector128<float> below = Corner(min, 0f) - nodes[leaf].Min, above = nodes[leaf].Max - Corner(max, 1f);
        return Vector128.GreaterThanOrEqualAll(Vector128.Min(below, above), Vector128<float>.Zero)
            && Vector128.LessThanOrEqualAll(Vector128.Max(below, above), Vector128.Create(slack));
    }

    public void Clear()
    {
        root = free = None;
        used = 0;
    }

    /// <summary>
    /// Calls the visitor for each item that a moving box touches, nearest first. <paramref name="extents"/> are half the size of the moving
    /// box. With a limit of 0, finds the items around the start.
    /// </summary>
    [SkipLocalsInit]
    public void Visit<T>(Vector3 from, Vector3 extents, Vector3 direction, float limit, ref T visitor)
        where T : struct, IBoxVisitor, allows ref struct
    {
        if (root == None) return;
        // Nodes that the cast misses have an infinite distance. They are only skipped if the limit is finite.
        limit = MathF.Min(limit, float.MaxValue);
        // The distance along the path is tested like a fourth axis. On it, each node's box ranges from 0 to 1, which stands for the
        // distances from 0 to the limit.
        Vector128<float> low = Vector128.Create(from.x + extents.x, from.y + extents.y, from.z + extents.z, 0f),
            high = Vector128.Create(from.x - extents.x, from.y - extents.y, from.z - extents.z, 0f);
        var inverse = Vector128.Create(Inverse(direction.x), Inverse(direction.y), Inverse(direction.z), limit);
        Span<int> stack = stackalloc int[StackSize];
        var count = 0;
        if (Reach(nodes[root], low, high, inverse) <= limit) stack[count++] = root;
        while (count > 0)
        {
            ref readonly var node = ref nodes[stack[--count]];
            if (node.Left == None)
            {
                var left = visitor.Visit(node.Right, limit);
                if (left < 0f) return;
                if (left < limit) inverse = inverse.WithElement(3, limit = left);
                continue;
            }

            float near = Reach(nodes[node.Left], low, high, inverse), far = Reach(nodes[node.Right], low, high, inverse);
            var (nearer, farther) = (node.Left, node.Right);
            if (far < near) (near, far, nearer, farther) = (far, near, farther, nearer);
            if (far <= limit) stack[count++] = farther;
            if (near <= limit) stack[count++] = nearer;
        }
    }

    /// <summary>Returns the distance that the box travels until it touches the node, or infinity on a miss.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static float Reach(in Node node, Vector128<float> low, Vector128<float> high, Vector128<float> inverse)
    {
        var a = (node.Min - low) * inverse;
        var b = (node.Max - high) * inverse;
        var enter = Vector128.Min(a, b);
        var leave = Vector128.Max(a, b);
        enter = Vector128.Max(enter, Vector128.Shuffle(enter, Vector128.Create(2, 3, 0, 1)));
        enter = Vector128.Max(enter, Vector128.Shuffle(enter, Vector128.Create(1, 0, 3, 2)));
        leave = Vector128.Min(leave, Vector128.Shuffle(leave, Vector128.Create(2, 3, 0, 1)));
        leave = Vector128.Min(leave, Vector128.Shuffle(leave, Vector128.Create(1, 0, 3, 2)));
        return enter.ToScalar() <= leave.ToScalar() ? enter.ToScalar() : float.PositiveInfinity;
    }

    /// <summary>Returns the reciprocal of a direction component. Treats 0 as a tiny number, because 0 × infinity would give NaN.</summary>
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

    /// <summary>
    /// Returns the node that becomes the sibling of a new leaf. Descends from the root to the node at which the total surface of all boxes
    /// increases least.
    /// </summary>
    private int FindSibling(int leaf)
    {
        Vector128<float> min = nodes[leaf].Min, max = nodes[leaf].Max;
        var at = root;
        while (nodes[at].Left != None)
        {
            ref readonly var node = ref nodes[at];
            var joined = Surface(Vector128.Min(node.Min, min), Vector128.Max(node.Max, max));
            var inherited = 2f * (joined - Surface(node.Min, node.Max));
            float left = Cost(node.Left, min, max) + inherited, right = Cost(node.Right, min, max) + inherited;
            if (2f * joined < left && 2f * joined < right) break;
            at = left < right ? node.Left : node.Right;
        }

        return at;
    }

    private float Cost(int index, Vector128<float> min, Vector128<float> max)
    {
        ref readonly var node = ref nodes[index];
        var joined = Surface(Vector128.Min(node.Min, min), Vector128.Max(node.Max, max));
        return node.Left == None ? joined : joined - Surface(node.Min, node.Max);
    }

    private static float Surface(Vector128<float> min, Vector128<float> max)
    {
        var size = max - min;
        return size[0] * size[1] + size[1] * size[2] + size[2] * size[0];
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
            Tighten(index);
            index = nodes[index].Parent;
        }
    }

    private void Refit(int index)
    {
        ref var node = ref nodes[index];
        ref readonly var left = ref nodes[node.Left];
        ref readonly var right = ref nodes[node.Right];
        node.Min = Vector128.Min(left.Min, right.Min);
        node.Max = Vector128.Max(left.Max, right.Max);
        node.Height = 1 + Math.Max(left.Height, right.Height);
    }

    /// <summary>Swaps a child with a grandchild if that makes the boxes smaller.</summary>
    private void Tighten(int index)
    {
        int left = nodes[index].Left, right = nodes[index].Right;
        var best = 0f;
        int child = None, grandchild = None;
        Consider(left, right, ref best, ref child, ref grandchild);
        Consider(right, left, ref best, ref child, ref grandchild);
        if (child == None) return;

        var uncle = nodes[grandchild].Parent;
        if (nodes[index].Left == child) nodes[index].Left = grandchild;
        else nodes[index].Right = grandchild;
        if (nodes[uncle].Left == grandchild) nodes[uncle].Left = child;
        else nodes[uncle].Right = child;
        (nodes[child].Parent, nodes[grandchild].Parent) = (uncle, index);
        Refit(uncle);
        Refit(index);
    }

    /// <summary>
    /// Checks whether <paramref name="child"/> should be swapped with a child of <paramref name="other"/>. Stores the swap that makes the
    /// box of <paramref name="other"/> shrink the most.
    /// </summary>
    private void Consider(int child, int other, ref float best, ref int bestChild, ref int bestGrandchild)
    {
        ref readonly var node = ref nodes[other];
        if (node.Left == None) return;
        var surface = Surface(node.Min, node.Max);
        for (var i = 0; i < 2; i++)
        {
            var (leaving, staying) = i == 0 ? (node.Left, node.Right) : (node.Right, node.Left);
            var gain = surface - Surface(Vector128.Min(nodes[child].Min, nodes[staying].Min),
                Vector128.Max(nodes[child].Max, nodes[staying].Max));
            if (gain <= best || IsSkewed(child, staying, leaving)) continue;
            (best, bestChild, bestGrandchild) = (gain, child, leaving);
        }
    }

    /// <summary>
    /// Whether the tree would be too unbalanced if the first two nodes got a common parent and the third node became this parent's sibling.
    /// </summary>
    private bool IsSkewed(int first, int second, int beside)
    {
        int a = nodes[first].Height, b = nodes[second].Height;
        return Math.Abs(a - b) > MostSkew || Math.Abs(1 + Math.Max(a, b) - nodes[beside].Height) > MostSkew;
    }

    /// <summary>
    /// Rotates a node's taller child upwards if the heights of both children differ by more than <see cref="MostSkew"/>. Returns the node
    /// that is now at this position.
    /// </summary>
    private int Balance(int index)
    {
        var difference = nodes[nodes[index].Right].Height - nodes[nodes[index].Left].Height;
        if (Math.Abs(difference) <= MostSkew) return index;
        var lifted = difference > 0 ? nodes[index].Right : nodes[index].Left;
        int higher = nodes[lifted].Left, lower = nodes[lifted].Right;
        if (nodes[higher].Height < nodes[lower].Height) (higher, lower) = (lower, higher);

        // The taller child moves up to the node's position and keeps its own taller subtree. The node becomes its child and takes over the
        // other subtree.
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

    private static Vector128<float> Corner(Vector3 corner, float fourth) => Vector128.Create(corner.x, corner.y, corner.z, fourth);

    private struct Node
    {
        public Vector128<float> Min;
        public Vector128<float> Max;
        public int Parent;

        /// <summary>Index of the first child, or <see cref="None"/> for a leaf.</summary>
        public int Left;

        /// <summary>Index of the second child or, for a leaf, its item.</summary>
        public int Right;

        public int Height;
    }
}
