namespace Engine;

/// <summary>Draws the mesh of the filter on the same object, one material for each of its parts.</summary>
public sealed class MeshRenderer : Renderer
{
    private MeshFilter? filter;

    public override Bounds Bounds => ShownMesh is { } mesh ? mesh.Bounds.Transformed(Transform.LocalToWorld) : new Bounds(Transform.Position, default);

    internal Mesh? ShownMesh => (filter.Exists() ? filter : filter = Get<MeshFilter>())?.Shown;
}
