/*
 * Hands a set of colliders to the hero's movement and switches its navigation lock, controlled by
 * pings with a boolean. The value false assigns the colliders and releases the lock, and true sets
 * the lock. Saves store only whether the movement holds this component's colliders.
 */
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Lets the hero walk on certain colliders instead of the navmesh, for example on a raft or a lift.</summary>
public sealed class PlayerNavMeshPingable : PingableStateBehaviour
{
    public ColliderArray restrictToColliders = new();

    public void SetPlayerNavMeshConnection(bool connected)
    {
        // Without a hero the call has no effect, and the request isn't remembered for later.
        if (PlayerManager.Movement is not { } movement) return;
        if (!connected) movement.RestrictToColliders = restrictToColliders;
        movement.NavigationLocked = connected;
    }

    protected override bool Accepts(PingParameterType type) => type == PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType == PingParameterType.Bool) SetPlayerNavMeshConnection(parameter.boolParameter);
        else LogWrongTypeError(parameter);
    }

    public override void SetState(IReader reader)
    {
        if (reader.ReadBoolean() && PlayerManager.Movement is { } movement) movement.RestrictToColliders = restrictToColliders;
    }

    /// <summary>
    /// Compares references, not contents, so another component's colliders don't count even if they
    /// are the same ones.
    /// </summary>
    public override void GetState(IWriter writer) =>
        writer.Write(ReferenceEquals(PlayerManager.Movement?.RestrictToColliders, restrictToColliders));
}
