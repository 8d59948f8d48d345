namespace Engine;

/// <summary>Carries a scene's walkable mesh. It is made when the level is built and stored with the scene.</summary>
public sealed class NavigationMesh : Component
{
    [Serialized] private Vector3[] corners = [];
    [Serialized] private int[] indices = [];
    [Serialized] private int[] areas = [];
    private WalkableMesh? walkable;

    /// <summary>The mesh; reading it makes copies.</summary>
    public NavigationTriangles Triangles
    {
        get => new([.. corners], [.. indices], [.. areas]);
        set
        {
            corners = [.. value.Corners];
            indices = [.. value.Indices];
            areas = [.. value.Areas];
            walkable = null;
        }
    }

    /// <summary>The same made ready for questions, when the first one comes.</summary>
    internal WalkableMesh Walkable => walkable ??= new WalkableMesh(corners, indices, areas);
}
