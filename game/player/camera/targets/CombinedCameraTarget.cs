/*
 * Merges the answers of several weighted targets into one answer per camera property. The
 * position, offset, zoom, size and scale getters each start an empty Blend, feed it the targets'
 * answers with their current weights, and let it fill up missing weight with a default. Only the
 * list of targets outlives a call, so a changed weight takes effect with the next query.
 */
using System;
using System.Collections.Generic;
using Engine;

/// <summary>
/// Blends weighted targets into one. If the weights add up to less than 1, the default target gets the remaining weight; if they add up to
/// more, they are scaled down.
/// </summary>
public sealed class CombinedCameraTarget : ICameraTarget
{
    private readonly List<IWeightedCameraTarget> targets = [];

    /// <summary>Whether any of the targets requests the largest zoom; null without targets.</summary>
    public bool? UseMaxTargetZoom
    {
        get
        {
            // Null leaves the choice to other targets, whereas a list of targets that all answer
            // null gives false. Weights play no part here.
            if (targets.Count == 0) return null;
            foreach (var target in targets)
                if (target.UseMaxTargetZoom == true) return true;
            return false;
        }
    }

    public void Add(IWeightedCameraTarget target) => targets.Add(target);
    public void Remove(IWeightedCameraTarget target) => targets.Remove(target);

    public Vector3? GetTargetPosition(Vector3 defaultPosition)
    {
        var blend = new Blend();
        foreach (var target in targets) blend.Add(target.GetTargetPosition(defaultPosition), target.Weight);
        return blend.Result(defaultPosition);
    }

    public Vector3? GetTargetOffset(Vector3 defaultOffset)
    {
        var blend = new Blend();
        foreach (var target in targets) blend.Add(target.GetTargetOffset(defaultOffset), target.Weight);
        return blend.Result(defaultOffset);
    }

    public float? GetTargetZoom()
    {
        var blend = new Blend();
        foreach (var target in targets) blend.Add(target.GetTargetZoom(), target.Weight);
        return blend.Result(0f);
    }

    public float? GetOrthographicSize(float defaultSize)
    {
        var blend = new Blend();
        // Targets of weight 0 are skipped, so the result is null rather than the default size when
        // no target has any influence.
        foreach (var target in targets)
            if (target.Weight is > 0f and var weight) blend.Add(target.GetOrthographicSize(defaultSize), weight);
        return blend.Result(defaultSize);
    }

    public float? GetOrthographicScale()
    {
        var blend = new Blend();
        foreach (var target in targets)
            if (target.Weight is > 0f and var weight) blend.Add(target.GetOrthographicScale(), weight);
        // The neutral factor 1 fills up the weight: a scale of 2 at weight 0.25 gives 2 * 0.25 + 1
        // * 0.75 = 1.25.
        return blend.Result(1f);
    }

    private struct Blend
    {
        private Vector3 sum;
        private float weights;
        /// <summary>
        /// Tells answers of weight 0, which yield the default, from no answers, which yield null.
        /// </summary>
        private bool hasAnswer;

        public void Add(Vector3? answer, float weight)
        {
            // The negated comparison also rejects NaN, which would spoil the sum.
            if (answer is not { } value || !(weight >= 0f)) return;
            sum += value * weight;
            weights += weight;
            hasAnswer = true;
        }

        public void Add(float? answer, float weight) => Add(answer is { } value ? new Vector3(value, 0f, 0f) : null, weight);

        /// <summary>
        /// Weights 0.5 and 0.25 leave 0.25 for the rest; weights 1.5 and 0.5 leave nothing, and the
        /// sum is divided by 2.
        /// </summary>
        public readonly Vector3? Result(Vector3 rest) =>
            hasAnswer ? sum / MathF.Max(weights, 1f) + rest * Math.Clamp(1f - weights, 0f, 1f) : null;

        public readonly float? Result(float rest) => Result(new Vector3(rest, 0f, 0f))?.x;
    }
}
