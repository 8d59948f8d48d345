/*
 * Advances an angle by the current speed in each frame or physics step and derives the object's
 * orientation from this angle and the orientation at creation. Before Turn applies a new angle, it
 * invokes the targets once for each given angle that the step has passed. Pings switch these
 * signals on or off, pause or resume the rotation, change its speed or set the angle back to 0.
 * Saving covers all of this, and loading needs the initial speed recorded in OnCreated.
 */
using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>Rotates an object continuously, and sends a signal at each of the given angles.</summary>
public sealed class SustainedRotationPingable : PingableStateBehaviour, IEnableable
{
    private const int RunningBit = 0;
    private const int TransmitBit = 1;
    private const int ActivatedBit = 2;
    private const int KnownSpeedBit = 3;
    private const int BaseSpeedBit = 4;
    private const int SteadyBit = 5;

    public BehaviourTriggerCollection targets = new();
    public Axis rotationAxis;
    public float[] degrees = [];

    /// <summary>Rotation speed in degrees per second.</summary>
    public float rotationSpeed = 90f;

    /// <summary>
    /// Limits how fast the current speed approaches rotationSpeed. The default, infinity, sets no
    /// limit, so there is no gradual change.
    /// </summary>
    public float rotationSpeedAcceleration = float.PositiveInfinity;
    public Transform? target;
    public bool transmit = true;
    public bool running = true;

    /// <summary>Whether the object rotates around its own axis instead of a world axis.</summary>
    public bool useLocalRotation;

    public bool usePhysicsStep;

    private float rotation;
    private float baseSpeed;
    private float currentRotationSpeed;
    private Quaternion startRotation = Quaternion.Identity;
    private Vector3 axis;

    // Part of the save format, but never true: passing an angle is a single event, not a lasting state.
    private bool hasActivatedTargets;

    public bool IsActive
    {
        get => running;
        set => running = value;
    }

    public override IEnumerable<IActivationNode> Receivers => targets.Receivers;

    protected override void OnCreated()
    {
        base.OnCreated();
        baseSpeed = rotationSpeed;
        degrees = Array.ConvertAll(degrees, static degree => MathUtility.ClampPositiveOrZero(MathUtility.ModAngle(degree)));
        if (target.Exists()) startRotation = useLocalRotation ? target.LocalRotation : target.Rotation;
        // SetRotation multiplies the turn from the left, which expects an axis in the parent's
        // space. Rotating the local axis by startRotation converts it, and the result is a turn
        // around the object's own axis.
        axis = useLocalRotation ? startRotation * rotationAxis.ToVector() : rotationAxis.ToVector();
    }

    protected override void OnStart()
    {
        base.OnStart();
        ActivatableManager.RegisterSender(this);
    }

    protected override bool Accepts(PingParameterType type) =>
        type is PingParameterType.Bool or PingParameterType.Reset or PingParameterType.PlayControls or PingParameterType.Float;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        switch (parameter.parameterType)
        {
            case PingParameterType.Bool:
                transmit = parameter.boolParameter;
                break;
            case PingParameterType.Reset:
                // Only the angle changes: the speed stays, and no signals are sent for the angles
                // skipped.
                SetRotation(0f);
                break;
            case PingParameterType.PlayControls:
                running = parameter.playControlsParameter == PlayControls.Play;
                break;
            case PingParameterType.Float:
                rotationSpeed = parameter.floatParameter;
                break;
            default:
                LogWrongTypeError(parameter);
                break;
        }
    }

    protected override void OnFrame()
    {
        if (!usePhysicsStep) Turn();
    }

    protected override void OnPhysicsStep()
    {
        if (usePhysicsStep) Turn();
    }

    private void Turn()
    {
        // A pause keeps the current speed, so the object resumes without speeding up again. A ping
        // with speed 0 slows it down by the acceleration instead.
        if (!running || !target.Exists()) return;
        currentRotationSpeed = MathUtility.MoveTowards(currentRotationSpeed, rotationSpeed, rotationSpeedAcceleration, Time.Delta);
        var next = rotation + currentRotationSpeed * Time.Delta;
        // In a step from 350 to 368, the second condition reports 355, and the first, after
        // subtracting a full turn, reports 5 but not 10. An angle of 0 is reported when a turn is
        // completed, not at the start. An angle on which the previous step ended isn't reported
        // again, because the rotation is no longer below it. Angles passed while transmit is false
        // aren't reported later.
        if (transmit)
        {
            // An angle counts as passed as soon as the rotation reaches it, so that it is also reported if the rotation stops exactly
            // there.
            foreach (var degree in degrees)
                if (next - MathUtility.ANGLE_360 >= degree || (rotation < degree && degree <= next)) targets.Invoke(this, true, 0f);
        }

        // Comes after the signals, so receivers still find the object in its previous orientation.
        SetRotation(MathUtility.ModAngle(next));
    }

    /// <summary>
    /// The parameter hides the field of the same name. Starting from startRotation each time keeps
    /// rounding errors of the orientation from adding up.
    /// </summary>
    private void SetRotation(float degrees)
    {
        rotation = degrees;
        if (!target.Exists()) return;
        var turned = Quaternion.AngleAxis(degrees, axis) * startRotation;
        if (useLocalRotation) target.LocalRotation = turned;
        else target.Rotation = turned;
    }

    public override void Propagate() => targets.Propagate(this, hasActivatedTargets, 0f);

    public override void SetState(IReader reader)
    {
        // The reading order must match GetState: flags, angle, then only those speeds that the
        // flags don't determine.
        var pack = reader.ReadByte();
        running = BooleanPacker.Get(pack, RunningBit);
        transmit = BooleanPacker.Get(pack, TransmitBit);
        hasActivatedTargets = BooleanPacker.Get(pack, ActivatedBit);
        rotation = reader.ReadSingle();
        // Applied immediately, because a stopped object gets no further update that would rotate it.
        if (useLocalRotation || !target.HasSavedRotation()) SetRotation(rotation);
        rotationSpeed = !BooleanPacker.Get(pack, KnownSpeedBit) ? reader.ReadSingle() : BooleanPacker.Get(pack, BaseSpeedBit)
            ? baseSpeed : 0f;
        currentRotationSpeed = BooleanPacker.Get(pack, SteadyBit) ? rotationSpeed : reader.ReadSingle();
    }

    public override void GetState(IWriter writer)
    {
        var isKnown = rotationSpeed == 0f || rotationSpeed == baseSpeed;
        // At a steady initial speed of 90, the flags and the angle suffice. While the object slows
        // from 90 to 0 and has reached 40, only this 40 is added.
        var isSteady = currentRotationSpeed == rotationSpeed;
        var pack = BooleanPacker.Set(0, RunningBit, running);
        pack = BooleanPacker.Set(pack, TransmitBit, transmit);
        pack = BooleanPacker.Set(pack, ActivatedBit, hasActivatedTargets);
        pack = BooleanPacker.Set(pack, KnownSpeedBit, isKnown);
        pack = BooleanPacker.Set(pack, BaseSpeedBit, rotationSpeed == baseSpeed);
        pack = BooleanPacker.Set(pack, SteadyBit, isSteady);
        writer.Write(pack);
        writer.Write(rotation);
        if (!isKnown) writer.Write(rotationSpeed);
        if (!isSteady) writer.Write(currentRotationSpeed);
    }
}
