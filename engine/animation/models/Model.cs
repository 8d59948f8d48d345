using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>A model file as our own meshes, clips and hierarchy, from which any number of objects can be built.</summary>
public sealed class Model
{
    private readonly List<ModelNode> nodes;

    internal Model(string name, List<ModelNode> nodes, List<Mesh> meshes, List<AnimationClip> clips)
    {
        Name = name;
        this.nodes = nodes;
        Meshes = meshes;
        Clips = clips;
    }

    public string Name { get; }
    public IReadOnlyList<Mesh> Meshes { get; }

    /// <summary>Their paths begin below the object that <see cref="Build"/> answers.</summary>
    public IReadOnlyList<AnimationClip> Clips { get; }

    /// <summary>Reads a binary glTF file. One that is damaged is refused with one line in the log, and nothing is answered.</summary>
    public static Model? Read(string name, byte[] file)
    {
        try
        {
            return ModelReader.Read(name, file);
        }
        // The library fails in many ways on a damaged file, and the game has to go on after each of them.
        catch (Exception error) when (error is not OutOfMemoryException)
        {
            var firstLine = error.Message.AsSpan();
            if (firstLine.IndexOfAny('\r', '\n') is > 0 and var end) firstLine = firstLine[..end];
            EngineLog.Error($"The model {name} cannot be read: {firstLine}");
            return null;
        }
    }

    /// <summary>Builds the model's objects; each material of the file is asked for by its name.</summary>
    public SceneObject Build(Func<string, Material?> findMaterial)
    {
        var root = new SceneObject(Name);
        var built = new Transform[nodes.Count];
        for (var i = 0; i < built.Length; i++)
        {
            var node = nodes[i];
            built[i] = new SceneObject(node.Name).Transform;
            built[i].SetParent(node.Parent < 0 ? root.Transform : built[node.Parent], keepWorldPlacement: false);
            built[i].LocalPosition = node.Position;
            built[i].LocalRotation = node.Rotation;
            built[i].LocalScale = node.Scale;
        }

        // Bones may stand anywhere in the hierarchy, so the renderers come when all of it is there.
        for (var i = 0; i < built.Length; i++)
            if (nodes[i].Mesh is { } mesh)
                AddRenderer(built[i].Object, nodes[i], mesh, built).SharedMaterials =
                    [.. nodes[i].Materials.ConvertAll(name => findMaterial(name))];
        return root;
    }

    private static Renderer AddRenderer(SceneObject target, ModelNode node, Mesh mesh, Transform[] built)
    {
        if (node.Bones.Length == 0 && mesh.BlendShapeCount == 0)
        {
            target.Add<MeshFilter>().SharedMesh = mesh;
            return target.Add<MeshRenderer>();
        }

        var renderer = target.Add<SkinnedRenderer>();
        renderer.SharedMesh = mesh;
        renderer.Bones = Array.ConvertAll(node.Bones, bone => built[bone]);
        if (node.Bones.Length > 0) renderer.RootBone = built[node.Bones[0]];
        return renderer;
    }
}
