/*
 * Looks up the style of the chosen world and copies it into global shader values and the engine's
 * fog settings when the component is created. Changing the world later takes effect only after
 * another call to UpdateGlobalShaderVariables.
 */
using Engine;

/// <summary>Applies the visual style of the level's world to all shaders.</summary>
public sealed class SetGlobalShaderVariables : Component
{
    /// <summary>The world whose style is applied; "None" changes nothing.</summary>
    public World world;

    /// <summary>The styles of all worlds, in the order of <see cref="World"/>.</summary>
    public GlobalShaderVariables[] globalShaderVariablesCollection = [];

    /// <summary>
    /// World value 1 reads entry 0. Value 0 gives index -1 and therefore null, as does a world
    /// beyond the end of the collection.
    /// </summary>
    public GlobalShaderVariables? Variables =>
        (int)world - 1 is var index && index >= 0 && index < globalShaderVariablesCollection.Length
            ? globalShaderVariablesCollection[index] : null;

    public void UpdateGlobalShaderVariables()
    {
        if (Variables is not { } look) return;
        // A missing backdrop keeps the previous texture, and the rest of the style is still
        // applied.
        if (look.bgTexture.Exists()) ShaderGlobals.SetTexture("_BGTEX", look.bgTexture);
        else this.Error("No background texture defined, skipping.");
        if (look.fogTexture.Exists()) ShaderGlobals.SetTexture("_FOGTEX", look.fogTexture);
        ShaderGlobals.SetVector("_BGSCALEOFFSET", look.bgScaleOffset);
        ShaderGlobals.SetFloat("_BGSCROLLSPEED", look.bgScrollSpeed);
        ShaderGlobals.SetFloat("_FOGSTARTAMOUNT", look.fogStartAmount);
        ShaderGlobals.SetFloat("_FOGAMOUNT", look.fogAmount);
        ShaderGlobals.SetColor("_GLOWSTARTCOLOR", look.glowStartColor);
        ShaderGlobals.SetColor("_GLOWMIDDLECOLOR", look.glowMiddleColor);
        ShaderGlobals.SetColor("_GLOWENDCOLOR", look.glowEndColor);
        ShaderGlobals.SetFloat("_DOCLOUDS", look.cloudShadows ? 1f : 0f);
        ShaderGlobals.SetColor("_CLOUDCOLOR", look.cloudShadowColor);
        // Unlike the two textures above, this one is written even if missing, so the previous
        // world's cloud texture doesn't remain.
        ShaderGlobals.SetTexture("_CLOUDTEXTURE", look.cloudShadowTexture.OrNull());
        ShaderGlobals.SetVector("_CLOUDDIRECTION", look.cloudDirection);
        (ShaderGlobals.Fog, ShaderGlobals.FogStart, ShaderGlobals.FogEnd) = (look.useFog, look.fogStart, look.fogEnd);
    }

    protected override void OnCreated()
    {
        // Only reports the missing entry; the call below then returns without changing anything.
        if (world != World.None && Variables is null) this.Error(
            "The shaders keep their previous settings, because globalShaderVariablesCollection has no entry for the world {0}.", world);
        UpdateGlobalShaderVariables();
    }
}
