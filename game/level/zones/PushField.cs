using System;
using Engine;

/// <summary>A box that drives the hero along its own forward axis: a wind, a slope, a stream. It is strongest at its back.</summary>
public sealed class PushField : PushZone
{
    public BoxCollider? trigger;

    /// <summary>The full strength, in depths of the box a second.</summary>
    public float powerMultiplier = 10f;

    public Vector3 BoxSize => Trigger is { } box ? Vector3.Scale(Transform.LocalScale, box.Size) : Vector3.Zero;

    /// <summary>From the lower edge of the box's back.</summary>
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
