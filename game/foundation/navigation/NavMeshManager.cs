using System;
using Engine;

/// <summary>
/// Provides the navmesh for the hero's movement: its outline, along which he slides, and a collider for finding the ground.
/// </summary>
public sealed class NavMeshManager : Component
{
    /// <summary>Distance in metres by which the start of a ray is moved back, so that ground exactly at the start is found.</summary>
    private const float RunUp = 0.25f;

    private static readonly Singleton<NavMeshManager> Single = new(perScene: true, static manager => manager.Initialize());

    private NavMeshVertex[] vertices = [];
    private MeshCollider collider = null!;

    public static NavMeshManager Instance => Single.Ensure()!;
    public static int VertexCount => Instance.vertices.Length;

    public static void EnsureExistence() => Single.Ensure();
    public static NavMeshVertex GetVertex(int index) => Instance.vertices[index];

    /// <summary>
    /// Returns the vertex of the navmesh's outline with the smallest horizontal distance, or null if none is near enough.
    /// </summary>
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

    /// <summary>Casts a ray against the navmesh only.</summary>
    public static bool RayCast(Ray ray, out RayHit hit, float maxDistance) =>
        Instance.collider.RayCast(new Ray(ray.Origin - ray.Direction * RunUp, ray.Direction), out hit, maxDistance);

    /// <summary>Finds the point on the navmesh below a position. Returns false if there is none.</summary>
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
        // The collider's vertices are in world space, so its object must be at the origin without any rotation.
        Transform.SetPlacement(Vector3.Zero, Quaternion.Identity);
        GenerateCollider(triangles);
    }

    private void GenerateCollider(NavigationTriangles triangles)
    {
        var mesh = new Mesh("NavMesh");
        mesh.SetVertices(triangles.Corners);
        mesh.SetTriangles(triangles.Indices);
        mesh.RecalculateNormals();
        // Physics queries ignore this layer, so nothing collides with the navmesh.
        Object.Layer = Layers.NonCollideable;
        collider = Object.Add<MeshCollider>();
        collider.Mesh = mesh;
    }
}
