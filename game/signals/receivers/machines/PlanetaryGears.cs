using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Planetary gears that rotate with their ring gear, according to their numbers of teeth.</summary>
public sealed class PlanetaryGears : ErrorLessStateBehaviour
{
    private const float SquareRest = 9.9999994e-11f;
    private const float DegreesInRadian = 57.29578f;

    public LockedGear lockedGear;

    /// <summary>Unused, but existing levels contain it. The speed depends only on the ring gear.</summary>
    public float rotationSpeed = 1f;

    public int ringGearTeeth = 42;
    public int planetGearTeeth = 12;
    public int sunGearTeeth = 18;
    public ControlledTransform ringGear = null!;
    public ControlledTransform[] planetGears = [];
    public ControlledTransform planetCarrier = null!;
    public ControlledTransform sunGear = null!;

    public Vector3 localRotationAxis = Vector3.Forward;

    private Quaternion localToUpRotation = Quaternion.Identity;
    private Vector2 previousDirection;

    /// <summary>The gear that doesn't rotate.</summary>
    public enum LockedGear
    {
        SunGear = 0,
        PlanetCarrier = 1,
    }

    // These properties contain the degrees by which each gear rotates for one degree of the ring gear.

    public float PlanetCarrierFactor => lockedGear == LockedGear.SunGear ? (float)ringGearTeeth / (ringGearTeeth + sunGearTeeth) : 0f;
    public float SunFactor => lockedGear == LockedGear.SunGear ? 0f : -(float)ringGearTeeth / sunGearTeeth;

    public float PlanetFactor => lockedGear == LockedGear.SunGear
        ? (float)sunGearTeeth / planetGearTeeth * PlanetCarrierFactor
        : (float)ringGearTeeth / planetGearTeeth;

    /// <summary>The local axis (x, y or z) that is closest to the rotation axis.</summary>
    public QuenbyCore.Axis VectorToAxis
    {
        get
        {
            float x = MathF.Abs(localRotationAxis.x), y = MathF.Abs(localRotationAxis.y), z = MathF.Abs(localRotationAxis.z);
            return x >= y && x >= z ? QuenbyCore.Axis.LocalXAxis : y >= z ? QuenbyCore.Axis.LocalYAxis : QuenbyCore.Axis.LocalZAxis;
        }
    }

    public void RotateByDelta(float deltaDegrees)
    {
        var axis = VectorToAxis;
        planetCarrier.RotateAroundAxis(axis, PlanetCarrierFactor * deltaDegrees);
        sunGear.RotateAroundAxis(axis, SunFactor * deltaDegrees);
        foreach (var planet in planetGears) planet.RotateAroundAxis(axis, PlanetFactor * deltaDegrees);
    }

    protected override void OnStart()
    {
        base.OnStart();
        localToUpRotation = Quaternion.FromTo(localRotationAxis, Vector3.Up);
        previousDirection = MeasureRing();
    }

    protected override void OnFrame()
    {
        var direction = MeasureRing();
        if ((direction - previousDirection).SqrLength < SquareRest) return;
        var cross = previousDirection.x * direction.y - previousDirection.y * direction.x;
        RotateByDelta(MathF.Atan2(cross, Vector2.Dot(previousDirection, direction)) * -DegreesInRadian);
        previousDirection = direction;
    }

    private Vector2 MeasureRing()
    {
        var direction = ringGear.LocalRotation * localToUpRotation * Vector3.Forward;
        return new Vector2(direction.x, direction.z);
    }

    /// <summary>
    /// Restores the direction of the ring gear up to which the other gears have rotated with it. The gears' own rotations are saved
    /// separately.
    /// </summary>
    public override void SetState(IReader reader) => previousDirection = reader.ReadVector2();
    public override void GetState(IWriter writer) => writer.Write(previousDirection);
}
