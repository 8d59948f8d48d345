using System;
using Engine;

/// <summary>The target of a jump, and the direction in which the hero must leave the ring to jump there.</summary>
[Serializable]
public sealed class JumpPointConnection
{
    /// <summary>Height of the jump above its origin.</summary>
    public float height = 2f;

    /// <summary>Speed of the jump in metres per second.</summary>
    public float speed = 20f;

    /// <summary>Width in degrees of the range of directions in which the hero can leave the ring to start this jump.</summary>
    public float angle = 30f;

    public Transform target = null!;

    public Vector3 TargetPosition => target.Position;

    /// <summary>Creates a jump to the target, and notifies the target.</summary>
    public Jump CreateJump(Vector3 origin)
    {
        var receiver = target.Get<JumpTarget>() ?? (IJumpTarget?)target.Get<JumpPoint>();
        receiver?.ResetJump();
        return Jump.Over(origin, TargetPosition, height, speed, null, receiver is null ? null : receiver.OnPointReachedCallback);
    }
}
