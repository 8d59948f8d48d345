namespace Engine;

/// <summary>
/// Moves a shape towards the triangles of a mesh collider. Finds the nearest triangle that is hit from the front, and whether the shape
/// touches one at the start.
/// </summary>
internal struct TriangleSweep(MeshCollider mesh, in Solid shape, Vector3 from, Vector3 direction, bool pressing) : IBoxVisitor
{
    private readonly Solid shape = shape;

    public RayHit Hit;
    public bool TouchesAtStart;

    public float Visit(int item, float limit)
    {
        mesh.GetPart(item, out var triangle, out var at);
        if (Vector3.Dot(mesh.GetNormal(item), direction) >= 0f) return limit;
        switch (triangle.Sweep(shape, from - at, direction, limit, pressing, out var distance, out var point, out var normal))
        {
            case Meeting.AtStart:
                TouchesAtStart = true;
                return limit;
            case Meeting.Ahead:
                Hit = new RayHit { Collider = mesh, Distance = distance, Point = at + point, Normal = normal };
                return distance;
            default:
                return limit;
        }
    }
}
