namespace Engine;

/// <summary>One thing to draw: a part of a mesh, or quads of the stream.</summary>
internal struct DrawItem
{
    public Material Material;

    /// <summary>Nothing for quads, whose vertices lie in the stream.</summary>
    public Mesh? Mesh;

    public PropertyBlock? Block;

    /// <summary>The first index and their number, or the first vertex and their number.</summary>
    public int Start, Count;

    /// <summary>Its place in the list of placements.</summary>
    public int Placement;

    /// <summary>Where the matrices of its bones begin, or -1.</summary>
    public int Bones;

    /// <summary>Turned inside out by a negative scale.</summary>
    public bool IsMirrored;

    public Renderer Renderer;
}
