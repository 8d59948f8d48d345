using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>The playback of a controller by one animator. Game code relies on the order of the steps in an update.</summary>
internal sealed class AnimatorPlayback
{
    private readonly Animator animator;
    private readonly List<int> usedTriggers = new(4);
    private readonly (Pose Pose, float Weight)[] poses;
    private PoseRig? rig;

    public AnimatorPlayback(Animator animator, ControllerPlan plan)
    {
        this.animator = animator;
        Plan = plan;
        Values = new ParameterValues(plan);
        Layers = new LayerPlayback[plan.Layers.Length];
        poses = new (Pose, float)[Layers.Length];
        for (var i = 0; i < Layers.Length; i++) Layers[i] = new LayerPlayback(plan, plan.Layers[i], i, Values);
        Reports = new AnimatorReports(animator, plan);
    }

    public ControllerPlan Plan { get; }
    public ParameterValues Values { get; }
    public LayerPlayback[] Layers { get; }
    public AnimatorReports Reports { get; }

    /// <summary>Advances all layers by the given time, applies the pose and delivers the callbacks.</summary>
    public void Evaluate(double seconds)
    {
        ReportChanges();
        foreach (var layer in Layers) Advance(layer, seconds);
        foreach (var trigger in usedTriggers) Values[trigger] = 0;
        usedTriggers.Clear();

        WritePose();
        animator.SetTravel(Layers.Length > 0 ? Layers[0].Travel() : default);
        Reports.Deliver();
        Call(-1);
        foreach (var layer in Layers)
            if (layer.Layer.Authored.inverseKinematics) Call(layer.Index);
    }

    /// <summary>Applies the state changes that code has requested and reports them to listeners, without advancing the animation.</summary>
    public void ShowChanges()
    {
        if (!HasChanges()) return;
        ReportChanges();
        ShowPose();
        Reports.Deliver();
    }

    /// <summary>Applies the pose of the current states without any callbacks, because listeners may not be registered yet.</summary>
    public void ShowPose()
    {
        foreach (var layer in Layers) layer.Measure(Values);
        WritePose();
    }

    /// <summary>
    /// Ends the playback and restores the original transforms, from which the next controller starts. Returns whether the animator had
    /// changed them.
    /// </summary>
    public bool End()
    {
        Reports.Disable();
        rig?.Show([]);
        return rig is not null;
    }

    private bool HasChanges()
    {
        foreach (var layer in Layers)
            if (layer.HasChanged) return true;
        return false;
    }

    private void ReportChanges()
    {
        if (!HasChanges()) return;
        foreach (var layer in Layers)
        {
            if (IsNew(layer.Current)) Reports.Expect(layer.Current.State);
            if (IsNew(layer.Next)) Reports.Expect(layer.Next!.State);
        }

        foreach (var layer in Layers)
        {
            foreach (var (state, time) in layer.Gone) Reports.Exit(state, time, layer.Index);
            layer.Gone.Clear();
        }

        foreach (var layer in Layers)
        {
            if (IsNew(layer.Current)) Reports.Enter(layer.Current, layer.Index);
            if (IsNew(layer.Next)) Reports.Enter(layer.Next!, layer.Index);
            layer.HasChanged = false;
        }
    }

    private static bool IsNew(StateRun? run) => run is { IsEntered: false, IsSilent: false };

    private void Advance(LayerPlayback layer, double seconds)
    {
        layer.Advance(seconds, Values);
        // The update callback of the current state is called first, because it must come before the state's exit callback and pass the time
        // at which the transition was triggered.
        if (!layer.Current.IsSilent) Reports.Update(layer.Current, layer.Index);
        if (layer.Next is not null) Reports.Update(layer.Next, layer.Index);

        if (layer.TransitionIsOver)
        {
            var left = layer.EndTransition();
            if (!left.IsSilent) Reports.Exit(left.State, left.Time, layer.Index);
        }

        if (layer.Next is not null || layer.FindTransition(Values) is not { } transition) return;
        foreach (var condition in transition.Conditions)
            if (condition.UsedTrigger >= 0) usedTriggers.Add(condition.UsedTrigger);
        layer.Follow(transition, Values);
        Reports.Expect(transition.Target);
        if (ReferenceEquals(layer.Current.State, transition.Target))
        {
            // If a state transitions to itself, the exit of its old playback is reported here, before the new entry. Otherwise, a flag that
            // is set on entry and cleared on exit would end up cleared.
            layer.Current.IsSilent = true;
            Reports.Exit(layer.Current.State, layer.Current.Time, layer.Index);
        }

        Reports.Enter(layer.Next!, layer.Index);
    }

    private void WritePose()
    {
        rig ??= new PoseRig(Plan.Pose, animator.Transform);
        var shown = 0;
        foreach (var layer in Layers)
        {
            if (layer.Weight > 0f) poses[shown++] = (layer.Blend(), layer.Weight);
            else layer.Hide();
        }

        rig.Show(poses.AsSpan(0, shown));
    }

    // Calls the inverse-kinematics callback of all components for a layer or, if it is -1, their root-motion callback.
    private void Call(int layer)
    {
        if (Reports.IsOver) return;
        var components = animator.Object.ComponentList;
        var count = components.Count;
        for (var i = 0; i < count && !Reports.IsOver; i++)
        {
            var component = components[i];
            if (!component.life.Running || !component.life.Started || component.IsDestroyed) continue;
            try
            {
                if (layer < 0) component.OnAnimatorMove();
                else component.OnAnimatorIK(layer);
            }
            catch (Exception error)
            {
                EngineLog.Exception(error, component);
            }
        }
    }
}
