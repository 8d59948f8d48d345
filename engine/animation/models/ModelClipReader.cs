/*
 * Samples the channels of a glTF animation at even steps and stores them as keys in an
 * AnimationClip. Read chooses by the channel's target: movement, scale and rotation go to the
 * track that TrackOf finds or creates for the node's path, and weights go through AddShapes to one
 * curve per blend shape. Keys takes the samples for both, so all tracks of a clip have the same
 * key times. The nodes must have their meshes by then, since a weights channel is skipped without
 * one.
 */
using System;
using System.Collections.Generic;
using System.IO;
using SharpGLTF.Animations;
using SharpGLTF.Schema2;

namespace Engine;

/// <summary>Reads the clips of a model. Whatever kind of curve a track is, it is read at even distances once and for all.</summary>
internal static class ModelClipReader
{
    private const float Rate = 60f;

    /// <summary>Ten minutes: a longer clip is a damaged one.</summary>
    private const float LongestClip = 600f;

    public static AnimationClip Read(Animation source, List<ModelNode> nodes, Dictionary<Node, int> indices)
    {
        // The negated pattern also refuses NaN, which fails both comparisons.
        if (!(source.Duration is >= 0f and <= LongestClip))
            throw new InvalidDataException($"The clip {source.Name} is {source.Duration} seconds long.");
        var clip = new AnimationClip(source.Name ?? "", source.Duration);
        foreach (var channel in source.Channels)
        {
            // The indices hold the nodes of the default scene only, so a channel for another node
            // is left out.
            if (channel.TargetNode is not { } target || !indices.TryGetValue(target, out var index)) continue;
            var node = nodes[index];
            switch (channel.TargetNodePath)
            {
                case PropertyPath.translation:
                    TrackOf(clip, node).positions = Keys(channel.GetTranslationSampler().CreateCurveSampler(), clip.length,
                        static (time, value) => new VectorKey(time, ModelReader.Vector(value)));
                    break;
                case PropertyPath.scale:
                    TrackOf(clip, node).scales = Keys(channel.GetScaleSampler().CreateCurveSampler(), clip.length,
                        static (time, value) => new VectorKey(time, ModelReader.Size(value)));
                    break;
                case PropertyPath.rotation:
                    TrackOf(clip, node).rotations = Keys(channel.GetRotationSampler().CreateCurveSampler(), clip.length,
                        static (time, value) => new RotationKey(time, ModelReader.Rotation(value)));
                    break;
                case PropertyPath.weights when node.Mesh is { } mesh:
                    AddShapes(clip, node, mesh, channel.GetMorphSampler().CreateCurveSampler());
                    break;
            }
        }

        return clip;
    }

    private static TransformTrack TrackOf(AnimationClip clip, ModelNode node)
    {
        // Channels of the same node arrive one by one and must share a track, which is found by
        // the node's unique path.
        var track = clip.tracks.Find(track => track.path == node.Path);
        if (track is null) clip.tracks.Add(track = new TransformTrack { path = node.Path, blend = KeyBlend.Linear });
        return track;
    }

    private static void AddShapes(AnimationClip clip, ModelNode node, Mesh mesh, ICurveSampler<float[]> curve)
    {
        var weights = Keys(curve, clip.length, static (time, value) => (Time: time, Weights: value));
        for (var shape = 0; shape < mesh.BlendShapeCount; shape++)
        {
            var keys = new CurveKey[weights.Length];
            for (var i = 0; i < keys.Length; i++) keys[i] = new CurveKey(weights[i].Time, weights[i].Weights[shape] * 100f);
            // Each segment's slope goes to both of its ends, which makes the curve straight
            // between keys. A single key has no segment, so nothing is divided by zero.
            for (var i = 0; i < keys.Length - 1; i++)
                keys[i].outSlope = keys[i + 1].inSlope = (keys[i + 1].value - keys[i].value) / (keys[i + 1].time - keys[i].time);
            clip.Shape(node.Path, mesh.GetBlendShape(shape).Name, new Curve(keys));
        }
    }

    private static TKey[] Keys<TValue, TKey>(ICurveSampler<TValue> curve, float length, Func<float, TValue, TKey> make)
    {
        // Rounding up keeps the steps at 1/60 second or less: 0.51 seconds give 30.6, so 31 steps
        // and 32 keys.
        var last = (int)MathF.Ceiling(length * Rate);
        var keys = new TKey[last + 1];
        for (var i = 0; i <= last; i++)
        {
            // A clip of length 0 has one key; dividing here would give NaN.
            var time = last == 0 ? 0f : length * i / last;
            keys[i] = make(time, curve.GetPoint(time));
        }

        return keys;
    }
}
