using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>
/// The game's tween. Moves a value between 0 and 1 at constant speed, applies an easing curve and passes the result to the controlled
/// objects. Saved by the component that owns it.
/// </summary>
public sealed class TInterpolator : Component, ITInterpolatee
{
    public ExtendedCurve interpolationIn = new();
    public float durationIn;
    public ExtendedCurve interpolationOut = new();
    public float durationOut;
    public bool autoReverseOnForwardCompletion;
    public bool autoReverseOnBackwardsCompletion;
    public bool setTAtStart = true;
    public AnimatorUpdateMode timeMode;
    public float t;
    public Component?[] interpolateeBehaviours = [];

    private readonly SafeAction<TInterpolator, TInterpolatorState> onStateChanged = new();
    private readonly List<ITInterpolatee> interpolatees = [];
    private float targetT;
    private TInterpolatorState state;
    private bool initialized;

    public event Action<TInterpolator, TInterpolatorState> OnStateChanged
    {
        add => onStateChanged.Subscribe(value);
        remove => onStateChanged.Unsubscribe(value);
    }

    public float T
    {
        get => t;
        set => SetT(value);
    }

    public TInterpolatorState State
    {
        get => state;
        private set
        {
            if (state == value) return;
            state = value;
            onStateChanged.Invoke(this, value);

            // An event handler may have sent the tween to another target.
            if (state != value) return;
            if (value == TInterpolatorState.ForwardReached && autoReverseOnForwardCompletion) SetTarget(0f);
            else if (value == TInterpolatorState.BackwardsReached && autoReverseOnBackwardsCompletion) SetTarget(1f);
        }
    }

    public bool IsMoving => t != targetT;
    public bool IsTargetForward => targetT >= t;
    public ExtendedCurve Curve => IsTargetForward ? interpolationIn : interpolationOut;
    public float Speed => 1f / (IsTargetForward ? durationIn : durationOut);

    public float DeltaTime => timeMode switch
    {
        AnimatorUpdateMode.Unscaled => Time.UnscaledDelta,
        AnimatorUpdateMode.Physics => Time.PhysicsStep,
        _ => Time.Delta,
    };

    /// <summary>Starts moving the value towards 0 or 1.</summary>
    public void SetTarget(float target)
    {
        Initialize();
        if (target == targetT) return;
        targetT = target;
        if (target == t) Arrive();
        else State = target > t ? TInterpolatorState.MovingForward : TInterpolatorState.MovingBackwards;
    }

    /// <summary>Sets the tween to a value immediately and stops it there.</summary>
    public void SetT(float value)
    {
        Initialize();
        float from = t, target = targetT;
        if (value == from && value == target) return;
        t = targetT = value;
        Push();
        if (from != target && value == target) Arrive();
        else State = TInterpolatorState.Stopped;
    }

    /// <summary>Changes the value without updating the controlled objects or raising events.</summary>
    public void SetTRaw(float value) => t = value;

    public void Stop()
    {
        Initialize();
        SetT(t);
    }

    public void AddInterpolatee(ITInterpolatee interpolatee) => interpolatees.Add(interpolatee);

    public void Initialize()
    {
        if (initialized) return;
        initialized = true;
        foreach (var behaviour in interpolateeBehaviours)
        {
            if (!behaviour.Exists()) continue;
            if ((behaviour as ITInterpolatee ?? behaviour.Get<ITInterpolatee>()) is { } interpolatee) interpolatees.Add(interpolatee);
            else this.Error("{0} is not and does not contain an interpolatee.", behaviour);
        }

        targetT = t;
    }

    protected override void OnCreated() => Initialize();

    protected override void OnStart()
    {
        if (setTAtStart) Push();
    }

    protected override void OnFrame()
    {
        if (timeMode != AnimatorUpdateMode.Physics) Advance();
    }

    protected override void OnPhysicsStep()
    {
        if (timeMode == AnimatorUpdateMode.Physics) Advance();
    }

    /// <summary>Saves the tween as a byte with flags. The progress and the target are only added as floats if they aren't 0 or 1.</summary>
    public void GetState(IWriter writer)
    {
        byte pack = 0;
        pack = BooleanPacker.Set(pack, 0, IsEnd(t));
        pack = BooleanPacker.Set(pack, 1, t != 0f);
        pack = BooleanPacker.Set(pack, 2, IsMoving);
        pack = BooleanPacker.Set(pack, 3, IsEnd(targetT));
        pack = BooleanPacker.Set(pack, 4, targetT != 0f);
        pack = BooleanPacker.Set(pack, 5, 3, (byte)state);
        writer.Write(pack);
        if (!IsEnd(t)) writer.Write(t);
        if (IsMoving && !IsEnd(targetT)) writer.Write(targetT);
    }

    public void SetState(IReader reader)
    {
        Initialize();
        var pack = reader.ReadByte();
        t = BooleanPacker.Get(pack, 0) ? End(BooleanPacker.Get(pack, 1)) : reader.ReadSingle();
        if (!BooleanPacker.Get(pack, 2)) targetT = t;
        else targetT = BooleanPacker.Get(pack, 3) ? End(BooleanPacker.Get(pack, 4)) : reader.ReadSingle();
        state = (TInterpolatorState)BooleanPacker.Get(pack, 5, 3);
        Push();
    }

    private static bool IsEnd(float value) => value is 0f or 1f;
    private static float End(bool isForward) => isForward ? 1f : 0f;

    private void Advance()
    {
        var delta = DeltaTime;
        // Even with a duration of 0, the tween reaches its target only in a frame in which time passes.
        if (t == targetT || delta <= 0f) return;
        var step = delta * Speed;
        if (MathF.Abs(targetT - t) <= step) t = targetT;
        else t += targetT > t ? step : -step;
        Push();
        if (t == targetT) Arrive();
    }

    // There are separate states for a tween that has reached 0 or 1. A tween that has reached any other target counts as stopped.
    private void Arrive() => State = t switch
    {
        1f => TInterpolatorState.ForwardReached,
        0f => TInterpolatorState.BackwardsReached,
        _ => TInterpolatorState.Stopped,
    };

    // If one controlled object fails, the tween and the other objects must still reach their target.
    private void Push()
    {
        var eased = Curve.Get(t);
        for (var i = 0; i < interpolatees.Count; i++)
        {
            var driven = interpolatees[i];
            if (!Liveness.IsAlive(driven)) continue;
            try
            {
                driven.T = eased;
            }
            catch (Exception error)
            {
                EngineLog.Exception(error, driven);
            }
        }
    }
}
