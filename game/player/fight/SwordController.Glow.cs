using System;
using Engine;

/// <summary>The blade glows as it is charged, and in a combo's last blow.</summary>
public sealed partial class SwordController
{
    private static readonly int GlowAmount = NameHash.Of("_GlowAmt");

    public PlayerFight playerFight = null!;
    public ExtendedCurve swordGlowInterpolation = new();

    /// <summary>How slowly the glow dies down, in seconds.</summary>
    public float fadeOutDuration = 2.5f;

    private float glowAmt;
    private float glowTargetT;

    /// <summary>At least so much, for the level's scripts.</summary>
    public float GlowOverride { get; set; }

    private void UpdateGlow()
    {
        if (playerFight.IsCharging)
        {
            SetGlow(swordGlowInterpolation.Get(MathF.Max(playerFight.SpecialCharge, GlowOverride)));
            return;
        }

        if (glowAmt == glowTargetT) return;
        var next = glowAmt + (glowTargetT - glowAmt) * Math.Clamp(Time.Delta / fadeOutDuration, 0f, 1f);
        // What nobody sees any more may rest.
        SetGlow(MathF.Max(MathF.Abs(next - glowTargetT) < 0.002f ? glowTargetT : next, GlowOverride));
    }

    private void OnFinalAttackBegins()
    {
        glowTargetT = 1f;
        SetGlow(1f);
    }

    private void FadeGlow() => glowTargetT = 0f;

    private void SetGlow(float amount)
    {
        glowAmt = amount;
        foreach (var renderer in renderers)
            if (renderer.Exists()) renderer.Material?.SetFloat(GlowAmount, amount);
    }
}
