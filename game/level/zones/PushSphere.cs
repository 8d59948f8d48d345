using System;
using Engine;

/// <summary>A ball that pushes the hero away or pulls him in.</summary>
public partial class PushSphere : Component
{
    public float radius;

    /// <summary>What shows how far it reaches.</summary>
    public Transform? geometry;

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

    private float FullRadius => maxRadius * Transform.WorldScale.Largest();

    public void SetGeometryScale()
    {
        if (geometry.Exists()) geometry.LocalScale = Transform.LocalScale * (radius / 3f);
    }

    protected override void OnCreated() => maxRadius = radius;
}
