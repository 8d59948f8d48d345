using System;
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace Vimbrel.Tests.Kit;

/// <summary>
/// Finds paths through the current state of a room: on the navmesh, and around walls, closed gates, crates and characters.
/// </summary>
public static class Scout
{
    /// <summary>Distance between the checked positions, and height above the ground at which obstacles are detected, in metres.</summary>
    private const float Step = 0.25f, Eyes = 0.75f;

    private static readonly Dictionary<(int X, int Z), (Vector3 Place, (int X, int Z) From, float Length)> seen = [];
    private static readonly PriorityQueue<(int X, int Z), float> next = new();

    /// <summary>Returns the corners of the path, ending with the goal. Empty if there is no path.</summary>
    public static List<Vector3> Find(Vector3 here, Vector3 goal)
    {
        seen.Clear();
        next.Clear();
        seen[default] = (here, default, 0f);
        next.Enqueue(default, 0f);
        while (next.TryDequeue(out var cell, out _))
        {
            var (place, _, length) = seen[cell];
            if (Flat(goal - place).Length < Step) return Straighten(cell, goal);
            for (var x = -1; x <= 1; x++)
                for (var z = -1; z <= 1; z++)
                {
                    var to = (cell.X + x, cell.Z + z);
                    var longer = length + Step * MathF.Sqrt(x * x + z * z);
                    if (seen.TryGetValue(to, out var known) && known.Length <= longer + 0.01f) continue;
                    if (!Leads(place, here + new Vector3(to.Item1, 0f, to.Item2) * Step, out var there)) continue;
                    seen[to] = (there, cell, longer);
                    next.Enqueue(to, longer + Flat(goal - there).Length);
                }
        }

        return [];
    }

    /// <summary>Returns all reachable positions.</summary>
    public static Vector3[] Reach(Vector3 here)
    {
        Find(here, Vector3.One * 1e6f);
        return [.. seen.Values.Select(static known => known.Place)];
    }

    /// <summary>Returns the path to a cell, reduced to its corners.</summary>
    private static List<Vector3> Straighten((int X, int Z) cell, Vector3 goal)
    {
        List<Vector3> places = [goal];
        for (; cell != default; cell = seen[cell].From) places.Add(seen[cell].Place);
        places.Reverse();
        var from = seen[default].Place;
        for (var i = 0; i + 1 < places.Count;)
            if (LeadsStraight(from, places[i + 1])) places.RemoveAt(i);
            else from = places[i++];
        return places;
    }

    private static bool LeadsStraight(Vector3 from, Vector3 to)
    {
        var steps = (int)(Flat(to - from).Length / Step) + 1;
        var place = from;
        for (var i = 1; i <= steps; i++)
            if (!Leads(place, Vector3.Lerp(from, to, (float)i / steps), out place)) return false;
        return true;
    }

    /// <summary>Returns whether the hero can walk from one position to the next, and the position on the ground that he reaches.</summary>
    private static bool Leads(Vector3 from, Vector3 to, out Vector3 there)
    {
        there = to with { y = from.y };
        // Starts slightly behind the position, because a trace that starts exactly on the navmesh's border would be blocked immediately.
        var back = Flat(from - to).Normalized * 0.01f;
        if (Navigation.Trace(from + back, there, out _) || !Navigation.FindNearest(there, 0.5f, out var ground)) return false;
        there = ground.Position;
        var body = PlayerManager.Capsule.Radius + 0.04f;
        return !Physics.CheckSphere(there + Vector3.Up * Eyes, body, PlayerManager.PlayerMask, TriggerRule.Ignore);
    }

    private static Vector3 Flat(Vector3 way) => way with { y = 0f };
}
