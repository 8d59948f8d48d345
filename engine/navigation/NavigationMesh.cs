using System;

namespace Engine;

/// <summary>Carries a scene's walkable mesh. It is made when the level is built and stored with the scene.</summary>
public sealed class NavigationMesh : Component
{
    [Serialized] private Vector3[] corners = Array.Empty<Vector3>();
    [Serialized] private int[] indices = Array.Empty<int>();
    [Serialized] private int[] areas = Array.Empty<int>();

    /// <summary>The mesh; reading it makes copies.</summary>
    public NavigationTriangles Triangles
    {
        get => new((Vector3[])corners.Clone(), (int[])indices.Clone(), (int[])areas.Clone());
        set
        {
            corners = (Vector3[])value.Corners.Clone();
            indices = (int[])value.Indices.Clone();
            areas = (int[])value.Areas.Clone();
        }
    }
}
