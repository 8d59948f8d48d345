/*
 * Feeds the darkness shader its lookup table, light colour and factors, and keeps the two light
 * cameras in step with the player's quality option. OnStart decides by scene: in a listed one it
 * subscribes to the option, elsewhere it disables itself and selects the simple variant.
 */
using System;
using Engine;
using QuenbyCore.Rendering;

/// <summary>Draws the darkness of the third world over the image, with the colours of a lookup table.</summary>
public sealed class W03DarknessLightCaster : ShaderImageEffectCommandBuffer
{
    internal const string SimpleDarkness = "NSWITCH_SIMPLE_DARKNESS";
    internal const string LightColumns = "_GLOBALLIGHTCOLUMNSFACTOR";

    /// <summary>
    /// The first of two cameras that render which areas are lit by characters made of light. Both are only active at high quality.
    /// </summary>
    public Camera? lightCaster1;
    public Camera? lightCaster2;

    public Texture3D? lookupTexture;
    public Color lightColor = Color.White;
    public float darknessFactor;
    public float lightColumnsFactor;

    public string scaleName = "_Scale";
    public string offsetName = "_Offset";
    public string darknessFactorName = "_Lrp1";
    public string lightColumnsFactorName = "_Lrp2";
    public string lookupTextureName = "_ClutTex1";
    public string lightColorName = "_Color";

    public SceneIdentifier[] activeScenes = [SceneIdentifier.W03_L01, SceneIdentifier.W03_L02, SceneIdentifier.W03_L03];

    public override int BlitShaderPass => 1;

    public void SetHighQuality(bool highQuality)
    {
        // The keyword selects the simple variant, so it is on exactly when the cameras are off.
        ShaderGlobals.SetKeyword(SimpleDarkness, !highQuality);
        lightCaster1.OrNull()?.Object.SetActive(highQuality);
        lightCaster2.OrNull()?.Object.SetActive(highQuality);
    }

    protected override void OnStart()
    {
        base.OnStart();
        if (Array.IndexOf(activeScenes, SceneManager.Scene) < 0)
        {
            Enabled = false;
            // The keyword is global and the cameras have their own objects, so disabling this
            // component alone wouldn't change them.
            SetHighQuality(false);
            return;
        }

        var option = SaveManager.Configuration.HighQualityDarkness;
        option.OnValueChanged += SetHighQuality;
        // Applies the current value now; the handler above covers later changes.
        SetHighQuality(option);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // Also runs where OnStart returned early; removing a handler that was never added does
        // nothing.
        if (SaveManager.HasInstance) SaveManager.Configuration.HighQualityDarkness.OnValueChanged -= SetHighQuality;
    }

    protected override void SetupMaterial(Material material)
    {
        base.SetupMaterial(material);
        if (!lookupTexture.Exists())
        {
            this.Error("The darkness isn't set up, because the field \"lookupTexture\" isn't set.");
            return;
        }

        // With a table 16 texels wide, the scale is 15/16 = 0.9375 and the offset 1/32 = 0.03125.
        lookupTexture.SetUp(material, scaleName, offsetName, lookupTextureName);
        material.SetFloat(darknessFactorName, darknessFactor);
        material.SetFloat(lightColumnsFactorName, lightColumnsFactor);
        // Set globally as well, so that shaders of other materials can read the same factor.
        ShaderGlobals.SetFloat(LightColumns, lightColumnsFactor);
        material.SetColor(lightColorName, lightColor);
    }
}
