using System.Collections.Generic;

namespace Engine;

/// <summary>One object of a model. Parents stand before their children.</summary>
internal sealed class ModelNode
{
    public required string Name { get; init; }

    /// <summary>The parent's index, or -1.</summary>
    public required int Parent { get; init; }

    /// <summary>The way here from the model's root, as clips name it.</summary>
    public required string Path { get; init; }

    public Vector3 Position { get; init; }
    public Quaternion Rotation { get; init; }
    public Vector3 Scale { get; init; }
    public Mesh? Mesh { get; set; }

    /// <summary>The names of the materials of the mesh's parts.</summary>
    public List<string> Materials { get; set; } = [];

    /// <summary>The indices of the nodes that bend the mesh.</summary>
    public int[] Bones { get; set; } = [];
}
