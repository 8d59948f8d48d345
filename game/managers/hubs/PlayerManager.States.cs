using System;
using System.Collections.Generic;

/// <summary>What the hero is doing, and who hears when that changes.</summary>
public sealed partial class PlayerManager
{
    private readonly List<StateHandlers> stateHandlers = [];
    private PlayerState state;

    public static PlayerState State => Instance.state;

    /// <summary>Nothing holds him and nothing moves him, the player included.</summary>
    public static bool IsIdle => PlayerExists && State == PlayerState.None && !InputManager.PrimaryVelocityActive
        && (Instance.isInLocomotionState || Instance.isInIdleState);

    /// <summary>Enters one state; those that don't go with it end.</summary>
    public static void AddState(PlayerState state) => Instance.ChangeState(state);

    public static void RemoveState(PlayerState state) => Instance.SetState(State.RemoveState(state));
    public static void RemoveAllStates() => Instance.ChangeState(PlayerState.None);

    /// <summary>True when all the given flags are set.</summary>
    public static bool InState(PlayerState state) => State.IsAll(state);

    /// <summary>
    /// The handler hears the new flags and the old ones, whenever all the named states have come or gone in one change; without
    /// any name, at every change. False when it listens to them already.
    /// </summary>
    public static bool SubscribeStateHandler(Action<PlayerState, PlayerState> handler, params PlayerState[] states)
    {
        if (!PlayerExists) return false;
        var key = PlayerStateExtensions.OrCombine(states);
        var known = Instance.Find(key);
        if (known is null) Instance.stateHandlers.Add(known = new StateHandlers(key));
        return known.Add(handler);
    }

    /// <summary>True when it was listening to anything.</summary>
    public static bool UnsubscribeHandler(Action<PlayerState, PlayerState> handler)
    {
        var wasListening = false;
        if (Single.Current is { } manager)
            foreach (var known in manager.stateHandlers) wasListening |= known.Remove(handler);
        return wasListening;
    }

    public static bool UnsubscribeHandler(Action<PlayerState, PlayerState> handler, params PlayerState[] states) =>
        Single.Current?.Find(PlayerStateExtensions.OrCombine(states))?.Remove(handler) == true;

    public void ChangeState(PlayerState state) => SetState(this.state.ChangeState(state));

    public void SetState(PlayerState state)
    {
        var previous = this.state;
        if (state == previous) return;
        this.state = state;

        // Whoever subscribes to something new in here hears the next change.
        for (int i = 0, count = stateHandlers.Count; i < count; i++)
            if ((state ^ previous).IsAll(stateHandlers[i].Key)) stateHandlers[i].Call(state, previous);
    }

    private StateHandlers? Find(PlayerState key) => stateHandlers.Find(known => known.Key == key);

    /// <summary>Everyone who listens to one combination of states. A delegate stays as it is while it is being called.</summary>
    private sealed class StateHandlers(PlayerState key)
    {
        private Action<PlayerState, PlayerState>? handlers;

        public PlayerState Key => key;

        public bool Add(Action<PlayerState, PlayerState> handler)
        {
            if (handlers is not null && Array.IndexOf(handlers.GetInvocationList(), handler) >= 0) return false;
            handlers += handler;
            return true;
        }

        public bool Remove(Action<PlayerState, PlayerState> handler)
        {
            var before = handlers;
            handlers -= handler;
            return handlers != before;
        }

        public void Call(PlayerState state, PlayerState previous) => handlers?.Invoke(state, previous);
    }
}
