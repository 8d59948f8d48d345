namespace Engine;

/// <summary>Holds the mesh that the <see cref="MeshRenderer"/> on the same object draws.</summary>
public sealed class MeshFilter : Component
{
    [Serialized] private Mesh? sharedMesh;
    private Mesh? ownMesh;

    /// <summary>The mesh asset, which may be shared with other objects.</summary>
    public Mesh? SharedMesh
    {
        get => sharedMesh.OrNull();
        set
        {
            sharedMesh = value;
            ownMesh = null;
            Engine.Mesh.LastShapeChange++;
        }
    }

    /// <summary>This object's own copy of the mesh, created when first read.</summary>
    public Mesh? Mesh
    {
        get
        {
            if (ownMesh.Exists()) return ownMesh;
            return ownMesh = SharedMesh is { } shared ? new Mesh(shared) : null;
        }
        set
        {
            sharedMesh = value;
            ownMesh = value;
            Engine.Mesh.LastShapeChange++;
        }
    }

    /// <summary>The mesh that is drawn: the object's own copy if it exists, otherwise the shared mesh.</summary>
    internal Mesh? Shown => ownMesh.OrNull() ?? SharedMesh;
}
