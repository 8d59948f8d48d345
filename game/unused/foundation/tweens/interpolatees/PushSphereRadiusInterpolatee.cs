using Engine;

/// <summary>Lets a tween control the radius of a push zone.</summary>
public sealed class PushSphereRadiusInterpolatee : Component, ITInterpolatee
{
    public PushSphere pushSphere = null!;

    public float T
    {
        get => pushSphere.NormalizedRadius;
        set
        {
            if (!pushSphere.IsDestroyed) pushSphere.NormalizedRadius = value;
        }
    }

    protected override void OnEdited() => pushSphere ??= Get<PushSphere>()!;
}
