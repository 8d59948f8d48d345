using Engine;
using QuenbyCore.Utility;

/// <summary>Makes the air in front of a windmill visible while the windmill blows.</summary>
public sealed class WindTunnel : Component
{
    private const float Visible = 0.5f;

    public MeshRenderer tunnel = null!;

    private Material? material;
    private Windmill? windmill;
    private Color color;
    private float alpha;

    private float Target => windmill is { IsDestroyed: false, Enabled: true } ? Visible : 0f;

    protected override void OnStart()
    {
        material = tunnel.Material;
        color = material?.Color ?? Color.White;
        windmill = Transform.Parent.OrNull()?.Get<Windmill>();
        Show(Target);
    }

    protected override void OnFrame()
    {
        if (alpha != Target) Show(MathUtility.MoveTowards(alpha, Target, Visible * Time.Delta));
    }

    private void Show(float newAlpha) => material?.Color = color.WithAlpha(alpha = newAlpha);
}
