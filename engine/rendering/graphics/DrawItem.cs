namespace Engine;

/// <summary>A part of a mesh, or quads of the stream buffer.</summary>
internal struct DrawItem
{
    public Material Material;

    /// <summary>The mesh to draw. Null for quads, whose vertices are in the stream buffer.</summary>
    public Mesh? Mesh;

    public PropertyBlock? Block;

    /// <summary>The first index and the number of indices. For quads, the first vertex and the number of vertices.</summary>
    public int Start, Count;

    /// <summary>Index of the object's transformation matrix.</summary>
    public int Placement;

    /// <summary>Index of the first bone matrix, or -1 without bones.</summary>
    public int Bones;

    /// <summary>Whether a negative scale mirrors the mesh.</summary>
    public bool IsMirrored;

    public Renderer Renderer;
}
