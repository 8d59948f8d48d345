namespace Engine;

/// <summary>
/// Finds the closest points of two convex shapes, ignoring their radii. Searches the Minkowski difference of both shapes for the point
/// nearest to the origin, one corner at a time. For shapes with flat sides, the result is exact.
/// </summary>
internal ref struct Closest
{
    /// <summary>
    /// Maximum number of iterations. All shapes of the engine need less than half of it; the limit ends the search if rounding errors cause
    /// a loop.
    /// </summary>
    private const int MostSteps = 40;

    private const double SameSqr = 1e-24;

    private Corner a;
    private Corner b;
    private Corner c;
    private Corner d;
    private int count;

    /// <summary>The vector from the second shape's closest point to the first shape's; zero if they overlap.</summary>
    public Double3 Way;

    /// <summary>The closest point of the first shape. If the shapes overlap, a point that is inside both.</summary>
    public readonly Double3 OnFirst => count switch
    {
        1 => a.First,
        2 => a.First * a.Share + b.First * b.Share,
        3 => a.First * a.Share + b.First * b.Share + c.First * c.Share,
        _ => a.First * a.Share + b.First * b.Share + c.First * c.Share + d.First * d.Share,
    };

    /// <summary>
    /// Returns the distance between both shapes, or 0 if they overlap. Reusing the instance for nearly the same positions is faster,
    /// because the search starts with the previous <see cref="Way"/>.
    /// </summary>
    public double Find(in Solid first, in Solid second, in Double3 offset)
    {
        if (Way.SqrLength < SameSqr) Way = -offset;
        if (Way.SqrLength < SameSqr) Way = new Double3(0.0, 1.0, 0.0);
        count = 0;
        var best = double.PositiveInfinity;
        for (var step = 0; step < MostSteps; step++)
        {
            var corner = new Corner(first.Support(-Way), second.Support(Way) + offset);
            // No corner is closer to the origin than the plane through the current point, so this point is the nearest.
            if (count > 0 && (best - Double3.Dot(Way, corner.Place) <= 1e-12 * best || Knows(corner.Place))) break;
            Add(corner);
            if (!Reduce())
            {
                Way = default;
                return 0.0;
            }

            var sqrLength = Way.SqrLength;
            if (sqrLength < SameSqr)
            {
                Way = default;
                return 0.0;
            }

            // When the distance no longer decreases, only rounding errors are left.
            if (sqrLength >= best) break;
            best = sqrLength;
        }

        return Way.Length;
    }

    private void Add(in Corner corner)
    {
        switch (count++)
        {
            case 0: a = corner; break;
            case 1: b = corner; break;
            case 2: c = corner; break;
            default: d = corner; break;
        }
    }

    private readonly bool Knows(in Double3 place) =>
        (place - a.Place).SqrLength < SameSqr
        || (count > 1 && (place - b.Place).SqrLength < SameSqr)
        || (count > 2 && (place - c.Place).SqrLength < SameSqr);

    /// <summary>
    /// Keeps only the corners that surround the point nearest to the origin. Returns false if the origin is inside all four corners.
    /// </summary>
    private bool Reduce()
    {
        switch (count)
        {
            case 1:
                a.Share = 1.0;
                Way = a.Place;
                return true;
            case 2:
                ReduceEdge();
                return true;
            case 3:
                ReduceTriangle();
                return true;
            default:
                return ReduceTetrahedron();
        }
    }

    private void ReduceEdge()
    {
        var edge = b.Place - a.Place;
        var along = -Double3.Dot(a.Place, edge);
        var whole = edge.SqrLength;
        if (along <= 0.0) Keep(a);
        else if (along >= whole) Keep(b);
        else Keep(a, b, along / whole);
    }

    private void ReduceTriangle()
    {
        Double3 ab = b.Place - a.Place, ac = c.Place - a.Place;
        double d1 = -Double3.Dot(ab, a.Place), d2 = -Double3.Dot(ac, a.Place);
        double d3 = -Double3.Dot(ab, b.Place), d4 = -Double3.Dot(ac, b.Place);
        double d5 = -Double3.Dot(ab, c.Place), d6 = -Double3.Dot(ac, c.Place);
        double overA = d3 * d6 - d5 * d4, overB = d5 * d2 - d1 * d6, overC = d1 * d4 - d3 * d2;
        if (d1 <= 0.0 && d2 <= 0.0) Keep(a);
        else if (d3 >= 0.0 && d4 <= d3) Keep(b);
        else if (d6 >= 0.0 && d5 <= d6) Keep(c);
        else if (overC <= 0.0 && d1 >= 0.0 && d3 <= 0.0) Keep(a, b, d1 / (d1 - d3));
        else if (overB <= 0.0 && d2 >= 0.0 && d6 <= 0.0) Keep(a, c, d2 / (d2 - d6));
        else if (overA <= 0.0 && d4 >= d3 && d5 >= d6) Keep(b, c, (d4 - d3) / (d4 - d3 + (d5 - d6)));
        else
        {
            var sum = overA + overB + overC;
            (a.Share, b.Share, c.Share) = (overA / sum, overB / sum, overC / sum);
            count = 3;
            // The vector is calculated from the triangle's normal, because a weighted sum of large corner coordinates would be inaccurate.
            var normal = Double3.Cross(ab, ac);
            Way = normal * (Double3.Dot(a.Place, normal) / normal.SqrLength);
        }
    }

    private bool ReduceTetrahedron()
    {
        Closest all = this, best = default;
        var bestSqr = double.PositiveInfinity;
        var outside = Try(all.a, all.b, all.c, all.d, ref best, ref bestSqr);
        outside |= Try(all.a, all.c, all.d, all.b, ref best, ref bestSqr);
        outside |= Try(all.a, all.d, all.b, all.c, ref best, ref bestSqr);
        outside |= Try(all.b, all.d, all.c, all.a, ref best, ref bestSqr);
        if (!outside)
        {
            ShareAmongAll();
            return false;
        }

        this = best;
        return true;
    }

    /// <summary>
    /// Computes the weights of the four corners if the origin is inside the tetrahedron. The origin divides the tetrahedron into four
    /// parts; the weight of a corner is the volume fraction of the part opposite it.
    /// </summary>
    private void ShareAmongAll()
    {
        Double3 ab = b.Place - a.Place, ac = c.Place - a.Place, ad = d.Place - a.Place, zero = -a.Place;
        var whole = Double3.Dot(ab, Double3.Cross(ac, ad));
        b.Share = Double3.Dot(zero, Double3.Cross(ac, ad)) / whole;
        c.Share = Double3.Dot(ab, Double3.Cross(zero, ad)) / whole;
        d.Share = Double3.Dot(ab, Double3.Cross(ac, zero)) / whole;
        a.Share = 1.0 - b.Share - c.Share - d.Share;
    }

    /// <summary>
    /// Checks the given side of the tetrahedron for the closest point. Returns false without a check if the origin is on the inner side.
    /// </summary>
    private static bool Try(in Corner a, in Corner b, in Corner c, in Corner opposite, ref Closest best, ref double bestSqr)
    {
        var normal = Double3.Cross(b.Place - a.Place, c.Place - a.Place);
        double height = Double3.Dot(opposite.Place - a.Place, normal), zero = -Double3.Dot(a.Place, normal);
        // A flat tetrahedron has no inside, so all its sides are checked.
        var isFlat = height * height <= 1e-20 * normal.SqrLength;
        if (!isFlat && height * zero > 0.0) return false;
        var side = new Closest { a = a, b = b, c = c, count = 3 };
        side.ReduceTriangle();
        var sqrLength = side.Way.SqrLength;
        if (sqrLength >= bestSqr) return true;
        best = side;
        bestSqr = sqrLength;
        return true;
    }

    private void Keep(in Corner only)
    {
        a = only;
        a.Share = 1.0;
        count = 1;
        Way = a.Place;
    }

    private void Keep(in Corner from, in Corner to, double along)
    {
        Corner first = from, second = to;
        (first.Share, second.Share) = (1.0 - along, along);
        (a, b, count) = (first, second, 2);
        Way = first.Place + (second.Place - first.Place) * along;
    }

    private struct Corner(in Double3 first, in Double3 second)
    {
        public readonly Double3 First = first;
        public readonly Double3 Place = first - second;
        public double Share;
    }
}
