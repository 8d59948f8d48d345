using System;

namespace Engine;

/// <summary>
/// Makes the walkable mesh of a level from two lists: flat pieces on which one can walk, and outlines of what stands in the way.
/// Pieces of one plane may overlap; pieces of different planes meet only along edges.
/// </summary>
public sealed class NavigationMeshBuilder
{
    /// <summary>How far walls and props keep the hero's middle away: his radius.</summary>
    public float Clearance { get; set; } = 0.5f;

    /// <summary>Adds a flat convex piece, at most 45° steep; the name is for messages.</summary>
    public void Walk(string name, int area, params ReadOnlySpan<Vector3> corners)
    {
    }

    /// <summary>Keeps a convex outline, widened by the clearance, free of mesh between two heights.</summary>
    public void Block(string name, float bottom, float top, params ReadOnlySpan<Vector2> outline)
    {
    }

    /// <summary>Makes the mesh; throws with the piece's name and the place when it would hold a seam or a fold.</summary>
    public NavigationTriangles Build() => NavigationTriangles.Empty;
}
