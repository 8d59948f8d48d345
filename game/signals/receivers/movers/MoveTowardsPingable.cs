/*
 * Moves transformToMove towards the target's current position, with Enabled as both the switch and
 * the saved state. Bool pings change it, and both update callbacks lead to Move.
 */
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Moves an object towards another one while switched on.</summary>
public sealed class MoveTowardsPingable : PingableStateBehaviour
{
    public ControlledTransform? transformToMove;
    public ControlledTransform target = null!;

    /// <summary>Speed in metres per second.</summary>
    public float speed;

    /// <summary>
    /// Only sets the initial state in OnStart; later pings change Enabled and leave this field as
    /// it is.
    /// </summary>
    public bool isActive;

    public bool ShouldMove => transformToMove.Exists();

    protected override void OnStart()
    {
        base.OnStart();
        Enabled = isActive;
    }

    protected override bool Accepts(PingParameterType type) => type == PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType == PingParameterType.Bool) Enabled = parameter.boolParameter;
        else LogWrongTypeError(parameter);
    }

    protected override void OnFrame()
    {
        // OnPhysicsStep tests the opposite, so only one of the two callbacks moves the object.
        if (!transformToMove.RequiresPhysicsStep()) Move();
    }

    protected override void OnPhysicsStep()
    {
        if (transformToMove.RequiresPhysicsStep()) Move();
    }

    private void Move()
    {
        // At speed 3 and a step of 0.02 seconds, the object moves 0.06 metres, but never beyond
        // the target.
        if (transformToMove.Exists() && target.Exists())
            transformToMove.Position = Vector3.MoveTowards(transformToMove.Position, target.Position, speed * Time.Delta);
    }

    public override void SetState(IReader reader) => Enabled = reader.ReadBoolean();
    public override void GetState(IWriter writer) => writer.Write(Enabled);
}
