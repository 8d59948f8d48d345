using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>Assigns a slot to each value that a set of clips animates. Shared by all objects that play these clips.</summary>
internal sealed class PosePlan
{
    private readonly Dictionary<string, int> indices = [];

    public List<PosedPath> Paths { get; } = [];
    public List<PosedShape> Shapes { get; } = [];
    public int VectorCount { get; private set; }
    public int RotationCount { get; private set; }

    /// <summary>Assigns the channels of a clip to slots. Channels outside the mask are omitted.</summary>
    public BoundClip Bind(AnimationClip clip, List<string>? mask = null)
    {
        var baked = clip.Baked;
        var vectors = new List<BoundClip.Vector>();
        var rotations = new List<BoundClip.Rotation>();
        var shapes = new List<BoundClip.Shape>();
        foreach (var channel in baked.Vectors)
        {
            if (!Moves(mask, channel.Path)) continue;
            var path = PathOf(channel.Path);
            ref var slot = ref channel.IsScale ? ref path.Scale : ref path.Position;
            if (slot < 0) slot = VectorCount++;
            vectors.Add(new BoundClip.Vector(channel.Values, slot));
        }

        foreach (var channel in baked.Rotations)
        {
            if (!Moves(mask, channel.Path)) continue;
            var path = PathOf(channel.Path);
            if (path.Rotation < 0) path.Rotation = RotationCount++;
            rotations.Add(new BoundClip.Rotation(channel.Values, path.Rotation));
        }

        foreach (var channel in baked.Shapes)
            if (Moves(mask, channel.Path)) shapes.Add(new BoundClip.Shape(channel.Values, ShapeOf(channel)));

        return new BoundClip(baked, [.. vectors], [.. rotations], [.. shapes]);
    }

    private static bool Moves(List<string>? mask, string path)
    {
        if (mask is null || mask.Count == 0) return true;
        foreach (var root in mask)
            if (path.StartsWith(root, StringComparison.Ordinal)
                && (root.Length == 0 || path.Length == root.Length || path[root.Length] == '/'))
                return true;
        return false;
    }

    private PosedPath PathOf(string path)
    {
        if (indices.TryGetValue(path, out var index)) return Paths[index];
        indices.Add(path, Paths.Count);
        var added = new PosedPath(path);
        Paths.Add(added);
        return added;
    }

    private int ShapeOf(BakedClip.ShapeChannel channel)
    {
        for (var i = 0; i < Shapes.Count; i++)
            if (Shapes[i].Path == channel.Path && Shapes[i].Shape == channel.Shape) return i;
        Shapes.Add(new PosedShape(channel.Path, channel.Shape));
        return Shapes.Count - 1;
    }

    /// <summary>A transform path with the slots of its animated properties; -1 for properties that aren't animated.</summary>
    internal sealed class PosedPath(string path)
    {
        public readonly string Path = path;
        public int Position = -1;
        public int Rotation = -1;
        public int Scale = -1;

        /// <summary>Whether a warning has already been logged because an object lacks this transform.</summary>
        public bool Missed;
    }

    internal sealed record PosedShape(string Path, string Shape);
}
