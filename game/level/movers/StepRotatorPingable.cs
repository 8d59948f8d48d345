/*
 * Turns an object between the angles of a sorted list of steps. A ping only chooses targetIndex;
 * Turn, called from the frame or the physics callback depending on the clock, then moves the angle
 * there. On arrival, SetStep updates index and the triggers of all steps. Angles are relative to
 * the orientation captured in OnCreated, and the saved state holds both indices and the angle, so
 * that a rotation can continue after loading.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>Rotates an object to another step with each ping, for example a bridge or a dial.</summary>
public sealed partial class StepRotatorPingable : PingableStateBehaviour
{
    public ControlledTransform target = null!;
    public UpdateMode updateMode;
    public Space space;
    public RotationDirection direction = RotationDirection.Clockwise;

    /// <summary>Rotation speed in degrees per second. With smoothing, the maximum speed.</summary>
    public float speed = 180f;

    /// <summary>Approximate duration in seconds of a rotation that starts and stops smoothly; 0 for constant speed.</summary>
    public float smoothTime;

    public Vector3 axis = Vector3.Up;
    public Step[] steps = [new()];

    private Quaternion baseRotation = Quaternion.Identity;

    // The rotator starts at rest on the first step, regardless of its angle.
    private int index;
    private int targetIndex;
    private float rotation;
    private float velocity;

    public bool IsRotating => index != targetIndex;
    public bool UseSmoothing => smoothTime > 0f;
    public Clock UpdateClock => CoreMigrationUtility.UpdateModeToClock(updateMode);
    public override IEnumerable<IActivationNode> Receivers => steps.SelectMany(static step => step.triggers.Receivers);

    protected override void OnCreated()
    {
        base.OnCreated();
        axis = axis.Normalized;
        // Step indices, in pings as well as in saves, refer to this sorted order, not to the order
        // in which the steps were entered.
        Array.Sort(steps);
        if (target.Exists()) baseRotation = target.GetRotation(space);
        else this.Error("There is nothing to rotate, because the field \"target\" isn't set.");
    }

    protected override void OnStart()
    {
        base.OnStart();
        ActivatableManager.RegisterSender(this);
    }

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None or PingParameterType.Int;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (steps.Length == 0) return;
        // A number is clamped: with 3 steps, 7 selects step 2. Other pings continue from
        // targetIndex, not index, so pings during a rotation add up. Adding the length prevents a
        // negative index: with 3 steps, targetIndex 0 and a direction value of -1, the result is
        // (3 + 0 - 1) % 3 = 2.
        if (parameter.parameterType == PingParameterType.Int) targetIndex = Math.Clamp(parameter.intParameter, 0, steps.Length - 1);
        else targetIndex = (steps.Length + targetIndex + (int)direction) % steps.Length;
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
        if (steps.Length == 0 || !target.Exists() || !UpdateClock.TryGetStep(out var delta)) return;
        var goal = rotation + direction.Way(rotation, steps[targetIndex].angle);
        var moved = MathUtility.ModAngle(MathUtility.SmoothDamp(rotation, goal, ref velocity, smoothTime, speed, delta));
        if (!IsRotating) return;
        if (MathUtility.IsApproxDegrees(goal, moved))
        {
            SetStep(targetIndex);
            velocity = 0f;
            moved = goal;
        }

        SetRotation(moved);
    }

    /// <summary>
    /// Goes through all steps, so that the triggers of the step just left receive false.
    /// </summary>
    public void SetStep(int index)
    {
        this.index = index;
        for (var i = 0; i < steps.Length; i++) steps[i].triggers.Invoke(this, i == index, 0f);
    }

    private void SetRotation(float degrees)
    {
        rotation = degrees;
        if (!target.Exists()) return;
        // Multiplied from the left, so the axis belongs to the world, or to the parent for
        // Space.Self, and not to the object.
        var turned = Quaternion.AngleAxis(degrees, axis) * baseRotation;
        if (space == Space.Self) target.LocalRotation = turned;
        else target.Rotation = turned;
    }

    public override void Propagate()
    {
        for (var i = 0; i < steps.Length; i++) steps[i].triggers.Propagate(this, i == index, 0f);
    }

    public override void SetState(IReader reader)
    {
        index = reader.ReadSByte();
        targetIndex = Math.Clamp(reader.ReadSByte(), 0, Math.Max(steps.Length - 1, 0));
        // No flag in the save tells whether a velocity follows. Smoothing must therefore be on or
        // off as it was when saving, or the angle is read from the wrong place.
        velocity = UseSmoothing ? reader.ReadSingle() : 0f;
        rotation = reader.ReadSingle();
        // Turn doesn't apply the angle of a rotator at rest, so it has to be done here.
        if (space == Space.Self || !target.GetTransform().HasSavedRotation()) SetRotation(rotation);
    }

    public override void GetState(IWriter writer)
    {
        writer.WriteSByte(index);
        writer.WriteSByte(targetIndex);
        if (UseSmoothing) writer.Write(velocity);
        writer.Write(rotation);
    }
}
