/*
 * Converts the animator's progress on layer 0 into seconds on the dodge curve and samples it
 * there, now or some seconds ahead. With a duration of 0.6, progress 0.5 and offset 0.1 give 0.4,
 * still dodging; offset 0.4 gives 0.7, which is past the end.
 */
using System;
using Engine;

/// <summary>Predicts the hero's movement during a dodge.</summary>
public sealed partial class PlayerDodgePrediction : Component
{
    public Animator animator = null!;

    /// <summary>The name hash of the animator's dodge state.</summary>
    public int stateHash;

    public DodgePositionCurve curve = new();

    public float GetTargetAnimationTime(float timeOffset) => animator.GetCurrentState(0).NormalizedTime * curve.duration + timeOffset;
    public bool IsDodgingAt(float timeOffset) =>
        animator.GetCurrentState(0).NameHash == stateHash && GetTargetAnimationTime(timeOffset) < curve.duration;
    public Vector3 GetLocalOffsetAtTime(float timeOffset) => curve.GetPosition(GetTargetAnimationTime(timeOffset));
    public Vector3 GetLocalDodgeOffset(float fromTimeOffset, float toTimeOffset) =>
        GetLocalOffsetAtTime(toTimeOffset) - GetLocalOffsetAtTime(fromTimeOffset);
}
