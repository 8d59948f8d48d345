using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>What a state plays: nothing, one clip, or several that one or two parameters blend.</summary>
[Serializable]
public sealed class StateMotion
{
    public List<BlendPoint> points = [];

    /// <summary>The float parameter along which the points lie; empty for a single clip.</summary>
    public string parameterX = "";

    /// <summary>The second one, when the points lie in a plane.</summary>
    public string parameterY = "";

    /// <summary>Blends between the two neighbours of a parameter's value and holds outside.</summary>
    public static StateMotion Blend(string parameter, params ReadOnlySpan<(float At, AnimationClip Clip)> points)
    {
        var motion = new StateMotion { parameterX = parameter };
        foreach (var (at, clip) in points) motion.points.Add(new BlendPoint { at = new Vector2(at, 0f), clip = clip });
        return motion;
    }

    /// <summary>Blends clips that lie in a plane of two parameters, such as the directions of a walk.</summary>
    public static StateMotion Blend(string parameterX, string parameterY,
        params ReadOnlySpan<(float X, float Y, AnimationClip Clip)> points)
    {
        var motion = new StateMotion { parameterX = parameterX, parameterY = parameterY };
        foreach (var (x, y, clip) in points) motion.points.Add(new BlendPoint { at = new Vector2(x, y), clip = clip });
        return motion;
    }

    public static implicit operator StateMotion(AnimationClip clip) => new() { points = [new BlendPoint { clip = clip }] };

    /// <summary>A clip and where it lies among the others.</summary>
    [Serializable]
    public sealed class BlendPoint
    {
        public Vector2 at;
        public AnimationClip clip = null!;
    }
}
