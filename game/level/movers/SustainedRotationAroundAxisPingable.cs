/*
 * Adds a small turn to the current rotation of an object in each frame or physics step, whichever
 * the time field selects. No angle is kept, so the saved state contains only speeds, not the
 * orientation. A float ping replaces rotationSpeed, while the speed recorded in OnCreated lets
 * GetState and SetState shorten the save.
 */
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>Rotates an object continuously around a world axis.</summary>
public sealed class SustainedRotationAroundAxisPingable : PingableStateBehaviour
{
    private const int KnownSpeedBit = 0;
    private const int BaseSpeedBit = 1;
    private const int SteadyBit = 2;

    public ControlledTransform? controlledTransform;

    /// <summary>
    /// The axis of the rotation. <see cref="Axis.XAxis"/> stands for the direction to the left here, because the levels were built that
    /// way.
    /// </summary>
    public Axis axis;

    /// <summary>Rotation speed in degrees per second.</summary>
    public float rotationSpeed;

    public float rotationAcceleration = float.PositiveInfinity;
    public AnimatorUpdateMode time;

    private float baseRotationSpeed;
    private float currentRotationSpeed;

    private Vector3 AxisVector => axis == Axis.XAxis ? Vector3.Left : axis.ToVector();

    protected override void OnReset() => controlledTransform = Get<ControlledTransform>();

    protected override void OnCreated()
    {
        base.OnCreated();
        // The initial speed must be recorded before a ping replaces rotationSpeed, because
        // SetState falls back on it.
        baseRotationSpeed = currentRotationSpeed = rotationSpeed;
    }

    protected override bool Accepts(PingParameterType type) => type == PingParameterType.Float;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter) => rotationSpeed = parameter.floatParameter;

    protected override void OnFrame()
    {
        if (time != AnimatorUpdateMode.Physics) Turn();
    }

    protected override void OnPhysicsStep()
    {
        if (time != AnimatorUpdateMode.Physics) return;
        currentRotationSpeed = MathUtility.MoveTowards(currentRotationSpeed, rotationSpeed, rotationAcceleration, Time.Delta);
        Turn();
    }

    /// <summary>
    /// The turn is multiplied from the left, which keeps the axis fixed in the world. Multiplied
    /// from the right, the axis would tilt with the object.
    /// </summary>
    private void Turn()
    {
        if (controlledTransform.Exists() && time.ToUpdateMode().TryGetStep(out var delta))
            controlledTransform.Rotation = Quaternion.AngleAxis(rotationSpeed * delta, AxisVector) * controlledTransform.Rotation;
    }

    public override void SetState(IReader reader)
    {
        var pack = reader.ReadByte();
        rotationSpeed = !BooleanPacker.Get(pack, KnownSpeedBit) ? reader.ReadSingle() : BooleanPacker.Get(pack, BaseSpeedBit)
            ? baseRotationSpeed : 0f;
        // Must follow the line that restores rotationSpeed, because a steady rotator takes over
        // that value.
        currentRotationSpeed = BooleanPacker.Get(pack, SteadyBit) ? rotationSpeed : reader.ReadSingle();
    }

    public override void GetState(IWriter writer)
    {
        // A speed of 0 and the initial speed fit into the flags. With an initial speed of 90, a
        // rotationSpeed of 0 sets KnownSpeedBit without BaseSpeedBit, and SetState returns 0
        // without reading a number for it.
        var isKnown = rotationSpeed == 0f || rotationSpeed == baseRotationSpeed;
        var isSteady = currentRotationSpeed == rotationSpeed;
        var pack = BooleanPacker.Set(0, KnownSpeedBit, isKnown);
        pack = BooleanPacker.Set(pack, BaseSpeedBit, rotationSpeed == baseRotationSpeed);
        pack = BooleanPacker.Set(pack, SteadyBit, isSteady);
        writer.Write(pack);
        if (!isKnown) writer.Write(rotationSpeed);
        if (!isSteady) writer.Write(currentRotationSpeed);
    }
}
