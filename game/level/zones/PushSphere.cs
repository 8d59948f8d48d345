using System;
using Engine;

/// <summary>A sphere that pushes the hero away or pulls him in, more strongly towards the centre.</summary>
public class PushSphere : PushZone
{
    /// <summary>Maximum speed in radii per second.</summary>
    private const float FullSpeed = 10f;

    /// <summary>Radius in metres. Compared with world distances, so the object must have a scale of 1.</summary>
    public float radius = 1f;

    /// <summary>Shows the size of the sphere.</summary>
    public Transform? geometry;

    public SphereCollider? trigger;

    private float maxRadius;

    /// <summary>The radius as a fraction of its initial value, at least 0.01.</summary>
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

    /// <summary>Square of the hero's horizontal distance from the centre.</summary>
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
        // Must be set before the base class subscribes to the trigger events. Otherwise, the first event would be missed.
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
