using System;
using System.Collections.Generic;

/// <summary>Stores the hero's current states and calls handlers when they change.</summary>
public sealed partial class PlayerManager
{
    private readonly List<StateHandlers> stateHandlers = [];
    private PlayerState state;

    public static PlayerState State => Instance.state;

    /// <summary>
    /// Whether the hero has no active state, isn't moved by the player, and plays his normal standing or walking animation.
    /// </summary>
    public static bool IsIdle => PlayerExists && State == PlayerState.None && !InputManager.PrimaryVelocityActive
        && (Instance.isInLocomotionState || Instance.isInIdleState);

    /// <summary>Enters a state and ends all incompatible ones.</summary>
    public static void AddState(PlayerState state) => Instance.ChangeState(state);

    public static void RemoveState(PlayerState state) => Instance.SetState(State.RemoveState(state));
    public static void RemoveAllStates() => Instance.ChangeState(PlayerState.None);

    /// <summary>
    /// Enters a state that was saved. Keeps the other saved states, because the hero was in all of them at the same time.
    /// </summary>
    internal static void RestoreState(PlayerState state) => Instance.SetState(State.AddState(state));

    /// <summary>Returns true if all given states are active.</summary>
    public static bool InState(PlayerState state) => State.IsAll(state);

    /// <summary>
    /// Subscribes a handler to changes of the hero's states. If several states are given, it is called only when all of them change at
    /// once; if none is given, at every change. It receives the new and the previous states. Returns false if it was already subscribed.
    /// </summary>
    public static bool SubscribeStateHandler(Action<PlayerState, PlayerState> handler, params PlayerState[] states)
    {
        if (!PlayerExists) return false;
        var key = PlayerStateExtensions.OrCombine(states);
        var known = Instance.Find(key);
        if (known is null) Instance.stateHandlers.Add(known = new StateHandlers(key));
        return known.Add(handler);
    }

    /// <summary>Unsubscribes a handler from all states. Returns true if it was subscribed.</summary>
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

        // The count is read only once, so that handlers added during this loop aren't called before the next change.
        for (int i = 0, count = stateHandlers.Count; i < count; i++)
            if ((state ^ previous).IsAll(stateHandlers[i].Key)) stateHandlers[i].Call(state, previous);
    }

    private StateHandlers? Find(PlayerState key) => stateHandlers.Find(known => known.Key == key);

    /// <summary>
    /// The handlers for one combination of states. Handlers can be added and removed while the others are being called, because a delegate
    /// is immutable.
    /// </summary>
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
