using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A vertex of what is built anew for every picture: particles, trails, lines, sprites. Its place is in the world.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct StreamVertex(Vector3 position, Vector2 uv, Color32 color)
{
    public Vector3 Position = position;
    public Vector2 Uv = uv;
    public Color32 Color = color;
}
