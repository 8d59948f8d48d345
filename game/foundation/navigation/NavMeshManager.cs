using System;
using Engine;

/// <summary>
/// The walkable mesh as the game's own movement needs it: its outline, along which the hero slides, and a collider that
/// tells where there is ground to stand on.
/// </summary>
public sealed class NavMeshManager : Component
{
    /// <summary>A ray starts so far back, so that it also finds ground on which its start lies.</summary>
    private const float RunUp = 0.25f;

    private static readonly Singleton<NavMeshManager> Single = new(perScene: true, static manager => manager.Initialize());

    private NavMeshVertex[] vertices = [];
    private MeshCollider collider = null!;

    public static NavMeshManager Instance => Single.Ensure()!;
    public static int VertexCount => Instance.vertices.Length;

    public static void EnsureExistence() => Single.Ensure();
    public static NavMeshVertex GetVertex(int index) => Instance.vertices[index];

    /// <summary>The corner of the outline that is nearest as seen from above.</summary>
    public static NavMeshVertex? FindNearestVertex(Vector3 sourcePosition, float maxFlatDistance, float maxHeightDistance)
    {
        NavMeshVertex? nearest = null;
        var best = maxFlatDistance * maxFlatDistance;
        foreach (var vertex in Instance.vertices)
        {
            if (MathF.Abs(vertex.Position.y - sourcePosition.y) > maxHeightDistance) continue;
            var sqrDistance = VectorUtility.SquareDistanceXZ(vertex.Position, sourcePosition);
            if (sqrDistance > best) continue;
            best = sqrDistance;
            nearest = vertex;
        }

        return nearest;
    }

    /// <summary>Casts a ray against the walkable surface alone.</summary>
    public static bool RayCast(Ray ray, out RayHit hit, float maxDistance) =>
        Instance.collider.RayCast(new Ray(ray.Origin - ray.Direction * RunUp, ray.Direction), out hit, maxDistance);

    /// <summary>The walkable place below a position.</summary>
    public static bool GetGroundedPosition(Vector3 position, out Vector3 groundedPosition)
    {
        var isGround = RayCast(new Ray(position, Vector3.Down), out var hit, float.PositiveInfinity);
        groundedPosition = isGround ? hit.Point : Vector3.Zero;
        return isGround;
    }

    public static bool IsGroundBeneath(Vector3 position) =>
        RayCast(new Ray(position + Vector3.Up * 0.01f, Vector3.Down), out _, float.PositiveInfinity);

    protected override void OnStart() => Single.Claim(this, "NavMesh Managers");

    private void Initialize()
    {
        var triangles = Navigation.Triangles;
        vertices = BorderGraph.Build(triangles);
        Transform.SetParent(ManagerRoot.SceneRoot);
        // The collider's corners are places of the world.
        Transform.SetPlacement(Vector3.Zero, Quaternion.Identity);
        GenerateCollider(triangles);
    }

    private void GenerateCollider(NavigationTriangles triangles)
    {
        var mesh = new Mesh("NavMesh");
        mesh.SetVertices(triangles.Corners);
        mesh.SetTriangles(triangles.Indices);
        mesh.RecalculateNormals();
        // Queries leave this layer out, so nobody walks into the walkable surface.
        Object.Layer = Layers.NonCollideable;
        collider = Object.Add<MeshCollider>();
        collider.Mesh = mesh;
    }
}
