using System;

namespace Engine;

/// <summary>Determines which vertices of a mesh are moved by its bones.</summary>
internal sealed class MeshBones
{
    private readonly Bounds?[] boxes;

    public MeshBones(Mesh mesh)
    {
        boxes = new Bounds?[mesh.BindPoses.Length];
        Measure(mesh);
    }

    /// <summary>Whether bones deform the mesh.</summary>
    public bool Bend { get; private set; }

    /// <summary>For each bone, the box around all vertices that it moves, in the mesh's space. Null if the bone doesn't move any.</summary>
    public ReadOnlySpan<Bounds?> Boxes => boxes;

    /// <summary>Recalculates the boxes after the vertices have moved.</summary>
    public void Measure(Mesh mesh)
    {
        Array.Clear(boxes);
        Bend = boxes.Length > 0 && mesh.BoneWeights.Length == mesh.VertexCount;
        for (var i = 0; i < mesh.VertexCount && Bend; i++)
        {
            var weight = mesh.BoneWeights[i];
            if (Math.Max(Math.Max(weight.bone0, weight.bone1), Math.Max(weight.bone2, weight.bone3)) >= boxes.Length)
            {
                EngineLog.Error($"The mesh {mesh.Name} isn't animated, because a vertex has an invalid bone index.", mesh);
                Bend = false;
                return;
            }

            Include(weight.bone0, weight.weight0, mesh.Vertices[i]);
            Include(weight.bone1, weight.weight1, mesh.Vertices[i]);
            Include(weight.bone2, weight.weight2, mesh.Vertices[i]);
            Include(weight.bone3, weight.weight3, mesh.Vertices[i]);
        }
    }

    private void Include(int bone, float weight, Vector3 vertex)
    {
        if (weight <= 0f) return;
        var box = boxes[bone] ?? new Bounds(vertex, default);
        box.Encapsulate(vertex);
        boxes[bone] = box;
    }
}
