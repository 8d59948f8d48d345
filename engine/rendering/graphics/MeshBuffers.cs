using Silk.NET.OpenGL;

namespace Engine;

/// <summary>The copy of a mesh on the graphics card, with a separate array for each kind of vertex data.</summary>
internal sealed unsafe class MeshBuffers
{
    // Positions and normals have their own buffer, because only these are uploaded again when a character changes its facial expression.
    private GraphicsHandle? vertexArray, places, vertices, indices;
    private int version = -1, shape;

    /// <summary>The sections of a large mesh that has been uploaded; null for small ones.</summary>
    public MeshSections? Sections { get; private set; }

    /// <summary>Updates the copy and binds it for drawing.</summary>
    public void Bind(Mesh mesh)
    {
        if (vertexArray is not { IsValid: true })
        {
            var gl = Graphics.Gl;
            vertexArray = new GraphicsHandle(GraphicsHandle.Kind.VertexArray, gl.GenVertexArray());
            places = new GraphicsHandle(GraphicsHandle.Kind.Buffer, gl.GenBuffer());
            vertices = new GraphicsHandle(GraphicsHandle.Kind.Buffer, gl.GenBuffer());
            indices = new GraphicsHandle(GraphicsHandle.Kind.Buffer, gl.GenBuffer());
            version = -1;
        }

        DrawState.BindVertexArray(vertexArray.Id);
        if (version == mesh.Version)
        {
            if (shape != mesh.ShapeVersion) UploadPlaces(mesh);
        }
        else
        {
            Upload(mesh);
        }

        (version, shape) = (mesh.Version, mesh.ShapeVersion);
    }

    public void Release()
    {
        vertexArray?.Release();
        places?.Release();
        vertices?.Release();
        indices?.Release();
    }

    private void UploadPlaces(Mesh mesh)
    {
        var gl = Graphics.Gl;
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, places!.Id);
        // New memory each time, because the graphics card may still be reading the old data.
        gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)(mesh.VertexCount * sizeof(Vector3) * 2), null, BufferUsageARB.StaticDraw);
        var offset = 0;
        Stream<Vector3>(VertexAttribute.Position, mesh.Vertices, 3, VertexAttribPointerType.Float, false, mesh.VertexCount, ref offset);
        Stream<Vector3>(VertexAttribute.Normal, mesh.Normals, 3, VertexAttribPointerType.Float, false, mesh.VertexCount, ref offset);
    }

    private void Upload(Mesh mesh)
    {
        UploadPlaces(mesh);
        var gl = Graphics.Gl;
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, vertices!.Id);
        var count = mesh.VertexCount;
        gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)(count * BytesPerVertex(mesh)), null, BufferUsageARB.StaticDraw);
        var offset = 0;
        Stream<Vector2>(VertexAttribute.Uv, mesh.Uvs, 2, VertexAttribPointerType.Float, false, count, ref offset);
        Stream<Color32>(VertexAttribute.Color, mesh.Colors, 4, VertexAttribPointerType.UnsignedByte, true, count, ref offset);
        Stream<Vector2>(VertexAttribute.Uv2, mesh.Uvs2, 2, VertexAttribPointerType.Float, false, count, ref offset);
        Stream<Vector4>(VertexAttribute.Tangent, mesh.Tangents, 4, VertexAttribPointerType.Float, false, count, ref offset);
        if (mesh.BoneWeights.Length == count && count > 0)
        {
            var stride = (uint)sizeof(BoneWeight);
            fixed (BoneWeight* first = mesh.BoneWeights)
                gl.BufferSubData(BufferTargetARB.ArrayBuffer, offset, (nuint)(count * stride), first);
            gl.EnableVertexAttribArray(VertexAttribute.Bones);
            gl.VertexAttribPointer(VertexAttribute.Bones, 4, VertexAttribPointerType.UnsignedByte, false, stride, (void*)offset);
            gl.EnableVertexAttribArray(VertexAttribute.Weights);
            gl.VertexAttribPointer(VertexAttribute.Weights, 4, VertexAttribPointerType.Float, false, stride, (void*)(offset + 4));
        }

        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, indices!.Id);
        var triangles = mesh.Triangles;
        if (!mesh.HasSoundTriangles)
        {
            // The graphics card doesn't check indices, and would read memory beyond the vertices.
            EngineLog.Error($"The mesh {mesh.Name} isn't shown, because a triangle has an invalid vertex index.", mesh);
            triangles = new int[triangles.Length];
        }

        Sections = triangles == mesh.Triangles ? MeshSections.Of(mesh) : null;

        gl.BufferData<int>(BufferTargetARB.ElementArrayBuffer, triangles, BufferUsageARB.StaticDraw);
    }

    private static void Stream<T>(uint attribute, T[] values, int size, VertexAttribPointerType type, bool normalized, int count,
        ref int offset) where T : unmanaged
    {
        var gl = Graphics.Gl;
        if (values.Length != count || count == 0)
        {
            // The mesh doesn't have this kind of vertex data. The shader then uses the default value that VertexAttribute.SetDefaults has
            // set.
            gl.DisableVertexAttribArray(attribute);
            return;
        }

        fixed (T* first = values) gl.BufferSubData(BufferTargetARB.ArrayBuffer, offset, (nuint)(count * sizeof(T)), first);
        gl.EnableVertexAttribArray(attribute);
        gl.VertexAttribPointer(attribute, size, type, normalized, (uint)sizeof(T), (void*)offset);
        offset += count * sizeof(T);
    }

    private static int BytesPerVertex(Mesh mesh) =>
        sizeof(Vector2) * 2 + sizeof(Color32) + sizeof(Vector4) +
            (mesh.BoneWeights.Length > 0 ? sizeof(BoneWeight) : 0);
}
