using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>A state's animation, prepared for playback: its clips, and the parameters by which they are blended.</summary>
internal sealed class PlannedMotion
{
    private readonly Vector2[] points;
    private readonly int parameterX, parameterY;

    public PlannedMotion(StateMotion motion, ControllerPlan plan, List<string> mask)
    {
        var authored = motion.points.FindAll(static point => point.clip is not null);
        parameterX = motion.parameterX.Length == 0 ? -1 : plan.Parameter(motion.parameterX, ParameterKind.Float);
        parameterY = motion.parameterY.Length == 0 ? -1 : plan.Parameter(motion.parameterY, ParameterKind.Float);
        if (parameterX >= 0 && parameterY < 0) authored.Sort(static (a, b) => a.at.x.CompareTo(b.at.x));
        if (parameterX < 0 && authored.Count > 1)
            throw new FormatException($"A motion with {authored.Count} clips needs a blend parameter. Set {nameof(motion.parameterX)}.");
        points = [.. authored.ConvertAll(static point => point.at)];
        Clips = [.. authored.ConvertAll(point => plan.Pose.Bind(point.clip, mask))];
        Names = [.. authored.ConvertAll(static point => point.clip.Name)];
    }

    public BoundClip[] Clips { get; }
    public string[] Names { get; }

    /// <summary>Calculates the weight of each clip from the current parameters. The sum is 1.</summary>
    public void Weigh(ParameterValues values, float[] weights)
    {
        if (Clips.Length == 0) return;
        if (Clips.Length == 1) weights[0] = 1f;
        else if (parameterY < 0) WeighLine(values.Float(parameterX), weights);
        else WeighPlane(new Vector2(values.Float(parameterX), values.Float(parameterY)), weights);
    }

    /// <summary>Returns the weighted average length of the clips in seconds; 1 if there are no clips.</summary>
    public float Length(float[] weights)
    {
        if (Clips.Length == 0) return 1f;
        var length = 0f;
        for (var i = 0; i < Clips.Length; i++) length += Clips[i].Clip.Length * weights[i];
        return length;
    }

    private void WeighLine(float at, float[] weights)
    {
        Array.Clear(weights);
        var next = 0;
        while (next < points.Length && points[next].x <= at) next++;
        if (next == 0 || next == points.Length)
        {
            weights[Math.Max(next - 1, 0)] = 1f;
            return;
        }

        var share = (at - points[next - 1].x) / (points[next].x - points[next - 1].x);
        weights[next - 1] = 1f - share;
        weights[next] = share;
    }

    // A clip has weight 1 at its own point in the blend space, decreasing to 0 at the nearest other point.
    private void WeighPlane(Vector2 at, float[] weights)
    {
        var sum = 0f;
        for (var i = 0; i < points.Length; i++)
        {
            var weight = 1f;
            for (var j = 0; j < points.Length; j++)
            {
                var way = points[j] - points[i];
                if (j == i || way.SqrLength == 0f) continue;
                weight = Math.Min(weight, Math.Clamp(1f - Vector2.Dot(at - points[i], way) / way.SqrLength, 0f, 1f));
            }

            weights[i] = weight;
            sum += weight;
        }

        if (sum > 0f)
        {
            for (var i = 0; i < points.Length; i++) weights[i] /= sum;
            return;
        }

        Array.Clear(weights);
        weights[0] = 1f;
    }
}
