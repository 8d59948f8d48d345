using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>The playback of one controller layer: its current state, the state being entered, and the blend between them.</summary>
internal sealed class LayerPlayback
{
    private readonly ControllerPlan plan;
    private readonly Pose pose;
    private Pose? startPose;
    private readonly StateRun[] runs;
    private bool startsFromPose;
    private bool hasPose;
    private double transitionTime;
    private double transitionLength;
    private double lastAdvance;
    private double lead;

    public LayerPlayback(ControllerPlan plan, PlannedLayer layer, int index, ParameterValues values)
    {
        this.plan = plan;
        Layer = layer;
        Index = index;
        Weight = index == 0 ? 1f : layer.Authored.weight;
        pose = new Pose(plan.Pose);
        runs = [new StateRun(plan.MostClips), new StateRun(plan.MostClips)];
        Current = runs[0];
        Current.Begin(layer.First, 0.0, values);
    }

    public PlannedLayer Layer { get; }
    public int Index { get; }
    public float Weight { get; set; }

    /// <summary>The current state. During a transition, this is the source state.</summary>
    public StateRun Current { get; private set; }

    /// <summary>The target state of the running transition, or null.</summary>
    public StateRun? Next { get; private set; }

    public int TransitionHash { get; private set; }

    /// <summary>States that code has replaced since the last update. Their exit callbacks are called in the next update.</summary>
    public List<(PlannedState State, double Time)> Gone { get; } = new(4);

    /// <summary>Whether code has changed the state since the last update.</summary>
    public bool HasChanged { get; set; } = true;

    /// <summary>Returns the remaining duration of the transition as a fraction of the source state's length.</summary>
    public float Rest(ParameterValues values) =>
        Next is null ? 0f : (float)Math.Max((transitionLength - transitionTime) / Current.Measure(values), 0.0);

    public float Progress =>
        Next is null || transitionTime <= 0.0 ? 0f : transitionTime >= transitionLength ? 1f : (float)(transitionTime / transitionLength);

    /// <summary>
    /// The blend weight of the state being entered. A transition starts as if half a frame had already passed, so that the reaction to a
    /// key press isn't visible one frame late.
    /// </summary>
    private float Shown =>
        Next is null || transitionTime > 0.0 || lead == 0.0 ? Progress
        : transitionLength <= lead ? 1f
        : (float)(lead / transitionLength);

    public void Play(PlannedState state, double time, ParameterValues values)
    {
        Drop(Current);
        if (Next is not null) Drop(Next);
        Next = null;
        Current.Begin(state, time, values);
        HasChanged = true;
    }

    /// <summary>Starts a transition that code has requested, from the pose that is currently shown.</summary>
    public void CrossFade(PlannedState state, double time, float duration, ParameterValues values)
    {
        if (Next is not null)
        {
            Drop(Current);
            Current = Next;
            startsFromPose = hasPose;
            if (hasPose) (startPose ??= new Pose(plan.Pose)).Begin(pose, 1f);
        }
        else
        {
            startsFromPose = false;
        }

        if (ReferenceEquals(Current.State, state)) Silence(Current);
        Begin(state, time, 0, duration * Current.Measure(values), values);
        HasChanged = true;
    }

    public void Follow(PlannedTransition transition, ParameterValues values)
    {
        startsFromPose = false;
        var authored = transition.Authored;
        Begin(transition.Target, 0.0, authored.NameHash, authored.duration * Current.Measure(values) / Current.State.TransitionSpeed,
            values);
        lead = lastAdvance * 0.5;
    }

    /// <summary>Recalculates the weights of all clips without advancing the states.</summary>
    public void Measure(ParameterValues values)
    {
        Current.Measure(values);
        Next?.Measure(values);
    }

    public void Advance(double seconds, ParameterValues values)
    {
        Current.Advance(seconds, values);
        lastAdvance = Math.Abs(seconds);
        if (Next is null) return;
        Next.Advance(seconds, values);
        // Adds the absolute value, so that a transition also ends when the animator plays backwards.
        transitionTime += Math.Abs(seconds);
    }

    public bool TransitionIsOver => Next is not null && transitionTime >= transitionLength;

    /// <summary>Ends the transition: its target becomes the current state. Returns the previous state.</summary>
    public StateRun EndTransition()
    {
        var left = Current;
        Current = Next!;
        Next = null;
        return left;
    }

    /// <summary>
    /// Returns the first transition whose conditions are met, or null. Transitions from any state are checked first, then those of the
    /// current state in authored order.
    /// </summary>
    public PlannedTransition? FindTransition(ParameterValues values)
    {
        foreach (var transition in Layer.AnyState)
            if (!ReferenceEquals(transition.Target, Current.State) && transition.IsOpen(Current.Time, values)) return transition;
        foreach (var transition in Current.State.Transitions)
            if (transition.IsOpen(Current.Time, values)) return transition;
        return null;
    }

    public Pose Blend()
    {
        var progress = Shown;
        if (Next is not null && startsFromPose) pose.Begin(startPose!, 1f - progress);
        else pose.Clear();
        if (Next is null || !startsFromPose) Current.AddTo(pose, 1f - progress);
        Next?.AddTo(pose, progress);
        hasPose = true;
        return pose;
    }

    /// <summary>Called when the layer's weight is 0, so that the next cross-fade doesn't start from an outdated pose.</summary>
    public void Hide() => hasPose = false;

    public (Vector3 Position, float Heading) Travel()
    {
        Vector3 position = default;
        var heading = 0f;
        var progress = Shown;
        Current.AddTravel(ref position, ref heading, 1f - progress);
        Next?.AddTravel(ref position, ref heading, progress);
        return (position, heading);
    }

    private void Begin(PlannedState state, double time, int hash, double length, ParameterValues values)
    {
        Next = ReferenceEquals(Current, runs[0]) ? runs[1] : runs[0];
        Next.Begin(state, time, values);
        TransitionHash = hash;
        transitionTime = lead = 0.0;
        transitionLength = double.IsFinite(length) ? Math.Max(length, 0.0) : 0.0;
    }

    private void Drop(StateRun run)
    {
        if (run.IsEntered && !run.IsSilent) Gone.Add((run.State, run.Time));
    }

    private void Silence(StateRun run)
    {
        Drop(run);
        run.IsSilent = true;
    }
}
