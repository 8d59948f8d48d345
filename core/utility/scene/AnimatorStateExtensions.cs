using System;
using System.Runtime.CompilerServices;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Listens to an animator's states by name. Every state, machine and layer of that name
/// takes part; when there is none, it is false and the log says so, since nothing else joins rules and clips.</summary>
public static class AnimatorStateExtensions
{
    /// <summary>What happens to a state.</summary>
    public enum StateEvent
    {
        Enter = 0,
        Exit = 1,
        MachineEnter = 2,
        MachineExit = 3,
    }

    // Every animator is to have listeners, whoever plans its controller first, so this cannot wait for a call.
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

    public static AnimatorState? GetAnimatorState(this Animator animator, string state)
    {
        foreach (var behaviour in animator.Behaviours)
            if (behaviour is AnimatorState found && found.state == state) return found;
        return null;
    }

    public static void RemoveStateListeners(this Animator animator)
    {
        foreach (var behaviour in animator.Behaviours) (behaviour as AnimatorState)?.UnsubScribeAll();
    }

    // An animator that plays nothing yet has nothing to tell.
    private static bool Miss(Animator animator, string state)
    {
        if (animator.Controller is not null)
            EngineLog.Warning($"Somebody waits for \"{state}\": {animator.Name} has no state, machine or layer of that name.", animator);
        return false;
    }
}
