using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>One layer of one animator: the state it plays, the one being entered, and the blend between them.</summary>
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

    /// <summary>The source, until a transition's end.</summary>
    public StateRun Current { get; private set; }

    /// <summary>The state being entered; nothing when no transition runs.</summary>
    public StateRun? Next { get; private set; }

    public int TransitionHash { get; private set; }

    /// <summary>Entered states that code has cut off since the last evaluation.</summary>
    public List<(PlannedState State, double Time)> Gone { get; } = new(4);

    /// <summary>Whether code has put in a state since the last evaluation.</summary>
    public bool HasChanged { get; set; } = true;

    /// <summary>What is left of the transition, as a fraction of the source's length.</summary>
    public float Rest(ParameterValues values) =>
        Next is null ? 0f : (float)Math.Max((transitionLength - transitionTime) / Current.Measure(values), 0.0);

    public float Progress =>
        Next is null || transitionTime <= 0.0 ? 0f : transitionTime >= transitionLength ? 1f : (float)(transitionTime / transitionLength);

    /// <summary>
    /// How much of the state being entered is seen. A transition that has just opened shows half of its first step already:
    /// otherwise every press of a player would be seen one picture late.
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

    /// <summary>Blends to a state on the caller's word, from the pose that is shown.</summary>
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

    /// <summary>Weighs the clips anew, for a picture without an advance.</summary>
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
        // Also an animator that plays backwards comes to its transition's end.
        transitionTime += Math.Abs(seconds);
    }

    public bool TransitionIsOver => Next is not null && transitionTime >= transitionLength;

    /// <summary>The state being entered becomes the current one; answers the one that is left.</summary>
    public StateRun EndTransition()
    {
        var left = Current;
        Current = Next!;
        Next = null;
        return left;
    }

    /// <summary>The first open way out: from any state, then the state's own, in authored order.</summary>
    public PlannedTransition? FindTransition(ParameterValues values)
    {
        foreach (var transition in Layer.AnyState)
            if (!ReferenceEquals(transition.Target, Current.State) && transition.IsOpen(Current.Time, values)) return transition;
        foreach (var transition in Current.State.Transitions)
            if (transition.IsOpen(Current.Time, values)) return transition;
        return null;
    }

    /// <summary>Blends the layer's states into one pose.</summary>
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

    /// <summary>Nobody sees the layer: the next blend has no pose to start from.</summary>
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
