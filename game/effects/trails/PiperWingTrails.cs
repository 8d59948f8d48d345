using Engine;

/// <summary>Draws a trail behind a character's wings that gets more visible with the running speed.</summary>
public sealed class PiperWingTrails : Component
{
    private const float FullSpeed = 2.1f;

    private static readonly int LocomotionSpeed = NameHash.Of("LocomotionSpeed");

    public Animator? animator;

    private Material? material;
    private Color tint;

    protected override void OnStart()
    {
        material = Get<TrailRenderer>()?.Material;
        tint = material?.GetColor("_TintColor") ?? default;
    }

    protected override void OnFrame()
    {
        if (animator.Exists()) material?.SetColor("_TintColor", tint.WithAlpha(animator.GetFloat(LocomotionSpeed) / FullSpeed));
    }
}
