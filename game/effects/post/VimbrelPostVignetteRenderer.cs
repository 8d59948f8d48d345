/*
 * Applies the vignette in one of two ways. Render gives the texture and all colours and factors to
 * a shader, while LeavesToLookup mixes them into a single tint, leaves it with the context and
 * returns true. Both call ChooseColor first, so that the hurt colour is settled before it is read.
 */
using System;
using Engine;

public sealed class VimbrelPostVignetteRenderer : PostRenderer<VimbrelPostVignette>
{
    private static readonly Color Harmless = new(0f, 0f, 0f);

    protected override void Render(PostContext context)
    {
        if (Settings.vignetteTexture.value is not { } texture) return;
        ChooseColor();
        var sheet = context.Sheet("Hidden/VimbrelPostVignette");
        sheet.SetTexture("_Vignette", texture);
        sheet.SetColor("_Color", Settings.mainColor);
        sheet.SetColor("_InventoryColor", Settings.inventoryColor);
        sheet.SetFloat("_Inventory", Settings.inventoryFactor);
        sheet.SetColor("_CombatColor", Settings.combatColor);
        sheet.SetFloat("_Combat", Settings.combatFactor);
        sheet.SetColor("_HurtColor", Settings.hurtColor);
        sheet.SetFloat("_Hurt", Settings.hurtFactor);
        context.DrawOver(sheet);
    }

    protected override bool LeavesToLookup(PostContext context)
    {
        if (Settings.vignetteTexture.value is not { } texture) return false;
        ChooseColor();
        // Mixes the colours in the same way as the shader.
        float hurt = Settings.hurtFactor, combat = Settings.combatFactor;
        var tint = Color.LerpUnclamped(Color.LerpUnclamped(Color.LerpUnclamped(Settings.mainColor, Settings.combatColor, combat),
            Settings.inventoryColor, Settings.inventoryFactor), Settings.hurtColor, hurt);
        // The tint's alpha is replaced by the strength below, so a tint that isn't opaque can't be
        // passed on this way.
        if (tint.a != 1f) return false;
        // The strength starts at 1 and grows with the larger weighted factor: hurt 0.5 and combat
        // 1 give 1 + max(0.4, 0.5) = 1.5.
        context.LeaveTint(texture, tint.WithAlpha(1f + Math.Max(hurt * 0.8f, combat * 0.5f)));
        return true;
    }

    private void ChooseColor()
    {
        // With reduced violence, injuries are black instead of red. The post-processing profile keeps this colour until the game quits.
        if (SaveManager.HasInstance && SaveManager.Configuration.LowViolence) Settings.hurtColor.Override(Harmless);
    }
}
