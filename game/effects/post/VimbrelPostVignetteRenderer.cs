using Engine;

public sealed class VimbrelPostVignetteRenderer : PostRenderer<VimbrelPostVignette>
{
    private static readonly Color Harmless = new(0f, 0f, 0f);

    protected override void Render(PostContext context)
    {
        if (Settings.vignetteTexture.value is not { } texture) return;
        // The colour stays in the profile until the game quits.
        if (SaveManager.HasInstance && SaveManager.Configuration.LowViolence) Settings.hurtColor.Override(Harmless);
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
}
