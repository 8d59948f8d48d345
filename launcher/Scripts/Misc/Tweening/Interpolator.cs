using System;
using System.Collections.Generic;
using System.Threading.Tasks;
using Engine;

namespace Quenby.Launcher;

/// <summary>
/// Animates a value between 0 and 1 in real time, with easing, and passes it to its targets. While the object is inactive, the animation
/// and the tasks that wait for it pause.
/// </summary>
public sealed class Interpolator : Component, IDisposable
{
    [Serialized] internal Interpolation interpolationIn = Interpolation.CircularEaseIn;
    [Serialized] internal float durationIn = 0.1f;
    [Serialized] internal Interpolation interpolationOut = Interpolation.CircularEaseOut;
    [Serialized] internal float durationOut = 0.1f;

    /// <summary>
    /// The components to which the value is passed. If one isn't an <see cref="IInterpolatee"/>, the one on the same object is used.
    /// </summary>
    [Serialized] internal List<Component?> interpolateeBehaviours = [];

    [Serialized] private InterpolatorState state;
    private readonly List<IInterpolatee> interpolatees = [];
    private bool initialized;
    private float t;
    private float targetT;
    private TaskCompletionSource<bool>? tcs;

    public event Action<Interpolator, InterpolatorState>? OnStateChanged;

    public InterpolatorState State
    {
        get => state;
        private set
        {
            if (state == value) return;
            state = value;
            OnStateChanged?.Invoke(this, value);
            if (value is not (InterpolatorState.ForwardReached or InterpolatorState.BackwardsReached)) return;
            var isForward = value == InterpolatorState.ForwardReached;
            var waiting = tcs;
            tcs = null;
            waiting?.SetResult(isForward);
            // The final value is only set if the state hasn't changed, because code that was waiting for the end of the animation may have
            // started a new one.
            if (state == value) SetT(isForward ? 1f : 0f);
        }
    }

    public bool IsMoving => t != targetT;
    public bool IsTargetForward => t <= targetT;
    public Interpolation Curve => IsTargetForward ? interpolationIn : interpolationOut;
    public float Speed => 1f / (IsTargetForward ? durationIn : durationOut);
    public float DeltaTime => Time.UnscaledDelta;

    public void Initialize()
    {
        if (initialized) return;
        initialized = true;
        foreach (var behaviour in interpolateeBehaviours)
            if ((behaviour.OrNull() as IInterpolatee ?? behaviour.OrNull()?.Get<IInterpolatee>()) is { } driven) interpolatees.Add(driven);
        targetT = t;
    }

    public void AddInterpolatee(IInterpolatee interpolatee) => interpolatees.Add(interpolatee);

    /// <summary>Sets the value without animation.</summary>
    public void SetT(float value)
    {
        Initialize();
        float from = t, target = targetT;
        if (value == from && value == target) return;
        t = targetT = value;
        Push();
        if (from == target || value != target) State = InterpolatorState.Stopped;
        else Arrive(from <= target);
    }

    public Task<bool> SetTarget(bool active) => SetTarget(active ? 1f : 0f);

    /// <summary>
    /// Starts an animation to the given value. The returned task completes when the animation ends, even if its target has been changed
    /// meanwhile. Its result is true if the animation ended at 1.
    /// </summary>
    public Task<bool> SetTarget(float target)
    {
        Initialize();
        if (target == targetT && t == targetT) return Task.FromResult(target > 0f);
        var arrival = (tcs ??= new TaskCompletionSource<bool>()).Task;
        targetT = target;
        if (t == target) Arrive(target > 0f);
        else State = target >= t ? InterpolatorState.MovingForward : InterpolatorState.MovingBackwards;
        return arrival;
    }

    /// <summary>Stops at the current value. Waiting tasks wait for the end of the next animation.</summary>
    public void Stop()
    {
        Initialize();
        SetT(t);
    }

    public void Dispose() => SetT(0f);

    protected override void OnCreated() => Initialize();
    protected override void OnStart() => Push();

    protected override void OnFrame()
    {
        if (t == targetT || DeltaTime <= 0f) return;
        var isForward = IsTargetForward;
        var step = DeltaTime * Speed;
        if (MathF.Abs(targetT - t) <= step) t = targetT;
        else t += isForward ? step : -step;
        Push();
        if (t == targetT) Arrive(isForward);
    }

    private void Arrive(bool isForward) => State = isForward ? InterpolatorState.ForwardReached : InterpolatorState.BackwardsReached;

    private void Push()
    {
        var eased = Interpolate.Get(Curve, t);
        foreach (var driven in interpolatees)
            if (Liveness.IsAlive(driven)) driven.T = eased;
    }
}
