using System;
using System.Collections.Generic;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Stands on each state and machine of an animator: tells code when it begins, ends, or has played so far.</summary>
public sealed class AnimatorState : AnimatorBehaviour
{
    /// <summary>The name by which code finds this behaviour, as a rule its state's.</summary>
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

    /// <summary>Calls once in each run of the state, when it has played this far: 0.5 is half its
    /// length. Time 0 is never reported.</summary>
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
        // By index: a listener may add others.
        for (var i = 0; i < subscribers.Count; i++)
            if (subscribers[i].ShouldInvoke(previousTime, time)) subscribers[i].Invoke(state);
        previousTime = time;
    }

    protected override void OnDisabled() => UnsubScribeAll();

    /// <summary>Who wants to know that the state has played so far.</summary>
    public sealed record NormalizedTimeSubscriber(float time, Action<string, float>? callback)
    {
        public bool ShouldInvoke(float previousTime, float currentTime) => previousTime < time && time <= currentTime;
        public void Invoke(string sender) => callback?.Invoke(sender, time);
    }
}
