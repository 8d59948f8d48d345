using System;
using Engine;

/// <summary>Where a jump leads, and the exit that chooses it.</summary>
[Serializable]
public sealed class JumpPointConnection
{
    /// <summary>How high it goes above its origin.</summary>
    public float height = 2f;

    /// <summary>In metres a second.</summary>
    public float speed = 20f;

    /// <summary>The whole width of the exit, in degrees.</summary>
    public float angle = 30f;

    public Transform target = null!;

    public Vector3 TargetPosition => target.Position;

    /// <summary>A jump from a place to the target, which hears of it.</summary>
    public Jump CreateJump(Vector3 origin)
    {
        var receiver = target.Get<JumpTarget>() ?? (IJumpTarget?)target.Get<JumpPoint>();
        receiver?.ResetJump();
        return Jump.Over(origin, TargetPosition, height, speed, null, receiver is null ? null : receiver.OnPointReachedCallback);
    }
}
