using Engine;
using QuenbyCore.State;

/// <summary>Moves the hero over the ground.</summary>
public sealed partial class PlayerMovement : Component
{
    public bool NavigationLocked { get; set; }
    public ColliderArray? RestrictToColliders { get; set; }

    /// <summary>The ground under a place.</summary>
    public static bool GroundSpherePosition(Vector3 position, out Vector3 groundedPosition)
    {
        groundedPosition = position;
        return false;
    }

    /// <summary>Pushes him with the next physics step; several pushes add up.</summary>
    public void CompoundMoveByDelta(Vector3 value)
    {
    }

    public void SlowPlayer(float speedFactor, float seconds)
    {
    }

    /// <summary>Turns him into a direction and lets him walk at its length.</summary>
    public void UpdateByVelocity(Vector3 velocity)
    {
    }

    public void ForceSpeed(float speed)
    {
    }

    public float GetSpeed() => 0f;

    public Vector3 PredictPosition(float timeOffset) => Transform.Position;

    public bool IsReachable(Vector3 origin, Vector3 destination) => false;

    public void GetState(IWriter writer) => writer.Write((byte)0);

    public void SetState(IReader reader) => reader.ReadByte();
}
