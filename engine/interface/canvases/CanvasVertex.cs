using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A vertex of a canvas, in the 24-byte format of the graphics card.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct CanvasVertex
{
    public Vector3 Position;
    public Vector2 TextureAt;
    public Color32 Color;
}
