using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// A mesh of triangles, whose corners run clockwise from the front. After a change of an array's content, the array must be assigned again.
/// </summary>
public sealed class Mesh : DataAsset
{
    [Serialized] private Vector3[] vertices = [];
    [Serialized] private Vector3[] normals = [];
    [Serialized] private Vector4[] tangents = [];
    [Serialized] private Vector2[] uvs = [];
    [Serialized] private Vector2[] uvs2 = [];
    [Serialized] private Color32[] colors = [];
    [Serialized] private BoneWeight[] boneWeights = [];
    [Serialized] private Matrix4x4[] bindPoses = [];
    [Serialized] private int[] indices = [];
    [Serialized] private SubMesh[] subMeshes = [new SubMesh(0, 0)];
    [Serialized] private List<BlendShape> blendShapes = [];
    [Serialized] private Bounds bounds;
    private readonly MeshBuffers buffers = new();
    private MeshBones? bones;

    public Mesh()
    {
    }

    public Mesh(string name) => Name = name;

    public Mesh(Mesh source)
    {
        Name = source.Name;
        vertices = [.. source.vertices];
        normals = [.. source.normals];
        tangents = [.. source.tangents];
        uvs = [.. source.uvs];
        uvs2 = [.. source.uvs2];
        colors = [.. source.colors];
        boneWeights = [.. source.boneWeights];
        bindPoses = [.. source.bindPoses];
        indices = [.. source.indices];
        subMeshes = [.. source.subMeshes];
        blendShapes = [.. source.blendShapes];
        bounds = source.bounds;
    }

    public int VertexCount => vertices.Length;

    public Vector3[] Vertices
    {
        get => vertices;
        set => SetVertices(value);
    }

    public Vector3[] Normals
    {
        get => normals;
        set => Store(ref normals, value);
    }

    /// <summary>The direction of the texture's x axis at each vertex. w is -1 where the texture is mirrored.</summary>
    public Vector4[] Tangents
    {
        get => tangents;
        set => Store(ref tangents, value);
    }

    public Vector2[] Uvs
    {
        get => uvs;
        set => Store(ref uvs, value);
    }

    public Vector2[] Uvs2
    {
        get => uvs2;
        set => Store(ref uvs2, value);
    }

    /// <summary>The vertex colours. If empty, all vertices are white.</summary>
    public Color32[] Colors
    {
        get => colors;
        set => Store(ref colors, value);
    }

    public BoneWeight[] BoneWeights
    {
        get => boneWeights;
        set => Store(ref boneWeights, value);
    }

    /// <summary>For each bone, the transformation from the mesh's space to the bone's own space.</summary>
    public Matrix4x4[] BindPoses
    {
        get => bindPoses;
        set
        {
            bindPoses = value;
            bones = null;
        }
    }

    /// <summary>The indices of all triangles. Setting them creates a single part, drawn with one material.</summary>
    public int[] Triangles
    {
        get => indices;
        set => SetTriangles(value);
    }

    public ReadOnlySpan<SubMesh> SubMeshes => subMeshes;
    public int SubMeshCount => subMeshes.Length;

    public Bounds Bounds
    {
        get => bounds;
        set
        {
            if (bounds.Equals(value)) return;
            bounds = value;
            LastShapeChange++;
        }
    }

    public int BlendShapeCount => blendShapes.Count;

    /// <summary>Whether all triangles refer to existing vertices.</summary>
    internal bool HasSoundTriangles
    {
        get
        {
            foreach (var index in indices)
                if ((uint)index >= (uint)vertices.Length) return false;
            return true;
        }
    }

    /// <summary>Information about the vertices that each bone moves.</summary>
    internal MeshBones Bones => bones ??= new MeshBones(this);

    /// <summary>Changes with the vertices and triangles, so that the copy on the graphics card is updated.</summary>
    internal int Version { get; private set; }

    /// <summary>
    /// Version of the vertices' positions and normals. Changes when only these have changed, for example when a face blinks, so that no
    /// other vertex data is uploaded again.
    /// </summary>
    internal int ShapeVersion { get; private set; }

    /// <summary>Increased each time the bounds of any mesh change, so that renderers know when to update their own bounds.</summary>
    internal static int LastShapeChange { get; set; }

    /// <summary>
    /// Sets the vertices and recalculates the bounds. Normals and other vertex data with a different length are ignored until they are set
    /// again.
    /// </summary>
    public void SetVertices(ReadOnlySpan<Vector3> values)
    {
        Store(ref vertices, values);
        RecalculateBounds();
    }

    /// <summary>Replaces only the vertices' positions and normals.</summary>
    internal void Reshape(ReadOnlySpan<Vector3> places, ReadOnlySpan<Vector3> directions)
    {
        places.CopyTo(vertices);
        directions.CopyTo(normals);
        RecalculateBounds();
        bones?.Measure(this);
        ShapeVersion++;
    }

    public void SetNormals(ReadOnlySpan<Vector3> values) => Store(ref normals, values);
    public void SetUvs(ReadOnlySpan<Vector2> values) => Store(ref uvs, values);
    public void SetColors(ReadOnlySpan<Color32> values) => Store(ref colors, values);

    public void SetTriangles(ReadOnlySpan<int> values)
    {
        Store(ref indices, values);
        if (subMeshes.Length != 1) subMeshes = new SubMesh[1];
        subMeshes[0] = new SubMesh(0, values.Length);
    }

    /// <summary>Sets the triangles, and the parts with separate materials.</summary>
    public void SetTriangles(ReadOnlySpan<int> values, ReadOnlySpan<SubMesh> parts)
    {
        foreach (var part in parts)
            if (part.start < 0 || part.count < 0 || part.start + part.count > values.Length)
                throw new ArgumentOutOfRangeException(nameof(parts),
                    $"A submesh of {Name} starts at {part.start} and has {part.count} indices, but the mesh has only {values.Length}.");
        Store(ref indices, values);
        subMeshes = parts.ToArray();
    }

    public ReadOnlySpan<int> GetTriangles(int subMesh) => indices.AsSpan(subMeshes[subMesh].start, subMeshes[subMesh].count);

    public void AddBlendShape(BlendShape shape)
    {
        if (shape.Moves.Length != vertices.Length)
            throw new ArgumentException(
                $"The blend shape {shape.Name} has {shape.Moves.Length} vertices, but its mesh has {vertices.Length}.", nameof(shape));
        blendShapes.Add(shape);
    }

    public BlendShape GetBlendShape(int index) => blendShapes[index];

    /// <summary>Returns the index of a blend shape, or -1.</summary>
    public int BlendShapeIndex(string name)
    {
        for (var i = 0; i < blendShapes.Count; i++)
            if (blendShapes[i].Name == name) return i;
        return -1;
    }

    /// <summary>Sets each vertex normal to the average direction of the adjacent triangles, weighted by their size.</summary>
    public void RecalculateNormals()
    {
        if (normals.Length != vertices.Length) normals = new Vector3[vertices.Length];
        else Array.Clear(normals);
        for (var i = 0; i + 2 < indices.Length; i += 3)
        {
            int a = indices[i], b = indices[i + 1], c = indices[i + 2];
            var normal = Vector3.Cross(vertices[b] - vertices[a], vertices[c] - vertices[a]);
            normals[a] += normal;
            normals[b] += normal;
            normals[c] += normal;
        }

        // The normals are divided by their length here, because Vector3.Normalized returns zero for the very short normals of tiny
        // triangles.
        foreach (ref var normal in normals.AsSpan())
        {
            var length = normal.Length;
            normal = length > 0f ? normal / length : Vector3.Up;
        }

        Version++;
    }

    public void RecalculateBounds()
    {
        if (vertices.Length == 0)
        {
            Bounds = default;
            return;
        }

        Vector3 min = vertices[0], max = min;
        foreach (var vertex in vertices)
        {
            min = Vector3.Min(min, vertex);
            max = Vector3.Max(max, vertex);
        }

        Bounds = Bounds.FromCorners(min, max);
    }

    /// <summary>Removes all vertices, triangles and blend shapes.</summary>
    public void Clear()
    {
        vertices = [];
        normals = [];
        tangents = [];
        uvs = [];
        uvs2 = [];
        colors = [];
        boneWeights = [];
        indices = [];
        subMeshes = [new SubMesh(0, 0)];
        blendShapes.Clear();
        Bounds = default;
        bones = null;
        Version++;
    }

    public override void Destroy()
    {
        base.Destroy();
        buffers.Release();
    }

    /// <summary>The sections of a large mesh that has been drawn; null for others.</summary>
    internal MeshSections? Sections => buffers.Sections;

    /// <summary>Binds the mesh for drawing. Returns the sections of a large mesh, otherwise null.</summary>
    internal MeshSections? Bind()
    {
        buffers.Bind(this);
        return buffers.Sections;
    }

    private void Store<T>(ref T[] array, ReadOnlySpan<T> values)
    {
        ObjectDisposedException.ThrowIf(IsDestroyed, this);
        if (array.Length != values.Length) array = new T[values.Length];
        if (values != array.AsSpan()) values.CopyTo(array);
        bones = null;
        Version++;
    }
}
