using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>Moves a number smoothly towards a target, like a damped spring.</summary>
public sealed class FloatSmoothDamp(float timeStep) : FixedStepSmoothing(timeStep), IState
{
    public float Velocity { get; set; }

    public float SmoothDamp(float current, float target, float smoothTime, float maxSpeed, float frameTime)
    {
        for (var steps = TakeSteps(frameTime); steps > 0; steps--) current = SmoothDamp(current, target, smoothTime, maxSpeed);
        return current;
    }

    public float SmoothDamp(float current, float target, float smoothTime, float maxSpeed)
    {
        var velocity = Velocity;
        current = MathUtility.SmoothDamp(current, target, ref velocity, smoothTime, maxSpeed, TimeStep);
        Velocity = velocity;
        return current;
    }

    /// <summary>Moves an angle in degrees towards a target, in the shorter direction.</summary>
    public float SmoothDampAngle(float current, float target, float smoothTime, float maxSpeed, float frameTime) =>
        SmoothDamp(current, current + Engine.Angles.Delta(current, target), smoothTime, maxSpeed, frameTime);

    public float SmoothDampAngle(float current, float target, float smoothTime, float maxSpeed) =>
        SmoothDamp(current, current + Engine.Angles.Delta(current, target), smoothTime, maxSpeed);

    public float SmoothDamp(float current, float target, float smoothTime, float maxSpeed, float frameTime, DampType type) =>
        type == DampType.Angle ? SmoothDampAngle(current, target, smoothTime, maxSpeed, frameTime)
            : SmoothDamp(current, target, smoothTime, maxSpeed, frameTime);

    public void GetState(IWriter writer)
    {
        writer.Write(BooleanPacker.Set(BooleanPacker.Set(0, 0, Velocity != 0f), 1, UnresolvedTime != 0f));
        if (Velocity != 0f) writer.Write(Velocity);
        if (UnresolvedTime != 0f) writer.Write(UnresolvedTime);
    }

    public void SetState(IReader reader)
    {
        var pack = reader.ReadByte();
        Velocity = BooleanPacker.Get(pack, 0) ? reader.ReadSingle() : 0f;
        UnresolvedTime = BooleanPacker.Get(pack, 1) ? reader.ReadSingle() : 0f;
    }
}
