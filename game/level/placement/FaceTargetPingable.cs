using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>Rotates an object towards its targets, which can include the hero. With several, it faces their middle.</summary>
public sealed class FaceTargetPingable : PingableStateBehaviour
{
    private const float AtOnce = 9999f;

    public ControlledTransform? controlledTransform;
    public UpdateMode updateMode;
    public bool active;

    /// <summary>Rotation speed in degrees per second.</summary>
    public float speed;

    public Transform[] targets = [];
    public bool includePlayerInTargets;

    /// <summary>
    /// Whether the initial rotation around the X axis is kept. <see cref="lockY"/> and <see cref="lockZ"/> do the same for the other axes.
    /// </summary>
    public bool lockX;
    public bool lockY;
    public bool lockZ;

    private Vector3 eulerAngles;

    public Clock UpdateClock => CoreMigrationUtility.UpdateModeToClock(updateMode);

    protected override void OnCreated()
    {
        base.OnCreated();
        if (controlledTransform.Exists()) eulerAngles = controlledTransform.Rotation.EulerAngles;
    }

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None or PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType == PingParameterType.Bool) active = parameter.boolParameter;
        else Turn(AtOnce, UpdateClock.GetDeltaTime());
    }

    protected override void OnFrame()
    {
        if (active && !UpdateClock.UsePhysicsStep() && UpdateClock.TryGetStep(out var delta)) Turn(speed, delta);
    }

    protected override void OnPhysicsStep()
    {
        if (active && UpdateClock.UsePhysicsStep()) Turn(speed, Time.PhysicsStep);
    }

    private void Turn(float speed, float delta)
    {
        if (controlledTransform.Exists() && TryGetGoal(out var goal))
            controlledTransform.Rotation = Quaternion.RotateTowards(controlledTransform.Rotation, goal, speed * delta);
    }

    private bool TryGetGoal(out Quaternion goal)
    {
        Vector3 sum = default, up = default;
        var count = 0;
        foreach (var target in targets)
        {
            if (!target.Exists()) continue;
            sum += target.Position;
            up += target.Up;
            count++;
        }

        if (includePlayerInTargets && PlayerManager.PlayerExists)
        {
            sum += PlayerManager.Position;
            up += Vector3.Up;
            count++;
        }

        goal = Quaternion.Identity;
        if (count == 0) return false;
        var angles = Quaternion.LookRotation(sum / count - Transform.Position, up.Normalized).EulerAngles;
        goal = Quaternion.Euler(lockX ? eulerAngles.x : angles.x, lockY ? eulerAngles.y : angles.y, lockZ ? eulerAngles.z : angles.z);
        return true;
    }

    /// <summary>
    /// Restores the rotation of this component's own object. The object that this component turns to its target saves its rotation itself.
    /// </summary>
    public override void SetState(IReader reader)
    {
        active = reader.ReadBoolean();
        Transform.Rotation = reader.ReadQuaternion();
    }

    public override void GetState(IWriter writer)
    {
        writer.Write(active);
        writer.Write(Transform.Rotation);
    }
}
