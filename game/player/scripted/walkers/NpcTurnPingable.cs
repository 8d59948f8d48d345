/*
 * Turns a character towards a target by driving an animator parameter and applying the resulting
 * animation movement to him. Pings set Active, and the work happens in OnAnimatorMoved after each
 * animation step: apply the movement, adjust the turning speed, then check the angle. Reaching the
 * target or switching off leads to DeactivatedSmooth, in which the speed falls to zero before the
 * state becomes Deactivated. The flag targetReached selects which of the two angle thresholds
 * applies.
 */
using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>
/// Turns a character on the spot until he faces a target. His animations rotate him; an animator parameter sets their speed.
/// </summary>
public sealed class NpcTurnPingable : PingableStateBehaviour
{
    public ControlledTransform controlledTransform = null!;

    /// <summary>The part of the animation's movement that is applied to the character.</summary>
    public ControlledTransform.AnimatorTransformType animatorInfluence = ControlledTransform.AnimatorTransformType.PositionAndRotation;

    public ControlledAnimator animator = null!;

    /// <summary>The animator parameter for turning: -1 for one side, 1 for the other.</summary>
    public string animatorRotationSpeedParameterName = "TurnOnSpot";
    /// <summary>
    /// Change of the animator parameter per second. At 5, it takes 0.2 seconds to go from 0 to 1.
    /// </summary>
    public float rotationSpeedAcceleration = 5f;
    public float rotationSpeedDecceleration = 5f;
    /// <summary>
    /// Its numeric value is multiplied by the side of the target, so it determines which sign of
    /// the parameter turns the character towards it.
    /// </summary>
    public MovementDirection directionOffset = MovementDirection.Back;
    public Transform faceTarget = null!;

    /// <summary>
    /// Angle to the target, in degrees, below which the character stops turning. The character turns again when the angle exceeds
    /// <see cref="faceTargetMovedAngleThreshold"/>.
    /// </summary>
    public float faceTargetReachedAngleThreshold = 5f;
    public float faceTargetMovedAngleThreshold = 10f;
    public BehaviourTriggerCollection onReached = new("On Reached");

    /// <summary>If false, the character keeps following the target.</summary>
    public bool deactivateOnTargetReached = true;

    private int animatorRotationSpeedParameter;
    private bool targetReached;
    private TurnState state;

    /// <summary>Turning states. Saves store the numeric values.</summary>
    public enum TurnState
    {
        Deactivated = 0,

        /// <summary>Turning has been switched off, but the character still rotates and slows down to a stop.</summary>
        DeactivatedSmooth = 1,
        Activated = 2,
    }

    /// <summary>
    /// False as soon as the slowdown begins, although the character may still rotate. Switching on
    /// clears targetReached, so that the narrower threshold applies, and tells the receivers that
    /// the target isn't reached. Switching off only has an effect while turning is activated.
    /// </summary>
    public bool Active
    {
        get => state == TurnState.Activated;
        set
        {
            if (value)
            {
                (targetReached, state) = (false, TurnState.Activated);
                onReached.Invoke(this, false, 0f);
            }
            else if (Active)
            {
                state = TurnState.DeactivatedSmooth;
            }
        }
    }

    public Vector3 TargetDirection => faceTarget.Position - controlledTransform.Position;

    /// <summary>Horizontal angle in degrees from the character's direction to the target.</summary>
    public float SignedTargetAngleDistance =>
        Angles.ToDegrees(VectorUtility.SignedAngle(controlledTransform.Forward.xz().Normalized, TargetDirection.xz().Normalized));

    public float TargetAngleDistance => MathF.Abs(SignedTargetAngleDistance);
    public override IEnumerable<IActivationNode> Receivers => onReached.Receivers;

    /// <summary>
    /// Two thresholds keep the character from starting and stopping repeatedly near the limit. With
    /// 5 and 10 degrees, an angle of 7 is too large for a character who is still turning, but small
    /// enough for one who has already reached the target.
    /// </summary>
    private bool FacesTarget => TargetAngleDistance < (targetReached ? faceTargetMovedAngleThreshold : faceTargetReachedAngleThreshold);

    protected override void OnEdited()
    {
        faceTargetReachedAngleThreshold = MathF.Max(faceTargetReachedAngleThreshold, 0f);
        // The second threshold must not be below the first. With 5 and 3, an angle of 4 would
        // count as reached and not reached in turn.
        faceTargetMovedAngleThreshold = MathF.Max(faceTargetMovedAngleThreshold, faceTargetReachedAngleThreshold);
    }

    protected override void OnEnabled()
    {
        if (FindProblem() is not { } problem) return;
        this.Error("{0}", problem);
        // OnAnimatorMoved does nothing while the component is disabled, so the missing references
        // aren't used there.
        Enabled = false;
    }

    protected override void OnStart()
    {
        base.OnStart();
        animator.OnAnimatorMove += OnAnimatorMoved;
        animatorRotationSpeedParameter = NameHash.Of(animatorRotationSpeedParameterName);
        ActivatableManager.RegisterSender(this);
    }

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None or PingParameterType.Bool;

    /// <summary>
    /// A Bool ping sets the state, a ping without parameter toggles it. During the slowdown Active
    /// is false, so a toggle starts the turning again.
    /// </summary>
    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter) =>
        Active = parameter.parameterType == PingParameterType.Bool ? parameter.boolParameter : !Active;

    public override void Propagate() => onReached.Propagate(this, Active && targetReached, 0f);

    private string? FindProblem()
    {
        if (!animator.Exists() || !controlledTransform.Exists())
            return "The character can't turn, because the field \"animator\" or \"controlledTransform\" isn't set.";
        // Hashes the name here, because the field with the hash is only filled in OnStart.
        if (!animator.HasParameter(NameHash.Of(animatorRotationSpeedParameterName)))
            return $"No parameter named {animatorRotationSpeedParameterName} was found on {animator}";
        // If both applied the same part of the animation's movement, the character would move or
        // turn twice as far. Different parts, such as position there and rotation here, are
        // allowed.
        return ReferenceEquals(controlledTransform.controlledAnimator, animator)
            && (controlledTransform.animatorInfluence & animatorInfluence) != 0
            ? "Controlled transform is being directly controlled by the animator AND this component"
            : null;
    }

    private void OnAnimatorMoved(SceneObject _)
    {
        if (!IsActiveAndEnabled || !faceTarget.Exists()) return;
        if (!deactivateOnTargetReached)
        {
            // In following mode, the angle is also checked while turning is off. Once it reaches
            // the larger threshold, turning is activated again, even if a ping had switched it
            // off.
            targetReached = FacesTarget;
            if (!targetReached) Active = true;
        }

        if (state == TurnState.Deactivated) return;
        ApplyRootMotion();
        Turn();
        // The slowdown ends here without another check of the angle, so onReached reports the
        // arrival only once per activation.
        if (!Active) return;
        targetReached = FacesTarget;
        if (!targetReached) return;
        // Set before the trigger, because a receiver may activate the turning again, and that must
        // not be overwritten.
        state = TurnState.DeactivatedSmooth;
        onReached.Invoke(this, true, 0f);
    }

    private void ApplyRootMotion()
    {
        if (animatorInfluence.HasFlag(ControlledTransform.AnimatorTransformType.Position))
            controlledTransform.Position += animator.DeltaPosition;
        if (animatorInfluence.HasFlag(ControlledTransform.AnimatorTransformType.Rotation))
            controlledTransform.Rotation *= animator.DeltaRotation;
    }

    private void Turn()
    {
        // The wanted speed is 0 during the slowdown, otherwise the side of the target times
        // directionOffset. An angle of exactly 0 counts as the positive side.
        var wanted = Active && !targetReached ? (SignedTargetAngleDistance >= 0f ? 1f : -1f) * (int)directionOffset : 0f;
        var rate = wanted != 0f ? rotationSpeedAcceleration : rotationSpeedDecceleration;
        var speed = MathUtility.MoveTowards(animator.GetFloat(animatorRotationSpeedParameter), wanted, rate * Time.Delta);
        animator.SetFloat(animatorRotationSpeedParameter, speed);
        // The exact comparison works because MoveTowards ends on the wanted value instead of
        // passing it.
        if (speed == wanted && state == TurnState.DeactivatedSmooth) state = TurnState.Deactivated;
    }

    public override void GetState(IWriter writer)
    {
        writer.Write((byte)state);
        writer.Write(targetReached);
    }

    /// <summary>
    /// Reads in the order in which GetState writes. It sets the fields directly, because the setter
    /// of Active would clear targetReached and fire onReached.
    /// </summary>
    public override void SetState(IReader reader) => (state, targetReached) = ((TurnState)reader.ReadByte(), reader.ReadBoolean());
}
