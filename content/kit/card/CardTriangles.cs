using System;
using System.Collections.Generic;
using System.Runtime.InteropServices;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// The triangles of a card mesh. Long triangles are halved, so that baked light looks soft; halves with almost the same colour are merged
/// again to save vertices.
/// </summary>
internal sealed class CardTriangles
{
    /// <summary>
    /// Maximum difference at which the two halves of a triangle are merged: twice the difference between the colour at the midpoint and the
    /// average of the colours at both ends, in steps from 0 to 255. Smaller differences are invisible.
    /// </summary>
    private const int Even = 4;

    private readonly List<Piece> pieces = [];

    /// <summary>Indices of the vertices of glowing triangles, which keep their paint in any light. Can contain duplicates.</summary>
    public IEnumerable<int> ShiningCorners
    {
        get
        {
            foreach (var piece in pieces)
            {
                if (!piece.Shines) continue;
                yield return piece.A;
                yield return piece.B;
                yield return piece.C;
            }
        }
    }

    public int Add(int a, int b, int c, bool shines)
    {
        pieces.Add(new Piece { A = a, B = b, C = c, Shines = shines, First = -1 });
        return pieces.Count - 1;
    }

    /// <summary>
    /// Records that a triangle has been split in two, along the line from its third corner to the midpoint of the opposite edge.
    /// </summary>
    public void Halve(int whole, int middle, int first, int second)
    {
        ref var piece = ref CollectionsMarshal.AsSpan(pieces)[whole];
        piece.Middle = middle;
        piece.First = first;
        piece.Second = second;
    }

    /// <summary>
    /// Merges halved triangles again where the colours allow it. A vertex is only removed if all triangles around it can be merged, to
    /// avoid gaps.
    /// </summary>
    public void Join(List<Vector3> places, Color32[] tints)
    {
        var all = CollectionsMarshal.AsSpan(pieces);
        var spots = SpotsOf(places, out var count);
        var touching = new int[count];
        foreach (ref readonly var piece in all)
        {
            if (piece.IsHalved) continue;
            touching[spots[piece.A]]++;
            touching[spots[piece.B]]++;
            touching[spots[piece.C]]++;
        }

        var halves = new int[count];
        for (var goesOn = true; goesOn;)
        {
            goesOn = false;
            Array.Clear(halves);
            foreach (ref readonly var piece in all)
                if (CanBeWhole(in piece, all))
                    halves[spots[piece.Middle]] += IsEven(tints[piece.A], tints[piece.Middle], tints[piece.B]) ? 2 : -all.Length;
            foreach (ref var piece in all)
            {
                if (!CanBeWhole(in piece, all) || halves[spots[piece.Middle]] != touching[spots[piece.Middle]]) continue;
                all[piece.First].IsGone = all[piece.Second].IsGone = goesOn = true;
                piece.First = -1;
                touching[spots[piece.C]]--;
            }
        }
    }

    /// <summary>
    /// Returns the remaining solid and glowing triangles. <paramref name="corners"/> contains the original indices of the vertices that
    /// they use.
    /// </summary>
    public (int[] Solid, int[] Shining) Take(int cornerCount, out int[] corners)
    {
        var numbers = new int[cornerCount];
        var needed = new List<int>();
        List<int> solid = [], shining = [];
        foreach (var piece in pieces)
        {
            if (piece.IsHalved || piece.IsGone) continue;
            var triangles = piece.Shines ? shining : solid;
            triangles.Add(Number(piece.A));
            triangles.Add(Number(piece.B));
            triangles.Add(Number(piece.C));
        }

        corners = [.. needed];
        return ([.. solid], [.. shining]);

        int Number(int corner)
        {
            if (numbers[corner] > 0) return numbers[corner] - 1;
            needed.Add(corner);
            numbers[corner] = needed.Count;
            return needed.Count - 1;
        }
    }

    /// <summary>
    /// Maps each vertex to a number that all vertices at the same position share, because each face has its own vertices.
    /// </summary>
    private static int[] SpotsOf(List<Vector3> places, out int count)
    {
        var known = new Dictionary<Vector3, int>();
        var spots = new int[places.Count];
        for (var i = 0; i < spots.Length; i++)
        {
            if (!known.TryGetValue(places[i], out spots[i])) known[places[i]] = spots[i] = known.Count;
        }

        count = known.Count;
        return spots;
    }

    private static bool CanBeWhole(in Piece piece, ReadOnlySpan<Piece> all) =>
        piece.IsHalved && !all[piece.First].IsHalved && !all[piece.Second].IsHalved;

    private static bool IsEven(Color32 a, Color32 middle, Color32 b) =>
        Math.Abs(a.r + b.r - middle.r * 2) <= Even && Math.Abs(a.g + b.g - middle.g * 2) <= Even
            && Math.Abs(a.b + b.b - middle.b * 2) <= Even;

    private struct Piece
    {
        public int A, B, C, Middle, First, Second;
        public bool Shines, IsGone;

        public readonly bool IsHalved => First >= 0;
    }
}
