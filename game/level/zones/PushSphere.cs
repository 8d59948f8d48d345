using System;
using Engine;

/// <summary>A ball that pushes the hero away or pulls him in, the stronger the nearer he is to its middle.</summary>
public class PushSphere : PushZone
{
    /// <summary>The full strength, in radii a second.</summary>
    private const float FullSpeed = 10f;

    /// <summary>Kept at scale 1: the radius is compared with distances in the world.</summary>
    public float radius = 1f;

    /// <summary>What shows how far it reaches.</summary>
    public Transform? geometry;

    public SphereCollider? trigger;

    private float maxRadius;

    /// <summary>The radius as a share of the one that the level gave it; never quite 0.</summary>
    public float NormalizedRadius
    {
        get => FullRadius > 0f ? radius / FullRadius : 0f;
        set
        {
            radius = Math.Clamp(value, 0.01f, 1f) * FullRadius;
            SetGeometryScale();
        }
    }

    public override bool Active
    {
        get => base.Active;
        set
        {
            base.Active = value;
            SetGeometryScale();
        }
    }

    /// <summary>Seen from above.</summary>
    public override float PlayerSqrDistance => VectorUtility.SquareDistanceXZ(PlayerManager.Position, Transform.Position);

    private float FullRadius => maxRadius * Transform.WorldScale.Largest();

    private SphereCollider Trigger
    {
        get
        {
            if (trigger.Exists()) return trigger;
            trigger = Get<SphereCollider>() ?? Object.Add<SphereCollider>();
            trigger.IsTrigger = true;
            return trigger;
        }
    }

    public void SetGeometryScale()
    {
        if (geometry.Exists()) geometry.LocalScale = Transform.LocalScale * (radius / 3f);
    }

    public override void DoGravity()
    {
        var share = PlayerSqrDistance / (radius * radius);
        if (!(share < 1f)) return;
        var strength = Math.Clamp((1f - share) * power, 0f, 1f) * FullSpeed;
        Push((PlayerManager.Position - Transform.Position).Normalized * (Sign * strength * radius * Time.PhysicsStep));
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        maxRadius = radius;
    }

    protected override void OnStart()
    {
        // Before anybody listens for visitors, or the first would come unnoticed.
        Trigger.Radius = radius;
        base.OnStart();
        Active = active;
        if (interpolator.Exists()) interpolator.SetT(active ? 1f : 0f);
    }

    protected override void OnPhysicsStep()
    {
        if (Trigger.Radius != radius) Trigger.Radius = radius;
        base.OnPhysicsStep();
    }

    protected override void OnEdited()
    {
        if (trigger.Exists()) trigger.Radius = radius;
        SetGeometryScale();
    }
}
