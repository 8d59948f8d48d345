using System;
using System.Collections.Generic;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>
/// Attached to each state and state machine of an animator. Notifies code when the state begins, ends, or reaches a given progress.
/// </summary>
public sealed class AnimatorState : AnimatorBehaviour
{
    /// <summary>The name by which code finds this behaviour, usually that of its state.</summary>
    public string state = "";

    private readonly SafeAction stateEnter = new();
    private readonly SafeAction stateExit = new();
    private readonly SafeAction stateMachineEnter = new();
    private readonly SafeAction stateMachineExit = new();
    private List<NormalizedTimeSubscriber>? normalizedTimeSubscribers;
    private float previousTime;

    public event Action StateEnter
    {
        add => stateEnter.Subscribe(value);
        remove => stateEnter.Unsubscribe(value);
    }

    public event Action StateExit
    {
        add => stateExit.Subscribe(value);
        remove => stateExit.Unsubscribe(value);
    }

    public event Action StateMachineEnter
    {
        add => stateMachineEnter.Subscribe(value);
        remove => stateMachineEnter.Unsubscribe(value);
    }

    public event Action StateMachineExit
    {
        add => stateMachineExit.Subscribe(value);
        remove => stateMachineExit.Unsubscribe(value);
    }

    /// <summary>
    /// Calls back once per run of the state, when it reaches the given progress (0.5 is half its length). A progress of 0 is never
    /// reported.
    /// </summary>
    public void SubscribeNormalizedTime(float normalizedTime, Action<string, float> callback) =>
        (normalizedTimeSubscribers ??= []).Add(new NormalizedTimeSubscriber(normalizedTime, callback));

    public void UnsubScribeAll()
    {
        stateEnter.Clear();
        stateExit.Clear();
        stateMachineEnter.Clear();
        stateMachineExit.Clear();
        normalizedTimeSubscribers = null;
    }

    protected override void OnStateEnter(Animator animator, in PlayingState playing, int layer)
    {
        stateEnter.Invoke();
        previousTime = 0f;
    }

    protected override void OnMachineEnter(Animator animator)
    {
        stateMachineEnter.Invoke();
        previousTime = 0f;
    }

    protected override void OnStateExit(Animator animator, in PlayingState playing, int layer) => stateExit.Invoke();
    protected override void OnMachineExit(Animator animator) => stateMachineExit.Invoke();

    protected override void OnStateUpdate(Animator animator, in PlayingState playing, int layer)
    {
        if (normalizedTimeSubscribers is not { Count: > 0 } subscribers) return;
        var time = playing.NormalizedTime;
        // Iterated by index, because a callback may add subscribers.
        for (var i = 0; i < subscribers.Count; i++)
            if (subscribers[i].ShouldInvoke(previousTime, time)) subscribers[i].Invoke(state);
        previousTime = time;
    }

    protected override void OnDisabled() => UnsubScribeAll();

    /// <summary>A callback for a given progress of the state.</summary>
    public sealed record NormalizedTimeSubscriber(float time, Action<string, float>? callback)
    {
        public bool ShouldInvoke(float previousTime, float currentTime) => previousTime < time && time <= currentTime;
        public void Invoke(string sender) => callback?.Invoke(sender, time);
    }
}
