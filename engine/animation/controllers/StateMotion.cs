using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>The animation of a state: no clip, one clip, or several that are blended by one or two parameters.</summary>
[Serializable]
public sealed class StateMotion
{
    public List<BlendPoint> points = [];

    /// <summary>Name of the float parameter for the x coordinate of the blend points; empty for a single clip.</summary>
    public string parameterX = "";

    /// <summary>Name of the float parameter for the y coordinate, if the blend points lie in a plane.</summary>
    public string parameterY = "";

    /// <summary>Blends between the two clips nearest to the parameter's value. Outside the range, the first or last clip is used.</summary>
    public static StateMotion Blend(string parameter, params ReadOnlySpan<(float At, AnimationClip Clip)> points)
    {
        var motion = new StateMotion { parameterX = parameter };
        foreach (var (at, clip) in points) motion.points.Add(new BlendPoint { at = new Vector2(at, 0f), clip = clip });
        return motion;
    }

    /// <summary>Blends clips by two parameters, for example the directions of a walk.</summary>
    public static StateMotion Blend(string parameterX, string parameterY,
        params ReadOnlySpan<(float X, float Y, AnimationClip Clip)> points)
    {
        var motion = new StateMotion { parameterX = parameterX, parameterY = parameterY };
        foreach (var (x, y, clip) in points) motion.points.Add(new BlendPoint { at = new Vector2(x, y), clip = clip });
        return motion;
    }

    public static implicit operator StateMotion(AnimationClip clip) => new() { points = [new BlendPoint { clip = clip }] };

    /// <summary>A clip and its position in the blend space.</summary>
    [Serializable]
    public sealed class BlendPoint
    {
        public Vector2 at;
        public AnimationClip clip = null!;
    }
}
