using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>
/// Rotates its targets while switched on. When switched off, the rotation continues to the next step, or returns to the previous step if it
/// has only just left that one.
/// </summary>
public abstract partial class StepRotator : ActivatableStateBehaviour
{
    private const int Spinning = -1;

    public UpdateMode updateMode;
    public Space space;
    public RotationDirection direction = RotationDirection.Clockwise;

    /// <summary>Rotation speed in degrees per second.</summary>
    public float speed = 180f;

    public float smoothTime;
    public Vector3 axis = Vector3.Up;

    /// <summary>If the rotator is switched off before this fraction of the way to the next step, it returns to the previous one.</summary>
    public float snapFactor;

    public Step[] steps = [new()];

    protected StepRotationTarget[] stepRotationTargets = [];

    private readonly SafeAction<bool> onRotatingChanged = new();
    private int index = Spinning;
    private int targetIndex;
    private float rotation;
    private float velocity;

    /// <summary>
    /// Whether the rotator continues to the next step (clockwise) or returns to the previous one (counter-clockwise). Multiplied by
    /// <see cref="direction"/>, this is the actual direction of rotation.
    /// </summary>
    private RotationDirection snapDirection = RotationDirection.Clockwise;

    /// <summary>Angle in degrees by which the object must still rotate before it may return to the previous step.</summary>
    private float minimumActivationRotationRemaining;

    public event Action<bool> OnRotatingChanged
    {
        add => onRotatingChanged.Subscribe(value);
        remove => onRotatingChanged.Unsubscribe(value);
    }

    public Clock UpdateClock => CoreMigrationUtility.UpdateModeToClock(updateMode);
    public override IEnumerable<IActivationNode> Receivers => steps.SelectMany(static step => step.triggers.Receivers);

    protected override void OnCreated()
    {
        base.OnCreated();
        axis = axis.Normalized;
        Array.Sort(steps);
    }

    protected override void OnStart()
    {
        base.OnStart();
        if (!isAppearingEnabled)
        {
            index = targetIndex = 0;
            rotation = steps.Length > 0 ? steps[0].angle : 0f;
        }

        ActivatableManager.RegisterSender(this);
    }

    // Normally, the receivers are only notified when the visible state changes. After loading a save, however, all signals are repeated, so
    // the receivers must be notified here, too.
    public override void HandleEnabledChanged(ErrorLessStateBehaviour? sender, float animationDelay)
    {
        if (ActivatableManager.IsPropagating) SendSteps();
    }

    public override void HandleAppearanceChanged(ErrorLessStateBehaviour? sender, bool enabled)
    {
        if (enabled)
        {
            SetStep(Spinning);
        }
        else if (steps.Length == 0)
        {
            onRotatingChanged.Invoke(false);
        }
        else
        {
            GetTarget(minimumActivationRotationRemaining <= 0f);
            if (snapDirection == RotationDirection.CounterClockwise) velocity = -velocity;
        }
    }

    protected override void OnFrame()
    {
        if (!UpdateClock.UsePhysicsStep()) Turn();
    }

    protected override void OnPhysicsStep()
    {
        if (UpdateClock.UsePhysicsStep()) Turn();
    }

    private void Turn()
    {
        var rests = !isAppearingEnabled && (index >= 0 || steps.Length == 0);
        if (rests || !UpdateClock.TryGetStep(out var delta)) return;
        var goal = rotation + (isAppearingEnabled ? (int)direction * MathUtility.ANGLE_360 : WayTo(steps[targetIndex].angle));
        var moved = MathUtility.ModAngle(MathUtility.SmoothDamp(rotation, goal, ref velocity, smoothTime, speed, delta));
        if (!isAppearingEnabled && TargetRotationReached(rotation, moved, goal))
        {
            SetStep(targetIndex);
            velocity = 0f;
            moved = goal;
        }

        SetRotation(moved, force: false);
    }

    // Returns the rotation that remains until the given angle is reached. While the rotator returns to the previous step, its direction is
    // reversed.
    private float WayTo(float angle) => ((RotationDirection)((int)direction * (int)snapDirection)).Way(rotation, angle);

    /// <summary>Stops at a step, or starts rotating if the index is -1, and notifies all receivers.</summary>
    public void SetStep(int index)
    {
        if (index < 0) minimumActivationRotationRemaining = this.index >= 0 ? WayToNext(this.index) : 0f;
        this.index = index;
        if (index == Spinning) onRotatingChanged.Invoke(true);
        for (var i = 0; i < steps.Length; i++)
        {
            if (i == index) onRotatingChanged.Invoke(false);
            steps[i].triggers.Invoke(this, i == index, 0f);
        }
    }

    public void SetRotation(float rotation, bool force)
    {
        minimumActivationRotationRemaining -= MathUtility.UnsignedDeltaAngle(this.rotation, rotation);
        this.rotation = rotation;
        ApplyRotation(Quaternion.AngleAxis(rotation, axis), space, force);
    }

    public virtual void ApplyRotation(Quaternion rotation, Space space, bool force)
    {
        foreach (var target in stepRotationTargets) target.Apply(rotation, space, force);
    }

    /// <summary>Returns the index of the step with the nearest angle, or -1 if there are no steps.</summary>
    public int GetNearestIndex(float rotation)
    {
        var nearest = -1;
        for (var i = 0; i < steps.Length; i++)
            if (nearest < 0 || MathUtility.UnsignedDeltaAngle(steps[i].angle,
                rotation) < MathUtility.UnsignedDeltaAngle(steps[nearest].angle, rotation))
                nearest = i;
        return nearest;
    }

    /// <summary>Returns the index of the first step at or after the rotation.</summary>
    public int GetForwardTarget(float rotation) => Math.Max(Array.FindIndex(steps, step => step.angle >= rotation), 0);

    public int GetBackwardTarget(int forwardIndex) => (forwardIndex + steps.Length - 1) % steps.Length;

    public static bool TargetRotationReached(float oldRotation, float newRotation, float target) =>
        MathUtility.IsApproxDegrees(newRotation, target) || target - oldRotation >= 0f != target - newRotation >= 0f;

    /// <summary>Chooses the step at which the rotation stops, and the direction in which the object rotates to this step.</summary>
    private void GetTarget(bool maySnapBack)
    {
        var (ahead, behind) = Neighbours();
        // If there is only one step, it is both the previous and the next one, and the distance between them is a full rotation.
        var spacing = ahead == behind ? (int)direction * MathUtility.ANGLE_360 : direction.Way(steps[behind].angle, steps[ahead].angle);
        var snapsBack = maySnapBack && snapFactor > 1f - direction.Way(rotation, steps[ahead].angle) / spacing;
        targetIndex = snapsBack ? behind : ahead;
        snapDirection = snapsBack ? RotationDirection.CounterClockwise : RotationDirection.Clockwise;
    }

    private (int Ahead, int Behind) Neighbours()
    {
        var forward = GetForwardTarget(rotation);
        var backward = GetBackwardTarget(forward);
        return direction == RotationDirection.CounterClockwise ? (backward, forward) : (forward, backward);
    }

    private float WayToNext(int from) =>
        steps.Length == 0
            ? 0f : MathF.Abs(direction.Way(steps[from].angle, steps[(from + (int)direction + steps.Length) % steps.Length].angle));

    public override void Propagate()
    {
        base.Propagate();
        SendSteps();
    }

    private void SendSteps()
    {
        for (var i = 0; i < steps.Length; i++) steps[i].triggers.Propagate(this, i == index, 0f);
    }

    public override void SetState(IReader reader)
    {
        base.SetState(reader);
        index = reader.ReadSByte();
        targetIndex = Math.Clamp(reader.ReadSByte(), 0, Math.Max(steps.Length - 1, 0));
        velocity = reader.ReadSingle();
        SetRotation(reader.ReadSingle(), force: true);
        // The minimum rotation and the snap direction aren't saved, so they are derived here. If the saved target isn't the next step, the
        // rotator was returning to the previous one.
        minimumActivationRotationRemaining = 0f;
        snapDirection = steps.Length == 0 || targetIndex == Neighbours().Ahead
            ? RotationDirection.Clockwise : RotationDirection.CounterClockwise;
    }

    public override void GetState(IWriter writer)
    {
        base.GetState(writer);
        writer.WriteSByte(index);
        writer.WriteSByte(targetIndex);
        writer.Write(velocity);
        writer.Write(rotation);
    }
}
