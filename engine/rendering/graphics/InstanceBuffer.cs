using System;
using Silk.NET.OpenGL;
using Four = System.Numerics.Vector4;

namespace Engine;

/// <summary>The matrices of all items in an image, with three rows each. Shaders read them by index.</summary>
internal sealed unsafe class InstanceBuffer
{
    private const int Rows = 3;

    private Four[] rows = new Four[256 * Rows];
    private Four[] boneRows = new Four[256 * Rows];
    private GraphicsHandle? buffer, texture;
    private int placements, bones;

    /// <summary>Index of the first bone matrix, after all placement matrices.</summary>
    public int BoneBase => placements;

    public void Clear() => placements = bones = 0;

    public void Reserve(int count)
    {
        placements = count;
        if (rows.Length < count * Rows) rows = new Four[Math.Max(rows.Length * 2, count * Rows)];
    }

    public void Set(int index, in Matrix4x4 matrix) => Write(rows.AsSpan(index * Rows), in matrix);

    public int AddBones(ReadOnlySpan<Matrix4x4> matrices)
    {
        var start = bones;
        bones += matrices.Length;
        if (boneRows.Length < bones * Rows) Array.Resize(ref boneRows, Math.Max(boneRows.Length * 2, bones * Rows));
        for (var i = 0; i < matrices.Length; i++) Write(boneRows.AsSpan((start + i) * Rows), in matrices[i]);
        return start;
    }

    public void Upload()
    {
        var gl = Graphics.Gl;
        if (buffer is not { IsValid: true })
        {
            buffer = new GraphicsHandle(GraphicsHandle.Kind.Buffer, gl.GenBuffer());
            texture = new GraphicsHandle(GraphicsHandle.Kind.Texture, gl.GenTexture());
            gl.BindBuffer(BufferTargetARB.TextureBuffer, buffer.Id);
            DrawState.BindTexture(ShaderProgram.InstanceUnit, TextureTarget.TextureBuffer, texture.Id);
            gl.TexBuffer(TextureTarget.TextureBuffer, SizedInternalFormat.Rgba32f, buffer.Id);
        }

        gl.BindBuffer(BufferTargetARB.TextureBuffer, buffer.Id);
        // New memory each time, because the graphics card may still be reading the old data.
        gl.BufferData(BufferTargetARB.TextureBuffer, (nuint)((placements + bones) * Rows * sizeof(Four)), null, BufferUsageARB.StreamDraw);
        fixed (Four* first = rows) gl.BufferSubData(BufferTargetARB.TextureBuffer, 0, (nuint)(placements * Rows * sizeof(Four)), first);
        if (bones > 0)
            fixed (Four* first = boneRows)
                gl.BufferSubData(BufferTargetARB.TextureBuffer, placements * Rows * sizeof(Four), (nuint)(bones * Rows * sizeof(Four)),
                    first);
        Bind();
    }

    /// <summary>Makes shaders read their matrices from this buffer.</summary>
    public void Bind() => DrawState.BindTexture(ShaderProgram.InstanceUnit, TextureTarget.TextureBuffer, texture!.Id);

    private static void Write(Span<Four> to, in Matrix4x4 m)
    {
        to[0] = new Four(m.m00, m.m01, m.m02, m.m03);
        to[1] = new Four(m.m10, m.m11, m.m12, m.m13);
        to[2] = new Four(m.m20, m.m21, m.m22, m.m23);
    }
}
