using Engine;
using QuenbyCore.Utility;

/// <summary>Makes an object glow repeatedly along a curve.</summary>
public sealed class GlowAmountAnimation : Component, IEnableable
{
    public Curve glowCurve = new();

    /// <summary>Defaults to the renderer on the same object.</summary>
    public Renderer? renderer;

    public float speed = 1f;
    public bool isActive;

    private Material? material;
    private float glowAmt;

    public bool IsActive
    {
        get => isActive;
        set => isActive = value;
    }

    protected override void OnStart()
    {
        if (!renderer.Exists()) renderer = Get<Renderer>();
        material = renderer?.Material;
        if (material is null) Log.WarningNoContext("No renderer attached or assigned. This script will do nothing");
    }

    protected override void OnFrame()
    {
        if (material is null) return;
        // The glow fades out half as fast as it appears.
        var target = isActive ? glowCurve.Evaluate(Time.Now * speed) : 0f;
        glowAmt += (target - glowAmt) * MathUtility.Clamp01(isActive ? 2f * Time.Delta : Time.Delta);
        material.SetFloat("_GlowAmt", glowAmt);
    }
}
