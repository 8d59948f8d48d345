using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Where shaders find the parts of a vertex; "frame.glsl" has the same numbers.</summary>
internal static class VertexAttribute
{
    public const uint Position = 0;
    public const uint Normal = 1;
    public const uint Uv = 2;
    public const uint Color = 3;
    public const uint Uv2 = 4;
    public const uint Tangent = 5;
    public const uint Bones = 6;
    public const uint Weights = 7;

    /// <summary>Never in a mesh: one value for a whole draw. A uniform would have the driver send all others along.</summary>
    public const uint First = 8;

    /// <summary>What vertices without such data have.</summary>
    public static void SetDefaults(GL gl)
    {
        gl.VertexAttrib3(Normal, 0f, 1f, 0f);
        gl.VertexAttrib2(Uv, 0f, 0f);
        gl.VertexAttrib4(Color, 1f, 1f, 1f, 1f);
        gl.VertexAttrib2(Uv2, 0f, 0f);
        gl.VertexAttrib4(Tangent, 1f, 0f, 0f, 1f);
        gl.VertexAttrib4(Bones, 0f, 0f, 0f, 0f);
        gl.VertexAttrib4(Weights, 1f, 0f, 0f, 0f);
    }
}
