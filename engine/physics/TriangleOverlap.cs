namespace Engine;

/// <summary>Checks whether a shape touches any triangle of a mesh collider, from either side.</summary>
internal struct TriangleOverlap(MeshCollider mesh, in Solid shape, Vector3 position) : IBoxVisitor
{
    private readonly Solid shape = shape;

    public bool Found;

    public float Visit(int item, float limit)
    {
        mesh.GetPart(item, out var triangle, out var at);
        Found = triangle.Overlaps(shape, position - at);
        return Found ? -1f : limit;
    }
}
