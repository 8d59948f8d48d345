using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// Finds the shortest path on a navmesh. From the last corner of each path, the search follows the visible area from edge to edge. It
/// always continues with the path that could still become the shortest, so the first path that reaches the target is the shortest.
/// </summary>
internal sealed class PathSearch
{
    public const int NoTurn = -1;

    /// <summary>
    /// Used instead of a corner index if an opening ends at a circular obstacle. The path can turn there, although the mesh has no corner.
    /// </summary>
    private const int AtCircle = -2;

    /// <summary>Minimum length in metres of a free section of an edge through which a path can lead.</summary>
    public const double Narrowest = 1e-3;

    /// <summary>Maximum number of nodes. A search with more, because of many obstacles, returns no path.</summary>
    private const int MostNodes = 50_000;

    private readonly List<PathNode> nodes = [];
    private readonly PriorityQueue<int, double> open = new();
    private readonly List<(double From, double To)> openings = [];
    private double[] shortest = [];
    private WalkableMesh mesh = null!;
    private PathObstacles obstacles = null!;
    private Double3 target;
    private int targetTriangle;

    /// <summary>Adds the corners of the path after its start, including the target. Returns false if there is no path.</summary>
    public bool Find(WalkableMesh walkable, PathObstacles circles, Vector3 from, int fromTriangle, Vector3 to, int toTriangle,
        List<Vector3> corners)
    {
        if (fromTriangle == toTriangle)
        {
            corners.Add(to);
            return true;
        }

        (mesh, obstacles, target, targetTriangle) = (walkable, circles, to, toTriangle);
        nodes.Clear();
        open.Clear();
        if (shortest.Length < mesh.CornerCount) shortest = new double[mesh.CornerCount];
        Array.Fill(shortest, double.PositiveInfinity);
        for (var edge = fromTriangle * 3; edge < fromTriangle * 3 + 3; edge++)
            AddStretch(edge, 0.0, 1.0, new PathNode { Root = from, Parent = -1 });

        while (open.TryDequeue(out var index, out _) && nodes.Count < MostNodes)
        {
            var node = nodes[index];
            if (node.Edge < 0)
            {
                Trace(index, corners);
                corners.Add(to);
                return true;
            }

            if (node.Edge / 3 == targetTriangle) Arrive(index, node);
            else Expand(index, node);
        }

        return false;
    }

    /// <summary>Completes the path if the target is in the triangle behind the node's edge.</summary>
    private void Arrive(int index, in PathNode node)
    {
        var end = node with { Edge = -1, Parent = index };
        if (Turn(node.Root, node.Left, target) > 0.0) end.Root = node.Left;
        else if (Turn(node.Root, node.Right, target) < 0.0) end.Root = node.Right;
        end.Length = node.Length + Distance(node.Root, end.Root);
        Push(end, end.Length + Distance(end.Root, target));
    }

    /// <summary>Continues the search from the node's edge to the two other edges of the triangle behind it.</summary>
    private void Expand(int index, in PathNode node)
    {
        int toApex = WalkableMesh.Next(node.Edge), fromApex = WalkableMesh.Previous(node.Edge);
        if (Math.Abs(Turn(node.Root, node.Left, node.Right)) < 1e-9)
        {
            // If the path's last corner is in line with the edge section through which the search continues, nothing behind the section is
            // visible from the corner. The path is then extended to the section itself, from where both other edges are fully visible.
            var entry = Closest(node.Left, node.Right, node.Root);
            AddView(toApex, fromApex, 0.0, 2.0, node with
            {
                Root = entry, Length = node.Length + Distance(node.Root, entry), Parent = index
            });
            return;
        }

        // Positions along the triangle's two other edges: 0 is the left end of the entered edge, 1 the opposite corner and 2 the right end.
        var left = Look(node.Root, node.Left, toApex, fromApex);
        var right = Math.Max(Look(node.Root, node.Right, toApex, fromApex), left);
        var seen = node with { Parent = index };
        AddView(toApex, fromApex, left, right, seen);
        // Parts of the two edges may not be visible from the path's last corner. They can be reached by turning around an end of the
        // entered section, if that end is itself a corner.
        if (left > 0.0 && TryTurn(node, node.Left, node.LeftTurn, index, out var turned)) AddView(toApex, fromApex, 0.0, left, turned);
        if (right < 2.0 && TryTurn(node, node.Right, node.RightTurn, index, out turned)) AddView(toApex, fromApex, right, 2.0, turned);
    }

    private bool TryTurn(in PathNode node, in Double3 corner, int turn, int index, out PathNode turned)
    {
        turned = node with { Root = corner, Length = node.Length + Distance(node.Root, corner), Parent = index };
        if (turn == NoTurn) return false;
        if (turn == AtCircle) return true;
        if (turned.Length > shortest[turn] + 1e-9) return false;
        shortest[turn] = turned.Length;
        return true;
    }

    /// <summary>
    /// Returns where a line from <c>root</c> through <c>past</c> meets the two other edges of the triangle: 0 to 1 on the first edge, 1 to
    /// 2 on the second.
    /// </summary>
    private double Look(in Double3 root, in Double3 past, int toApex, int fromApex)
    {
        Double3 start = mesh.Corner(toApex), apex = mesh.Corner(fromApex), end = mesh.Corner(WalkableMesh.Next(fromApex));
        return Turn(root, past, apex) <= 0.0 ? Cross(root, past, start, apex) : 1.0 + Cross(root, past, apex, end);
    }

    private static double Cross(in Double3 root, in Double3 past, in Double3 from, in Double3 to)
    {
        double a = Turn(root, past, from), b = Turn(root, past, to);
        return a == b ? 0.0 : Math.Clamp(a / (a - b), 0.0, 1.0);
    }

    private void AddView(int toApex, int fromApex, double left, double right, in PathNode source)
    {
        if (left < 1.0) AddStretch(toApex, left, Math.Min(right, 1.0), source);
        if (right > 1.0) AddStretch(fromApex, Math.Max(left, 1.0) - 1.0, right - 1.0, source);
    }

    /// <summary>Adds nodes for the parts of an edge section that aren't blocked by obstacles.</summary>
    private void AddStretch(int edge, double left, double right, in PathNode source)
    {
        var beyond = mesh.Across(edge);
        if (beyond < 0 || right - left < 1e-9) return;
        Double3 start = mesh.Corner(edge), end = mesh.Corner(WalkableMesh.Next(edge));
        obstacles.FindOpenings(start, end, Narrowest, openings);
        foreach (var (first, last) in openings)
        {
            double a = Math.Max(first, left), b = Math.Min(last, right);
            if (b <= a) continue;
            var node = source with
            {
                Edge = beyond,
                Left = start + (end - start) * a,
                Right = start + (end - start) * b,
                LeftTurn = a != first ? NoTurn : a > 0.0 ? AtCircle : mesh.TurnAt(edge),
                RightTurn = b != last ? NoTurn : b < 1.0 ? AtCircle : mesh.TurnAt(WalkableMesh.Next(edge)),
            };
            Push(node, node.Length + Shortest(node));
        }
    }

    /// <summary>Returns the minimum length of a path from the node's last corner through its edge section to the target.</summary>
    private double Shortest(in PathNode node)
    {
        var aim = target;
        // If the target is on the near side of the edge, the path must cross the edge and come back. Such a path is as long as one to the
        // target's mirror image on the far side.
        ref readonly var line = ref mesh.Edge(node.Edge);
        var inside = line.Inside(aim.X, aim.Z);
        if (inside < 0.0) aim = new Double3(aim.X + 2.0 * inside * line.X, aim.Y, aim.Z + 2.0 * inside * line.Z);
        if (Turn(node.Root, node.Left, aim) > 0.0) return Distance(node.Root, node.Left) + Distance(node.Left, aim);
        if (Turn(node.Root, node.Right, aim) < 0.0) return Distance(node.Root, node.Right) + Distance(node.Right, aim);
        return Distance(node.Root, aim);
    }

    private void Push(in PathNode node, double atLeast)
    {
        nodes.Add(node);
        open.Enqueue(nodes.Count - 1, atLeast);
    }

    /// <summary>Adds the corners of the path from start to end, without duplicates.</summary>
    private void Trace(int index, List<Vector3> corners)
    {
        var first = corners.Count;
        for (var root = nodes[index].Root; index >= 0; index = nodes[index].Parent)
        {
            if (Distance(nodes[index].Root, root) == 0.0) continue;
            corners.Add(root.ToVector3());
            root = nodes[index].Root;
        }

        corners.Reverse(first, corners.Count - first);
    }

    /// <summary>Returns a positive value if a point is to the left of a line, seen from above.</summary>
    private static double Turn(in Double3 from, in Double3 to, in Double3 point) =>
        (to.X - from.X) * (point.Z - from.Z) - (to.Z - from.Z) * (point.X - from.X);

    private static Double3 Closest(in Double3 from, in Double3 to, in Double3 point)
    {
        double x = to.X - from.X, z = to.Z - from.Z;
        var along = ((point.X - from.X) * x + (point.Z - from.Z) * z) / (x * x + z * z);
        return from + (to - from) * Math.Clamp(along, 0.0, 1.0);
    }

    private static double Distance(in Double3 from, in Double3 to)
    {
        double x = to.X - from.X, z = to.Z - from.Z;
        return Math.Sqrt(x * x + z * z);
    }
}
