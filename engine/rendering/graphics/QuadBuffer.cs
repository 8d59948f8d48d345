/*
 * Keeps quad vertices in a vertex buffer and draws them as indexed triangles, or draws the same
 * vertices as lines. Upload must run before either draw method, because it creates the vertex
 * array that they bind. One static index buffer serves all instances and grows in ReserveIndices;
 * each instance remembers which one its vertex array refers to.
 */
using System;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// Quads on the graphics card. Each quad has four corners (bottom left, top left, top right, bottom right) with a position, a texture
/// coordinate and a colour.
/// </summary>
internal sealed unsafe class QuadBuffer
{
    private static GraphicsHandle? indices;
    private static int indexedQuads;

    /// <summary>
    /// knownIndices is the shared index buffer that this vertex array was last given. It differs
    /// from indices after another instance has caused a larger one to be created.
    /// </summary>
    private GraphicsHandle? vertexArray, buffer, knownIndices;

    public bool IsValid => vertexArray is { IsValid: true };

    public void Upload<T>(ReadOnlySpan<T> vertices, BufferUsageARB usage) where T : unmanaged
    {
        var gl = Graphics.Gl;
        if (!IsValid)
        {
            vertexArray = new GraphicsHandle(GraphicsHandle.Kind.VertexArray, gl.GenVertexArray());
            buffer = new GraphicsHandle(GraphicsHandle.Kind.Buffer, gl.GenBuffer());
            knownIndices = null;
            DrawState.BindVertexArray(vertexArray.Id);
            gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer.Id);
            Describe(gl);
        }

        // The vertex array must be bound before the index buffer, because OpenGL stores the index
        // buffer binding in the bound vertex array.
        DrawState.BindVertexArray(vertexArray!.Id);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer!.Id);
        gl.BufferData(BufferTargetARB.ArrayBuffer, vertices, usage);
        ReserveIndices(gl, vertices.Length / 4);
        if (ReferenceEquals(knownIndices, indices)) return;
        knownIndices = indices;
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, indices!.Id);
    }

    public void DrawQuads(int first, int count)
    {
        DrawState.BindVertexArray(vertexArray!.Id);
        // Reading starts at index 0, and first * 4 is added to each index. For first = 10 and
        // count = 2, 12 indices address the vertices 40 to 47.
        Graphics.Gl.DrawElementsBaseVertex(PrimitiveType.Triangles, (uint)(count * 6), DrawElementsType.UnsignedInt, null, first * 4);
        DrawState.Draws++;
    }

    public void DrawLines(int vertexCount)
    {
        DrawState.BindVertexArray(vertexArray!.Id);
        Graphics.Gl.DrawArrays(PrimitiveType.Lines, 0, (uint)vertexCount);
        DrawState.Draws++;
    }

    private static void Describe(GL gl)
    {
        // 24 bytes are 12 for the position, 8 for the texture coordinate and 4 for the colour, as
        // in StreamVertex. Colour bytes are normalised, so 255 arrives as 1.
        const uint stride = 24;
        gl.EnableVertexAttribArray(VertexAttribute.Position);
        gl.VertexAttribPointer(VertexAttribute.Position, 3, VertexAttribPointerType.Float, false, stride, (void*)0);
        gl.EnableVertexAttribArray(VertexAttribute.Uv);
        gl.VertexAttribPointer(VertexAttribute.Uv, 2, VertexAttribPointerType.Float, false, stride, (void*)12);
        gl.EnableVertexAttribArray(VertexAttribute.Color);
        gl.VertexAttribPointer(VertexAttribute.Color, 4, VertexAttribPointerType.UnsignedByte, true, stride, (void*)20);
    }

    /// <summary>Creates the index list. All buffers share it, because the corners of every quad are connected in the same order.</summary>
    private static void ReserveIndices(GL gl, int quads)
    {
        if (indices is { IsValid: true } && quads <= indexedQuads) return;
        // Doubling avoids frequent growth: 100 quads reserve 1024, and 1500 reserve 3000.
        indexedQuads = Math.Max(1024, quads * 2);
        indices = new GraphicsHandle(GraphicsHandle.Kind.Buffer, gl.GenBuffer());
        var values = new uint[indexedQuads * 6];
        ReadOnlySpan<uint> corners = [0, 1, 2, 0, 2, 3];
        // Six indices make two triangles. For i = 8, the quad starts at vertex 4 and the corner is
        // 2, which gives index 6.
        for (var i = 0; i < values.Length; i++) values[i] = (uint)(i / 6 * 4) + corners[i % 6];
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, indices.Id);
        gl.BufferData<uint>(BufferTargetARB.ElementArrayBuffer, values, BufferUsageARB.StaticDraw);
    }
}
