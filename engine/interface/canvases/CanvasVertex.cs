using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A corner of what a canvas shows, as the graphics card reads it: 24 bytes.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct CanvasVertex
{
    public Vector3 Position;
    public Vector2 TextureAt;
    public Color32 Color;
}
