namespace Engine;

/// <summary>What consecutive vertices form, such as triangles or lines.</summary>
public enum MeshTopology
{
    Triangles = 0,
    Quads = 2,
    Lines = 3,
    LineStrip = 4,
    Points = 5,
}
