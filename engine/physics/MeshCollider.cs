namespace Engine;

/// <summary>
/// A collider made of triangles, without a volume. Rays and moving shapes hit only the front of a triangle, which is the side from which
/// its corners run clockwise.
/// </summary>
public sealed class MeshCollider : Collider
{
    [Serialized] private Mesh? mesh;
    private MeshTriangles? triangles;
    private Matrix4x4 toWorld;
    private Matrix4x4 toMesh;
    private bool isMirrored;

    /// <summary>The mesh. Must be assigned again after a change of its vertices or triangles.</summary>
    public Mesh? Mesh
    {
        get => mesh;
        set
        {
            mesh = value;
            Changed();
        }
    }

    internal override int PartCount => triangles?.Count ?? 0;

    private protected override void Place(in Matrix4x4 placement)
    {
        triangles = mesh.Exists() ? MeshTriangles.Of(mesh) : null;
        var inverse = placement.Inverse;
        var isPlace = placement.MultiplyPoint(Vector3.One).IsFinite;
        if (!isPlace) EngineLog.Error("The collider's position contains NaN or infinity. It keeps the previous position.", this);
        else (toWorld, toMesh) = (placement, inverse);
        var right = toWorld.MultiplyVector(Vector3.Right);
        isMirrored = Vector3.Dot(Vector3.Cross(right, toWorld.MultiplyVector(Vector3.Up)), toWorld.MultiplyVector(Vector3.Forward)) < 0f;
        // A mesh scaled to zero thickness has no inverse matrix, so nothing can touch it.
        IsHollow = triangles is null || triangles.IsEmpty || toMesh == default;
        bounds = (triangles?.Bounds ?? default).Transformed(toWorld);
    }

    internal override void GetPart(int index, out Solid part, out Vector3 position)
    {
        GetCorners(index, out var a, out var b, out var c);
        position = (a + b + c) * (1f / 3f);
        part = Solid.Triangle(a - position, b - position, c - position);
    }

    internal Vector3 GetNormal(int triangle)
    {
        GetCorners(triangle, out var a, out var b, out var c);
        return Vector3.Cross(b - a, c - a);
    }

    internal override bool MeetRay(Vector3 origin, Vector3 direction, float limit, out RayHit hit)
    {
        // The transformed direction isn't normalised, so that distances along it equal those in the world.
        Vector3 from = toMesh.MultiplyPoint(origin), way = toMesh.MultiplyVector(direction);
        var ray = new TriangleRay(triangles!, from, way);
        triangles!.Visit(from, default, way, limit, ref ray);
        hit = default;
        if (ray.Triangle < 0) return false;
        var normal = GetNormal(ray.Triangle);
        hit = new RayHit
        {
            Collider = this, Distance = ray.Distance, Point = origin + direction * ray.Distance, Normal = normal / normal.Length
        };
        return true;
    }

    internal override Meeting MeetShape(in Solid shape, Vector3 from, Vector3 direction, float limit, bool pressing, out RayHit hit)
    {
        var sweep = new TriangleSweep(this, shape, from, direction, pressing);
        VisitNear(shape, from, direction, limit, ref sweep);
        hit = sweep.Hit;
        return hit.Collider is not null ? Meeting.Ahead : sweep.TouchesAtStart ? Meeting.AtStart : Meeting.None;
    }

    internal override bool Overlaps(in Solid shape, Vector3 position)
    {
        var overlap = new TriangleOverlap(this, shape, position);
        VisitNear(shape, position, default, 0f, ref overlap);
        return overlap.Found;
    }

    internal override void VisitParts<T>(in Solid shape, Vector3 position, ref T visitor) =>
        VisitNear(shape, position, default, 0f, ref visitor);

    /// <summary>Calls the visitor for each triangle near the path of a moving shape.</summary>
    private void VisitNear<T>(in Solid shape, Vector3 from, Vector3 direction, float limit, ref T visitor)
        where T : struct, IBoxVisitor, allows ref struct
    {
        var around = new Bounds { center = from, extents = shape.Extents }.Transformed(toMesh);
        triangles!.Visit(around.center, around.extents, toMesh.MultiplyVector(direction), limit, ref visitor);
    }

    private void GetCorners(int triangle, out Vector3 a, out Vector3 b, out Vector3 c)
    {
        triangles!.GetCorners(triangle, out a, out b, out c);
        a = toWorld.MultiplyPoint(a);
        b = toWorld.MultiplyPoint(b);
        c = toWorld.MultiplyPoint(c);
        if (isMirrored) (b, c) = (c, b);
    }
}
