using System;
using Engine;

/// <summary>Makes the sword glow while it is charged and during the last attack of a combo.</summary>
public sealed partial class SwordController
{
    private static readonly int GlowAmount = NameHash.Of("_GlowAmt");

    public PlayerFight playerFight = null!;
    public ExtendedCurve swordGlowInterpolation = new();

    /// <summary>Time constant of the glow's fade-out, in seconds.</summary>
    public float fadeOutDuration = 2.5f;

    private float glowAmt;
    private float glowTargetT;

    /// <summary>The minimum glow, set by the level's scripts.</summary>
    public float GlowOverride { get; set; }

    private void UpdateGlow()
    {
        if (playerFight.IsCharging)
        {
            SetGlow(swordGlowInterpolation.Get(MathF.Max(playerFight.SpecialCharge, GlowOverride)));
            return;
        }

        if (glowAmt == MathF.Max(glowTargetT, GlowOverride)) return;
        var next = glowAmt + (glowTargetT - glowAmt) * Math.Clamp(Time.Delta / fadeOutDuration, 0f, 1f);
        // When the remaining difference is too small to be visible, the glow is set to its target value.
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
