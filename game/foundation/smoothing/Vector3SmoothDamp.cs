using Engine;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>Moves a position smoothly towards a target, like a damped spring.</summary>
public sealed class Vector3SmoothDamp(float timeStep) : FixedStepSmoothing(timeStep), IState
{
    public Vector3 Velocity { get; set; }

    public Vector3 SmoothDamp(Vector3 current, Vector3 target, float smoothTime, float maxSpeed, float frameTime)
    {
        for (var steps = TakeSteps(frameTime); steps > 0; steps--) current = SmoothDamp(current, target, smoothTime, maxSpeed);
        return current;
    }

    public Vector3 SmoothDamp(Vector3 current, Vector3 target, float smoothTime, float maxSpeed)
    {
        var velocity = Velocity;
        current = Vector3Utility.SmoothDamp(current, target, ref velocity, smoothTime, maxSpeed, TimeStep);
        Velocity = velocity;
        return current;
    }

    /// <summary>Moves three angles in degrees smoothly towards their targets, each in the shorter direction.</summary>
    public Vector3 SmoothDampAngle(Vector3 current, Vector3 target, float smoothTime, float maxSpeed, float frameTime) =>
        SmoothDamp(current, Nearest(current, target), smoothTime, maxSpeed, frameTime);

    public Vector3 SmoothDampAngle(Vector3 current, Vector3 target, float smoothTime, float maxSpeed) =>
        SmoothDamp(current, Nearest(current, target), smoothTime, maxSpeed);

    public Vector3 SmoothDamp(Vector3 current, Vector3 target, float smoothTime, float maxSpeed, float frameTime, DampType type) =>
        SmoothDamp(current, type == DampType.Angle ? Nearest(current, target) : target, smoothTime, maxSpeed, frameTime);

    private static Vector3 Nearest(Vector3 current, Vector3 target) => current
        + new Vector3(Angles.Delta(current.x, target.x), Angles.Delta(current.y, target.y), Angles.Delta(current.z, target.z));

    public void GetState(IWriter writer)
    {
        // The comparison treats very small velocities as zero, so that they aren't saved.
        var isMoving = Velocity != Vector3.Zero;
        writer.Write(BooleanPacker.Set(BooleanPacker.Set(0, 0, isMoving), 1, UnresolvedTime != 0f));
        if (isMoving) writer.Write(Velocity);
        if (UnresolvedTime != 0f) writer.Write(UnresolvedTime);
    }

    public void SetState(IReader reader)
    {
        var pack = reader.ReadByte();
        Velocity = BooleanPacker.Get(pack, 0) ? reader.ReadVector3() : Vector3.Zero;
        UnresolvedTime = BooleanPacker.Get(pack, 1) ? reader.ReadSingle() : 0f;
    }
}
