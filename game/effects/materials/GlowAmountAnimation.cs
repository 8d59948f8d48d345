using Engine;
using QuenbyCore.Utility;

/// <summary>Lets a thing glow along a curve, over and over, while it is switched on.</summary>
public sealed class GlowAmountAnimation : Component, IEnableable
{
    public Curve glowCurve = new();

    /// <summary>The one on the same object, unless another is set.</summary>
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
        // It fades half as fast as it comes.
        var target = isActive ? glowCurve.Evaluate(Time.Now * speed) : 0f;
        glowAmt += (target - glowAmt) * MathUtility.Clamp01(isActive ? 2f * Time.Delta : Time.Delta);
        material.SetFloat("_GlowAmt", glowAmt);
    }
}
