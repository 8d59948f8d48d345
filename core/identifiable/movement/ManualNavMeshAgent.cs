using System.Text;
using Engine;
using QuenbyCore.Utility;

namespace QuenbyCore.Identifiable;

/// <summary>
/// Moves an object along the path of a navigation agent. The agent only plans the path; the object always moves in the direction it faces.
/// </summary>
public sealed class ManualNavMeshAgent : Component, IErrorCheck
{
    public ControlledTransform? controlledTransform;
    public NavigationAgent? navMeshAgent;

    public Vector3 Destination
    {
        get => navMeshAgent!.Destination;
        set => navMeshAgent!.Destination = value;
    }

    public float MovementSpeed
    {
        get => navMeshAgent!.Speed;
        set => navMeshAgent!.Speed = value;
    }

    /// <summary>Rotation speed in degrees per second.</summary>
    public float RotationSpeed
    {
        get => navMeshAgent!.TurningSpeed;
        set => navMeshAgent!.TurningSpeed = value;
    }

    public float MovementAcceleration
    {
        get => navMeshAgent!.Acceleration;
        set => navMeshAgent!.Acceleration = value;
    }

    public float StoppingDistance
    {
        get => navMeshAgent!.StoppingDistance;
        set => navMeshAgent!.StoppingDistance = value;
    }

    public Vector3 Position => controlledTransform!.Position;
    public Vector3 DeltaPosition => navMeshAgent!.NextPosition - Position;

    /// <summary>Whether the object is within the stopping distance of its destination, ignoring height.</summary>
    public bool IsDestinationReached => Vector3Utility.SquaredDistanceXZ(Position, Destination) <= StoppingDistance * StoppingDistance;

    public bool SetDestination(Vector3 destination) => navMeshAgent!.RequestPath(destination);

    /// <summary>Moves the object along the path by the distance for one frame.</summary>
    public void Move()
    {
        var delta = DeltaPosition;
        if (delta == Vector3.Zero) return;
        RotateTowards(delta);
        var way = controlledTransform!.Forward * (MovementSpeed * Time.Delta);
        // A wide turn could leave the navmesh, from where no path leads back, so the movement is stopped at the border.
        if (navMeshAgent!.IsOnMesh && Navigation.Trace(Position, Position + way, out var border)) MoveTo(border.Position);
        else Move(way);
    }

    public void Move(Vector3 velocity)
    {
        if (velocity != Vector3.Zero) MoveTo(Position + velocity);
    }

    public void MoveTo(Vector3 position)
    {
        controlledTransform!.Position = position;
        SynchronizePosition();
    }

    public void WarpPosition(Vector3 position)
    {
        controlledTransform!.WarpPosition(position);
        SynchronizePosition();
    }

    public void SynchronizePosition() => navMeshAgent!.NextPosition = Position;

    public void RotateTowards(Vector3 direction) =>
        RotateTo(Quaternion.RotateTowards(controlledTransform!.Rotation, Quaternion.LookRotation(direction), RotationSpeed * Time.Delta));

    public void RotateTo(Quaternion rotation) => controlledTransform!.Rotation = rotation;

    public StringBuilder? ErrorCheck(StringBuilder? builder) =>
        builder.AddToBuilderNotNull(navMeshAgent, "Nav Mesh Agent").AddToBuilderNotNull(controlledTransform, "Controlled Transform");

    protected override void OnCreated()
    {
        if (!navMeshAgent.Exists()) return;
        navMeshAgent.MovesObject = false;
        navMeshAgent.TurnsObject = false;
    }
}
