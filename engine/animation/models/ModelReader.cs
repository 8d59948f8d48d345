/*
 * Parses a binary glTF file and builds a Model in steps whose order matters. Add first walks the
 * default scene and fills the node list and the index of each source node. Then the nodes get
 * their meshes, materials and bones, for which all indices must be known. The clips come last,
 * because they need the nodes' paths and meshes.
 */
using System.Collections.Generic;
using System.IO;
using System.Linq;
using SharpGLTF.Schema2;

namespace Engine;

/// <summary>Turns a glTF file into our own types. Its x axis points to the left where ours points to the right.</summary>
internal static class ModelReader
{
    public static Model Read(string name, byte[] file)
    {
        var root = ModelRoot.ParseGLB(file);
        var nodes = new List<ModelNode>();
        var indices = new Dictionary<Node, int>();
        foreach (var node in (root.DefaultScene ?? throw new InvalidDataException("It has no scene.")).VisualChildren)
            Add(node, -1, "", nodes, indices);

        // Nodes that share mesh and skin share one result. The skin is part of the key because
        // weights and bind poses depend on it.
        var meshes = new Dictionary<(SharpGLTF.Schema2.Mesh, Skin?), Mesh>();
        foreach (var (node, index) in indices)
        {
            if (node.Mesh is not { } source) continue;
            if (!meshes.TryGetValue((source, node.Skin), out var mesh))
                meshes.Add((source, node.Skin), mesh = ModelMeshReader.Read(source, node.Skin));
            nodes[index].Mesh = mesh;
            nodes[index].Materials = [.. source.Primitives.Select(static part => part.Material?.Name ?? "")];
            // A joint outside the default scene has no index; the lookup then throws and the model
            // is refused.
            if (node.Skin is { } skin) nodes[index].Bones = [.. skin.Joints.Select(joint => indices[joint])];
        }

        return new Model(name, nodes, [.. meshes.Values],
            [.. root.LogicalAnimations.Select(clip => ModelClipReader.Read(clip, nodes, indices))]);
    }

    public static Vector3 Vector(System.Numerics.Vector3 vector) => new(-vector.X, vector.Y, vector.Z);
    public static Vector3 Size(System.Numerics.Vector3 scale) => new(scale.X, scale.Y, scale.Z);
    /// <summary>
    /// Mirroring x keeps turns about x and reverses those about y and z: 30 degrees about y become
    /// -30.
    /// </summary>
    public static Quaternion Rotation(System.Numerics.Quaternion rotation) => new(rotation.X, -rotation.Y, -rotation.Z, rotation.W);

    private static void Add(Node node, int parent, string path, List<ModelNode> nodes, Dictionary<Node, int> indices)
    {
        // Clips find objects by their path: a name without a slash, and no two brothers with the same.
        var index = nodes.Count;
        var name = string.IsNullOrEmpty(node.Name) ? $"Node {index}" : node.Name.Replace('/', '_');
        // A second "Arm" under the same parent, at index 7, becomes "Arm 7".
        if (nodes.Exists(other => other.Parent == parent && other.Name == name)) name = $"{name} {index}";
        var ownPath = path.Length == 0 ? name : $"{path}/{name}";
        var placement = node.LocalTransform.GetDecomposed();
        indices.Add(node, index);
        nodes.Add(new ModelNode
        {
            Name = name,
            Parent = parent,
            Path = ownPath,
            Position = Vector(placement.Translation),
            Rotation = Rotation(placement.Rotation),
            Scale = Size(placement.Scale),
        });
        // The node is in the list before its children, which Model.Build relies on when it looks
        // up parents.
        foreach (var child in node.VisualChildren) Add(child, index, ownPath, nodes, indices);
    }
}
