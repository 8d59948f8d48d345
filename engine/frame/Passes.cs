/*
 * Sorts components into one list per callback type and decides from which pass on each of them is
 * called. Register adds a component to the lists whose callbacks it overrides and queues its start
 * callback if that is still due. StartOutstanding works off this queue, so GameLoop calls it
 * before the physics loop, the frame pass and the after-frame pass. All kinds of pass share one
 * counter, and a list skips components whose RunsFrom is above it.
 */
using System;
using System.Collections.Generic;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Calls the start, physics, frame and after-frame callbacks of all components.</summary>
internal static class Passes
{
    private static readonly PassList<FramePass> Frames = new();
    private static readonly PassList<PhysicsStepPass> PhysicsSteps = new();
    private static readonly PassList<AfterFramePass> AfterFrames = new();
    private static readonly PassList<ImmediateDrawPass> ImmediateDraws = new();
    private static readonly List<Component> Starting = [];
    /// <summary>
    /// Number of the latest pass, counted over all kinds of pass and not per frame. A component
    /// enabled during pass 7 gets RunsFrom 8, so the list being run skips it and pass 8 can call
    /// it, whatever its kind.
    /// </summary>
    private static long pass;

    static Passes() => CleanStart.Register(Reset);

    /// <summary>Called when a component is enabled. It receives callbacks from the next pass on, after its start callback.</summary>
    public static void Register(Component component)
    {
        var overrides = CallbackMap.Of(component.GetType());
        // Without a start callback there is nothing to wait for, so the branch below sets the
        // first pass at once.
        if ((overrides & Callbacks.Start) == 0) component.life.Started = true;
        if (component.life.Started)
        {
            component.life.RunsFrom = pass + 1;
        }
        else if (!component.life.StartPending)
        {
            component.life.StartPending = true;
            Starting.Add(component);
        }

        // A component that is enabled again is still in the lists. Adding it twice would double
        // its callbacks.
        if (component.life.Listed) return;
        component.life.Listed = true;
        if ((overrides & Callbacks.Frame) != 0) Frames.Add(component);
        if ((overrides & Callbacks.PhysicsStep) != 0) PhysicsSteps.Add(component);
        if ((overrides & Callbacks.AfterFrame) != 0) AfterFrames.Add(component);
        if ((overrides & Callbacks.ImmediateDraw) != 0) ImmediateDraws.Add(component);
    }

    /// <summary>Removes a destroyed component from the lists.</summary>
    public static void Forget(Component component)
    {
        if (!component.life.Listed) return;
        var overrides = CallbackMap.Of(component.GetType());
        // Only marks the lists. Each one drops destroyed members at the start of its next run, so
        // a component can be destroyed while a list is being run.
        if ((overrides & Callbacks.Frame) != 0) Frames.SomeoneLeft();
        if ((overrides & Callbacks.PhysicsStep) != 0) PhysicsSteps.SomeoneLeft();
        if ((overrides & Callbacks.AfterFrame) != 0) AfterFrames.SomeoneLeft();
        if ((overrides & Callbacks.ImmediateDraw) != 0) ImmediateDraws.SomeoneLeft();
    }

    public static void StartOutstanding()
    {
        // Components activated by a start callback are started in the next call.
        var count = Starting.Count;
        if (count == 0) return;
        CollectionsMarshal.AsSpan(Starting).Sort(static (a, b) => a.InstanceId.CompareTo(b.InstanceId));
        for (var i = 0; i < count; i++)
        {
            var component = Starting[i];
            // Cleared before the checks, so that Register can queue a component again if it is
            // skipped here because it was disabled.
            component.life.StartPending = false;
            if (component.life.Started || !component.life.Running || component.IsDestroyed) continue;
            // Set before the call, so that a callback that disables and re-enables its component
            // doesn't queue a second start.
            component.life.Started = true;
            Guard.Call(component, static c =>
            {
                c.OnStart();
                if (!c.IsDestroyed && c.Object.ActiveInHierarchy && c.OnStartRoutine() is { } routine) c.StartRoutine(routine);
            });
            // If the start callback disabled the component, RunsFrom is left to Register when it
            // is enabled again.
            if (component.life.Running && !component.IsDestroyed) component.life.RunsFrom = pass + 1;
        }

        // Removes only the entries handled above. With 3 waiting and 1 added by a callback, the
        // added one moves from index 3 to 0.
        Starting.RemoveRange(0, count);
    }

    public static void RunPhysicsStep() => PhysicsSteps.Run(++pass);
    public static void RunFrame() => Frames.Run(++pass);
    public static void RunAfterFrame() => AfterFrames.Run(++pass);
    public static void RunImmediateDraw() => ImmediateDraws.Run(++pass);

    private static void Reset()
    {
        Frames.Clear();
        PhysicsSteps.Clear();
        AfterFrames.Clear();
        ImmediateDraws.Clear();
        Starting.Clear();
        pass = 0;
    }

    private readonly struct FramePass : IPass
    {
        public static void Call(Component component) => component.OnFrame();
    }

    private readonly struct PhysicsStepPass : IPass
    {
        public static void Call(Component component) => component.OnPhysicsStep();
    }

    private readonly struct ImmediateDrawPass : IPass
    {
        public static void Call(Component component) => component.OnImmediateDraw();
    }

    private readonly struct AfterFramePass : IPass
    {
        public static void Call(Component component) => component.OnAfterFrame();
    }
}
