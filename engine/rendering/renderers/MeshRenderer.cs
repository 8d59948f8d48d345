namespace Engine;

/// <summary>Draws the mesh of the <see cref="MeshFilter"/> on the same object, with one material for each part of the mesh.</summary>
public sealed class MeshRenderer : Renderer
{
    private MeshFilter? filter;
    private Mesh? knownMesh;
    private Bounds knownBounds;

    public override Bounds Bounds
    {
        get
        {
            knownMesh = ShownMesh;
            knownBounds = knownMesh?.Bounds ?? default;
            return knownBounds.Transformed(Transform.DrawnLocalToWorld);
        }
    }

    /// <summary>
    /// Gets the drawn mesh. Returns whether the content build can merge it with other meshes: it must have normals and a separate material
    /// for each of its parts, and must not be deformable.
    /// </summary>
    internal bool DrawnBy(out Mesh mesh)
    {
        mesh = ShownMesh!;
        return mesh is { VertexCount: > 0, BoneWeights.Length: 0, BlendShapeCount: 0 } && mesh.Normals.Length == mesh.VertexCount
            && mesh.SubMeshCount == SharedMaterials.Length;
    }

    internal Mesh? ShownMesh => (filter.Exists() ? filter : filter = Get<MeshFilter>())?.Shown;

    internal override void Collect(DrawList list)
    {
        if (Shape(list, out var bonesAt) is { VertexCount: > 0 } mesh) list.Add(this, mesh, Transform.DrawnLocalToWorld, bonesAt);
    }

    internal override Mesh? Shape(DrawList list, out int bonesAt)
    {
        bonesAt = -1;
        return ShownMesh;
    }

    internal override bool HasNewShape() =>
        ShownMesh is var mesh && (!ReferenceEquals(mesh, knownMesh) || (mesh is not null && !mesh.Bounds.Equals(knownBounds)));
}
