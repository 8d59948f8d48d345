using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>An animation clip: tracks for transforms, blend shapes and root motion, and events that call methods.</summary>
public sealed class AnimationClip : DataAsset
{
    /// <summary>Length in seconds.</summary>
    public float length = 1f;

    /// <summary>Whether the clip repeats. If not, it holds the last pose.</summary>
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

    /// <summary>The playable form, created on first use. Later changes to the clip have no effect.</summary>
    internal BakedClip Baked => baked ??= new BakedClip(this);

    /// <summary>Adds rotation keys for a transform; times are in seconds.</summary>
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

    /// <summary>Adds root motion along a straight line: the given distance in each loop, at constant speed.</summary>
    public AnimationClip Travel(Vector3 distance) => Travel((0f, default), (length, distance));

    public AnimationClip Travel(params ReadOnlySpan<(float Time, Vector3 Position)> keys)
    {
        root.positions = Keys(keys);
        return this;
    }

    /// <summary>Adds an event that calls a method of the components on the animated object.</summary>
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
