/*
 * Passes the darkness settings to the shader and keeps the light caster in line with the quality
 * option. It subscribes to that option on initialization and unsubscribes on release.
 */
using Engine;

public sealed class VimbrelPostDarknessLightRenderer : PostRenderer<VimbrelPostDarknessLight>
{
    protected override void OnInitialize()
    {
        if (!SaveManager.HasInstance) return;
        var option = SaveManager.Configuration.HighQualityDarkness;
        option.OnValueChanged += SetHighQuality;
        // The event reports only later changes, so the current value is applied here.
        SetHighQuality(option);
    }

    protected override void OnRelease()
    {
        if (SaveManager.HasInstance) SaveManager.Configuration.HighQualityDarkness.OnValueChanged -= SetHighQuality;
    }

    public void SetHighQuality(bool highQuality)
    {
        // High quality turns the simple keyword off and the light caster camera on; low quality
        // does the reverse.
        ShaderGlobals.SetKeyword(W03DarknessLightCaster.SimpleDarkness, !highQuality);
        if (CameraManager.Exists) CameraManager.LightCasterCamera.OrNull()?.SetActive(highQuality);
    }

    protected override void Render(PostContext context)
    {
        var sheet = context.Sheet("Hidden/VimbrelPostDarknessLight");
        sheet.SetColor("_Color", Settings.lightColor);
        sheet.SetFloat("_Lrp1", Settings.darknessFactor);
        sheet.SetFloat("_Lrp2", Settings.lightnessFactor);
        sheet.SetFloat("_OverBoost", Settings.overBoost);
        ShaderGlobals.SetFloat(W03DarknessLightCaster.LightColumns, Settings.lightnessFactor);
        context.Draw(sheet);
    }
}
