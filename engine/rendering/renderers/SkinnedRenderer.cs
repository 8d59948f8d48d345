using System;

namespace Engine;

/// <summary>Draws a mesh that is deformed by bones and blend shapes.</summary>
public sealed class SkinnedRenderer : Renderer, IFrameEffect
{
    [Serialized] private Mesh? mesh;
    [Serialized] private Transform?[] bones = [];
    [Serialized] private Transform? rootBone;
    [Serialized] private float[] weights = [];
    private Matrix4x4[] matrices = [];
    private Mesh? shaped;
    private Vector3[] places = [];
    private Vector3[] normals = [];
    private bool isShapeStale = true;

    public Mesh? SharedMesh
    {
        get => mesh.OrNull();
        set
        {
            mesh = value;
            shaped?.Destroy();
            shaped = null;
            isShapeStale = true;
            Visibility.MarkStale(this);
        }
    }

    /// <summary>The bones, in the order of the mesh's bind poses.</summary>
    public Transform?[] Bones
    {
        get => bones;
        set => bones = value;
    }

    /// <summary>
    /// The parent of all other bones. Its position is also used for missing bones. If the root bone itself is missing, they use the
    /// position of the renderer's object.
    /// </summary>
    public Transform? RootBone
    {
        get => rootBone.OrNull();
        set => rootBone = value;
    }

    /// <summary>The box around the mesh in its current pose.</summary>
    public override Bounds Bounds
    {
        get
        {
            if (Shaped() is not { } shown) return new Bounds(Transform.Position, default);
            if (!shown.Bones.Bend) return shown.Bounds.Transformed(Transform.DrawnLocalToWorld);
            var boxes = shown.Bones.Boxes;
            var result = default(Bounds);
            var isFirst = true;
            for (var i = 0; i < boxes.Length; i++)
            {
                if (boxes[i] is not { } box) continue;
                var moved = box.Transformed(BoneMatrix(shown, i));
                if (isFirst) result = moved;
                else result.Encapsulate(moved);
                isFirst = false;
            }

            return result;
        }
    }

    /// <summary>Returns a blend shape's weight, normally from 0 to 100, but not limited.</summary>
    public float GetBlendShapeWeight(int index) => (uint)index < (uint)weights.Length ? weights[index] : 0f;

    /// <summary>Sets the weight of a blend shape. Invalid indices are ignored, because levels use -1 for "none".</summary>
    public void SetBlendShapeWeight(int index, float weight)
    {
        if (SharedMesh is not { } shared || index < 0 || index >= shared.BlendShapeCount) return;
        if (weights.Length < shared.BlendShapeCount) Array.Resize(ref weights, shared.BlendShapeCount);
        if (weights[index] == weight) return;
        weights[index] = weight;
        isShapeStale = true;
    }

    /// <summary>
    /// Copies the current pose to a mesh. The result includes the object's scale in the world, but not its position or rotation.
    /// </summary>
    public void BakeMesh(Mesh into)
    {
        into.Clear();
        if (Shaped() is not { } shown) return;
        var toOwn = Matrix4x4.Placement(Transform.DrawnLocalToWorld.Position, Transform.Rotation, Vector3.One).Inverse;
        var vertices = shown.Vertices;
        var baked = new Vector3[vertices.Length];
        var bakedNormals = new Vector3[shown.Normals.Length];
        if (shown.Bones.Bend) ReadMatrices(shown);
        var whole = toOwn * Transform.DrawnLocalToWorld;
        for (var i = 0; i < vertices.Length; i++)
        {
            var matrix = shown.Bones.Bend ? toOwn * Blend(shown.BoneWeights[i]) : whole;
            baked[i] = matrix.MultiplyPoint(vertices[i]);
            if (i < bakedNormals.Length) bakedNormals[i] = matrix.MultiplyVector(shown.Normals[i]).Normalized;
        }

        into.Vertices = baked;
        into.Normals = bakedNormals;
        into.Uvs = shown.Uvs;
        into.Uvs2 = shown.Uvs2;
        into.Colors = shown.Colors;
        into.SetTriangles(shown.Triangles, shown.SubMeshes);
    }

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        FrameEffects.Add(this);
    }

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        FrameEffects.Remove(this);
    }

    protected internal override void OnDestroyed()
    {
        base.OnDestroyed();
        shaped?.Destroy();
    }

    // Bones move without notifying the renderer.
    void IFrameEffect.Advance(float delta) => Visibility.MarkStale(this);

    internal override bool Bends => SharedMesh is { Bones.Bend: true };

    internal override void Collect(DrawList list)
    {
        if (Shape(list, out var bonesAt) is { VertexCount: > 0 } shown) list.Add(this, shown, Transform.DrawnLocalToWorld, bonesAt);
    }

    internal override Mesh? Shape(DrawList list, out int bonesAt)
    {
        bonesAt = -1;
        if (Shaped() is not { VertexCount: > 0 } shown || !shown.Bones.Bend) return Shaped();
        ReadMatrices(shown);
        bonesAt = list.AddBones(matrices.AsSpan(0, shown.BindPoses.Length));
        return shown;
    }

    private void ReadMatrices(Mesh shown)
    {
        if (matrices.Length < shown.BindPoses.Length) matrices = new Matrix4x4[shown.BindPoses.Length];
        for (var i = 0; i < shown.BindPoses.Length; i++) matrices[i] = BoneMatrix(shown, i);
    }

    private Matrix4x4 BoneMatrix(Mesh shown, int bone) =>
        ((bone < bones.Length ? bones[bone].OrNull() : null) ?? RootBone ?? Transform).DrawnLocalToWorld * shown.BindPoses[bone];

    private Matrix4x4 Blend(BoneWeight weight)
    {
        var result = default(Matrix4x4);
        for (var i = 0; i < 12; i++)
        {
            var (row, column) = (i % 3, i / 3);
            result[row, column] = matrices[weight.bone0][row, column] * weight.weight0 +
                matrices[weight.bone1][row, column] * weight.weight1
                + matrices[weight.bone2][row, column] * weight.weight2 + matrices[weight.bone3][row, column] * weight.weight3;
        }

        result.m33 = 1f;
        return result;
    }

    /// <summary>Returns the mesh with its blend shapes, or the shared mesh if none has been used yet.</summary>
    private Mesh? Shaped()
    {
        if (SharedMesh is not { } shared) return null;
        if (!isShapeStale) return shaped ?? shared;
        isShapeStale = false;
        if (shaped is null && Array.TrueForAll(weights, static weight => weight == 0f)) return shared;
        shaped ??= new Mesh(shared);
        if (places.Length != shared.VertexCount) (places, normals) = (new Vector3[shared.VertexCount], new Vector3[shared.Normals.Length]);
        shared.Vertices.CopyTo(places, 0);
        shared.Normals.CopyTo(normals, 0);
        for (var i = 0; i < weights.Length && i < shared.BlendShapeCount; i++)
        {
            if (weights[i] == 0f) continue;
            var shape = shared.GetBlendShape(i);
            Add(places, shape.Moves, weights[i] / 100f);
            Add(normals, shape.Turns, weights[i] / 100f);
        }

        shaped.Reshape(places, normals);
        return shaped;
    }

    private static void Add(Vector3[] to, ReadOnlySpan<Vector3> changes, float share)
    {
        for (var i = 0; i < changes.Length && i < to.Length; i++) to[i] += changes[i] * share;
    }
}
