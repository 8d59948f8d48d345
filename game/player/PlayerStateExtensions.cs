using System;
using System.Collections.Generic;

public static class PlayerStateExtensions
{
    /// <summary>
    /// For each state, the other states that may stay active when it is entered. Not symmetric: entering Waiting keeps Attacking, but
    /// entering Attacking ends Waiting.
    /// </summary>
    private static readonly Dictionary<PlayerState, PlayerState> VALID_SUBSTATES = new()
    {
        [PlayerState.None] = PlayerState.None,
        [PlayerState.Walking] = PlayerState.Carrying,
        [PlayerState.Jumping] = PlayerState.Walking | PlayerState.Waiting,
        [PlayerState.Carrying] = PlayerState.None,
        [PlayerState.AutoWalking] = PlayerState.None,
        [PlayerState.BezierWalking] = PlayerState.None,
        [PlayerState.Attacking] = PlayerState.Walking,
        [PlayerState.KnockedBack] = PlayerState.None,
        [PlayerState.Waiting] = PlayerState.Jumping | PlayerState.Carrying | PlayerState.AutoWalking | PlayerState.Attacking
            | PlayerState.KnockedBack | PlayerState.BezierWalking,
        [PlayerState.Interacting] = PlayerState.None,
        [PlayerState.Dodging] = PlayerState.Walking | PlayerState.Pushed,
        [PlayerState.Sliding] = PlayerState.None,
        [PlayerState.Dying] = PlayerState.None,
        [PlayerState.Pushed] = PlayerState.Walking | PlayerState.Attacking | PlayerState.Waiting | PlayerState.Dodging,
        [PlayerState.All] = PlayerState.All,
    };

    /// <summary>
    /// Enters a state: returns this state together with those current states that are compatible with it. The new state must be a single
    /// state, None or All.
    /// </summary>
    public static PlayerState ChangeState(this PlayerState mask, PlayerState mainState) => mainState | (mask & VALID_SUBSTATES[mainState]);

    /// <summary>Adds a state without checking its compatibility.</summary>
    public static PlayerState AddState(this PlayerState mask, PlayerState state) => mask | state;

    public static PlayerState RemoveState(this PlayerState mask, PlayerState state) => mask & ~state;

    public static bool IsAll(this PlayerState mask, PlayerState state) => (state & ~mask) == 0;

    public static bool IsAll(this PlayerState mask, PlayerState state, params ReadOnlySpan<PlayerState> states) =>
        IsAll(mask, state | Combine(states));

    public static bool IsAny(this PlayerState mask, params ReadOnlySpan<PlayerState> states) => (mask & Combine(states)) != 0;

    public static PlayerState OrCombine(params PlayerState[] playerStates) => Combine(playerStates);

    public static PlayerState AndCombine(params PlayerState[] playerStates)
    {
        var common = PlayerState.All;
        foreach (var state in playerStates) common &= state;
        return common;
    }

    private static PlayerState Combine(ReadOnlySpan<PlayerState> states)
    {
        var all = PlayerState.None;
        foreach (var state in states) all |= state;
        return all;
    }
}
