using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>A surface of triangles, clockwise seen from the front. Everything set can be read back; an array that was changed
/// shows once it is set again.</summary>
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

    /// <summary>Makes an independent copy.</summary>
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

    /// <summary>The direction of the texture's x axis; w is -1 where the texture is mirrored.</summary>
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

    /// <summary>Empty when the mesh has none; it then draws as if all were white.</summary>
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

    /// <summary>For each bone the way from the mesh's space into the bone's own.</summary>
    public Matrix4x4[] BindPoses
    {
        get => bindPoses;
        set
        {
            bindPoses = value;
            bones = null;
        }
    }

    /// <summary>All triangles; setting them makes one part of them.</summary>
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

    /// <summary>Whether every corner of every triangle is a vertex.</summary>
    internal bool HasSoundTriangles
    {
        get
        {
            foreach (var index in indices)
                if ((uint)index >= (uint)vertices.Length) return false;
            return true;
        }
    }

    /// <summary>What bones do to the vertices.</summary>
    internal MeshBones Bones => bones ??= new MeshBones(this);

    /// <summary>Changes with the vertices and triangles, so that the graphics card's copy follows.</summary>
    internal int Version { get; private set; }

    /// <summary>Changes when only places and normals have: a face that blinks sends nothing else to the card.</summary>
    internal int ShapeVersion { get; private set; }

    /// <summary>Changes with the bounds of any mesh: those who show one look again.</summary>
    internal static int LastShapeChange { get; set; }

    /// <summary>Sets the vertices and the bounds around them. Other arrays of another length are ignored until set anew.</summary>
    public void SetVertices(ReadOnlySpan<Vector3> values)
    {
        Store(ref vertices, values);
        RecalculateBounds();
    }

    /// <summary>Moves the vertices of a mesh that keeps everything else.</summary>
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

    /// <summary>Sets the triangles with the parts that the material slots draw.</summary>
    public void SetTriangles(ReadOnlySpan<int> values, ReadOnlySpan<SubMesh> parts)
    {
        foreach (var part in parts)
            if (part.start < 0 || part.count < 0 || part.start + part.count > values.Length)
                throw new ArgumentOutOfRangeException(nameof(parts), $"A part of {Name} reaches beyond its triangles.");
        Store(ref indices, values);
        subMeshes = parts.ToArray();
    }

    /// <summary>The triangles of one part.</summary>
    public ReadOnlySpan<int> GetTriangles(int subMesh) => indices.AsSpan(subMeshes[subMesh].start, subMeshes[subMesh].count);

    public void AddBlendShape(BlendShape shape)
    {
        if (shape.Moves.Length != vertices.Length)
            throw new ArgumentException($"The blend shape {shape.Name} moves {shape.Moves.Length} vertices of {vertices.Length}.",
                nameof(shape));
        blendShapes.Add(shape);
    }

    public BlendShape GetBlendShape(int index) => blendShapes[index];

    /// <summary>The index of a blend shape, or -1.</summary>
    public int BlendShapeIndex(string name)
    {
        for (var i = 0; i < blendShapes.Count; i++)
            if (blendShapes[i].Name == name) return i;
        return -1;
    }

    /// <summary>Gives every vertex the mean direction of its triangles, larger ones counting more.</summary>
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

        // Tiny triangles have tiny normals: scale by length, whatever it is.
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

    /// <summary>Empties the mesh.</summary>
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

    /// <summary>Those of a large mesh that has been drawn before.</summary>
    internal MeshSections? Sections => buffers.Sections;

    /// <summary>Makes this the mesh that the card draws; answers its sections when it is a large one.</summary>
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
