using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A vertex in world space, for geometry that is rebuilt for each image: particles, trails, lines and sprites.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct StreamVertex(Vector3 position, Vector2 uv, Color32 color)
{
    public Vector3 Position = position;
    public Vector2 Uv = uv;
    public Color32 Color = color;
}
