using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>A piece of movement: transforms, blend shapes, the character's travel, and calls on the way.</summary>
public sealed class AnimationClip : DataAsset
{
    /// <summary>In seconds.</summary>
    public float length = 1f;

    /// <summary>Whether the clip begins again at its end; if not, it holds the last pose.</summary>
    public bool loops;

    public List<TransformTrack> tracks = [];
    public List<ShapeTrack> shapes = [];
    public RootTrack root = new();
    public List<ClipEvent> events = [];

    private BakedClip? baked;

    public AnimationClip()
    {
    }

    public AnimationClip(string name, float length, bool loops = false)
    {
        Name = name;
        this.length = length;
        this.loops = loops;
    }

    /// <summary>The clip as it is played; made at first use, and from then on the clip no longer changes.</summary>
    internal BakedClip Baked => baked ??= new BakedClip(this);

    /// <summary>Turns a transform through rotations at times in seconds.</summary>
    public AnimationClip Turn(string path, params ReadOnlySpan<(float Time, Quaternion Rotation)> keys)
    {
        var rotations = new RotationKey[keys.Length];
        for (var i = 0; i < keys.Length; i++) rotations[i] = new RotationKey(keys[i].Time, keys[i].Rotation);
        Track(path).rotations = rotations;
        return this;
    }

    public AnimationClip Move(string path, params ReadOnlySpan<(float Time, Vector3 Position)> keys)
    {
        Track(path).positions = Keys(keys);
        return this;
    }

    public AnimationClip Resize(string path, params ReadOnlySpan<(float Time, Vector3 Scale)> keys)
    {
        Track(path).scales = Keys(keys);
        return this;
    }

    public AnimationClip Shape(string path, string shape, Curve weight)
    {
        shapes.Add(new ShapeTrack { path = path, shape = shape, weight = weight });
        return this;
    }

    /// <summary>Carries the character evenly in a straight line, so far in one pass.</summary>
    public AnimationClip Travel(Vector3 distance) => Travel((0f, default), (length, distance));

    public AnimationClip Travel(params ReadOnlySpan<(float Time, Vector3 Position)> keys)
    {
        root.positions = Keys(keys);
        return this;
    }

    /// <summary>Calls a method of the components on the animated object.</summary>
    public AnimationClip Call(float time, string method, int number = 0, float value = 0f, string text = "")
    {
        events.Add(new ClipEvent { time = time, method = method, number = number, value = value, text = text });
        return this;
    }

    private TransformTrack Track(string path)
    {
        foreach (var track in tracks)
            if (track.path == path) return track;
        var added = new TransformTrack { path = path };
        tracks.Add(added);
        return added;
    }

    private static VectorKey[] Keys(ReadOnlySpan<(float Time, Vector3 Value)> keys)
    {
        var result = new VectorKey[keys.Length];
        for (var i = 0; i < keys.Length; i++) result[i] = new VectorKey(keys[i].Time, keys[i].Value);
        return result;
    }
}
