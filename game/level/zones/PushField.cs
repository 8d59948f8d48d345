using System;
using Engine;

/// <summary>A box that pushes the hero along its forward axis, most strongly at its back, like wind, a slope or a stream.</summary>
public sealed class PushField : PushZone
{
    public BoxCollider? trigger;

    /// <summary>Speed of the hero at full strength, in lengths of the box per second.</summary>
    public float powerMultiplier = 10f;

    public Vector3 BoxSize => Trigger is { } box ? Vector3.Scale(Transform.LocalScale, box.Size) : Vector3.Zero;

    /// <summary>Squared distance of the hero from the line along the lower back edge of the box.</summary>
    public override float PlayerSqrDistance
    {
        get
        {
            var way = PlayerManager.Position - (Transform.Position - Transform.Rotation * (BoxSize * 0.5f));
            var along = Vector3.Dot(way, Transform.Right);
            return MathF.Max(way.SqrLength - along * along, 0f);
        }
    }

    private BoxCollider? Trigger
    {
        get
        {
            if (!trigger.Exists()) trigger = GetInChildren<BoxCollider>(includeInactive: true);
            return trigger;
        }
    }

    public override void DoGravity()
    {
        var depth = BoxSize.z;
        var share = PlayerSqrDistance / (depth * depth);
        if (!(share < 1f)) return;
        var strength = powerMultiplier * Math.Clamp((1f - share) * power, 0f, 1f);
        Push(Transform.Forward * (Sign * strength * depth * Time.PhysicsStep));
    }
}
