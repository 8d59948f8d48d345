namespace Engine;

/// <summary>Holds the mesh that the mesh renderer on the same object draws.</summary>
public sealed class MeshFilter : Component
{
    [Serialized] private Mesh? sharedMesh;
    private Mesh? ownMesh;

    /// <summary>The mesh asset itself, shared with everyone who uses it.</summary>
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

    /// <summary>A copy for this object alone, made at first access.</summary>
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

    /// <summary>What is drawn: the own mesh where there is one.</summary>
    internal Mesh? Shown => ownMesh.OrNull() ?? SharedMesh;
}
