using Silk.NET.OpenGL;

namespace Engine;

/// <summary>The locations of vertex data in shaders. Must match "frame.glsl".</summary>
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

    /// <summary>
    /// Attribute with two indices for each draw call: those of its first placement matrix and its first bone matrix. Passed as a constant
    /// attribute instead of a uniform, because changing a uniform would make the driver send all others again.
    /// </summary>
    public const uint First = 8;

    /// <summary>Sets the values that shaders read if a mesh doesn't contain the data.</summary>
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
