using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>Queues the callbacks of an animator's update, and calls them in order at its end.</summary>
internal sealed class AnimatorReports
{
    private readonly Animator animator;
    private readonly List<AnimatorCall> calls = new(16);
    private readonly AnimatorBehaviour?[] placed;
    private readonly List<AnimatorBehaviour> behaviours = [];
    private readonly int[] occupants;
    private readonly bool[] isInside;
    private bool isDisabled;

    public AnimatorReports(Animator animator, ControllerPlan plan)
    {
        this.animator = animator;
        occupants = new int[plan.MachineCount];
        isInside = new bool[plan.MachineCount];
        placed = new AnimatorBehaviour?[plan.Behaviours.Count];
        for (var i = 0; i < placed.Length; i++)
        {
            placed[i] = plan.Behaviours[i] is string name
                ? AnimatorController.NameListener?.Invoke(name) : ((AnimatorBehaviour)plan.Behaviours[i]).Copy();
            if (placed[i] is { } behaviour) behaviours.Add(behaviour);
        }
    }

    public IReadOnlyList<AnimatorBehaviour> Behaviours => behaviours;

    /// <summary>Whether callbacks are no longer delivered because the animator was destroyed or plays another controller.</summary>
    public bool IsOver => isDisabled || animator.IsDestroyed;

    /// <summary>
    /// Announces the next state. Must be called before the exit from the old state is reported, so that state machines that contain both
    /// states aren't reported as exited.
    /// </summary>
    public void Expect(PlannedState state)
    {
        foreach (var machine in state.Machines) occupants[machine.Index]++;
    }

    public void Enter(StateRun run, int layer)
    {
        run.IsEntered = true;
        foreach (var machine in run.State.Machines)
        {
            if (isInside[machine.Index]) continue;
            isInside[machine.Index] = true;
            Add(AnimatorCallKind.MachineEnter, machine.Behaviours, run.Playing, layer);
        }

        Add(AnimatorCallKind.StateEnter, run.State.Behaviours, run.Playing, layer);
    }

    public void Update(StateRun run, int layer)
    {
        AddEvents(run, layer);
        Add(AnimatorCallKind.StateUpdate, run.State.Behaviours, run.Playing, layer);
    }

    public void Exit(PlannedState state, double time, int layer)
    {
        var playing = new PlayingState(state, time);
        Add(AnimatorCallKind.StateExit, state.Behaviours, playing, layer);
        for (var i = state.Machines.Length - 1; i >= 0; i--)
        {
            var machine = state.Machines[i];
            if (--occupants[machine.Index] > 0) continue;
            isInside[machine.Index] = false;
            Add(AnimatorCallKind.MachineExit, machine.Behaviours, playing, layer);
        }
    }

    /// <summary>
    /// Delivers the queued callbacks. Stops if the animator is destroyed meanwhile, but not if it is only deactivated, so that enter and
    /// exit calls stay paired.
    /// </summary>
    public void Deliver()
    {
        for (var i = 0; i < calls.Count; i++)
        {
            try
            {
                for (; i < calls.Count && !IsOver; i++) Call(calls[i]);
            }
            catch (Exception error)
            {
                EngineLog.Exception(error, animator);
            }
        }

        calls.Clear();
    }

    public void Disable()
    {
        isDisabled = true;
        foreach (var behaviour in behaviours)
        {
            try
            {
                behaviour.OnDisabled();
            }
            catch (Exception error)
            {
                EngineLog.Exception(error, animator);
            }
        }
    }

    private void Call(in AnimatorCall call)
    {
        switch (call.Kind)
        {
            case AnimatorCallKind.StateEnter: call.Behaviour!.OnStateEnter(animator, call.State, call.Layer); break;
            case AnimatorCallKind.StateUpdate: call.Behaviour!.OnStateUpdate(animator, call.State, call.Layer); break;
            case AnimatorCallKind.StateExit: call.Behaviour!.OnStateExit(animator, call.State, call.Layer); break;
            case AnimatorCallKind.MachineEnter: call.Behaviour!.OnMachineEnter(animator); break;
            case AnimatorCallKind.MachineExit: call.Behaviour!.OnMachineExit(animator); break;
            default: ClipEventCalls.Call(animator, call.Event!); break;
        }
    }

    private void Add(AnimatorCallKind kind, BehaviourRange range, PlayingState state, int layer)
    {
        for (var i = range.Start; i < range.End; i++)
            if (placed[i] is { } behaviour) calls.Add(new AnimatorCall(kind, behaviour, state, layer));
    }

    // If one step covers several loops of the clip, its events are reported once for each loop. An event exactly at the end of the step
    // belongs to this step, not to the next one.
    private void AddEvents(StateRun run, int layer)
    {
        var isFirst = !run.HasAdvanced;
        run.HasAdvanced = true;
        if (run.Heaviest()?.Clip is not { Events.Length: > 0 } clip) return;
        double from = run.PreviousTime, to = run.Time;
        if (to < from) (from, to) = (to, from);
        var pass = clip.Loops ? Math.Floor(from) : 0.0;
        for (; pass <= to; pass++)
        {
            foreach (var clipEvent in clip.Events)
            {
                var time = pass + Math.Clamp(clipEvent.time / clip.Length, 0f, 1f);
                if ((time > from || (isFirst && time == from)) && time <= to)
                    calls.Add(new AnimatorCall(AnimatorCallKind.ClipEvent, null, run.Playing, layer, clipEvent));
            }

            if (!clip.Loops) break;
        }
    }
}
