/*
 * Connects code to the states of an animator by name. At module load, a factory is installed that
 * makes an AnimatorState for a given name; the methods here later go through Animator.Behaviours
 * and subscribe the handler to those whose name matches. The shortcuts for single events lead to
 * AddStateListener, which leaves the choice of event to AddStateEventListener. The handlers are
 * held by the AnimatorState objects, which drop them when they are disabled, so they must be added
 * again after the animator gets another controller.
 */
using System;
using System.Runtime.CompilerServices;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>
/// Subscribes to an animator's states by name. Every state, state machine and layer with that name is included. If there is none, the
/// methods log an error and return false.
/// </summary>
public static class AnimatorStateExtensions
{
    /// <summary>
    /// Selects the AnimatorState event to subscribe to. AddStateEventListener returns false for an
    /// undefined value and subscribes nothing.
    /// </summary>
    public enum StateEvent
    {
        Enter = 0,
        Exit = 1,
        MachineEnter = 2,
        MachineExit = 3,
    }

    // Runs when the module is loaded, so that all animators get these listeners, no matter which code creates the first animator
    // controller.
#pragma warning disable CA2255
    [ModuleInitializer]
    internal static void OfferListeners() => AnimatorController.NameListener = static name => new AnimatorState { state = name };
#pragma warning restore CA2255

    public static bool AddStateEnterListener(this Animator animator, string state, Action handler) =>
        animator.AddStateListener(state, handler, StateEvent.Enter);
    public static bool AddStateExitListener(this Animator animator, string state, Action handler) =>
        animator.AddStateListener(state, handler, StateEvent.Exit);
    public static bool AddStateMachineEnterListener(this Animator animator, string state, Action handler) =>
        animator.AddStateListener(state, handler, StateEvent.MachineEnter);
    public static bool AddStateMachineExitListener(this Animator animator, string state, Action handler) =>
        animator.AddStateListener(state, handler, StateEvent.MachineExit);

    /// <summary>
    /// Goes on after the first match, so a handler runs separately for each state or layer that
    /// shares the name. Reading Behaviours creates the playback if needed, so listeners can be
    /// added before the animator has started.
    /// </summary>
    public static bool AddStateListener(this Animator animator, string state, Action handler, StateEvent stateEvent)
    {
        var added = false;
        foreach (var behaviour in animator.Behaviours)
            if (behaviour is AnimatorState found && found.state == state) added |= found.AddStateEventListener(handler, stateEvent);
        return added || Miss(animator, state);
    }

    public static bool AddStateEventListener(this AnimatorState animatorState, Action handler, StateEvent stateEvent)
    {
        switch (stateEvent)
        {
            case StateEvent.Enter: animatorState.StateEnter += handler; return true;
            case StateEvent.Exit: animatorState.StateExit += handler; return true;
            case StateEvent.MachineEnter: animatorState.StateMachineEnter += handler; return true;
            case StateEvent.MachineExit: animatorState.StateMachineExit += handler; return true;
            default: return false;
        }
    }

    /// <summary>
    /// The handler gets the state's name and the requested progress, not the current one: for 0.5,
    /// an update that moves from 0.45 to 0.55 passes 0.5.
    /// </summary>
    public static bool AddStateNormalizedTimeListener(this Animator animator, string state, float normalizedTime,
        Action<string, float> handler)
    {
        var added = false;
        foreach (var behaviour in animator.Behaviours)
        {
            if (behaviour is not AnimatorState found || found.state != state) continue;
            found.SubscribeNormalizedTime(normalizedTime, handler);
            added = true;
        }

        return added || Miss(animator, state);
    }

    /// <summary>
    /// If several match, the first in the order of Behaviours is returned, so a lower layer wins. A
    /// miss gives null without a log entry.
    /// </summary>
    public static AnimatorState? GetAnimatorState(this Animator animator, string state)
    {
        foreach (var behaviour in animator.Behaviours)
            if (behaviour is AnimatorState found && found.state == state) return found;
        return null;
    }

    /// <summary>
    /// Drops the handlers of all subscribers, not only the caller's, including those for a given
    /// progress. Behaviours of other types are skipped.
    /// </summary>
    public static void RemoveStateListeners(this Animator animator)
    {
        foreach (var behaviour in animator.Behaviours) (behaviour as AnimatorState)?.UnsubScribeAll();
    }

    // Without a controller there are no states, so a missing one isn't an error.
    private static bool Miss(Animator animator, string state)
    {
        if (animator.Controller is not null)
            EngineLog.Warning(
                $"A listener is registered for \"{state}\", but the animator {animator.Name} has no state, state machine or "
                + "layer of that name.", animator);
        // The result is the same with or without a warning, so that callers can return it directly
        // as their own failure.
        return false;
    }
}
