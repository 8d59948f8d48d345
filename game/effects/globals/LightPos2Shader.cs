using System.Globalization;
using Engine;

/// <summary>A lamp whose light is drawn by shaders. Numbers 1 to 4 light up the darkness, number 5 lights up water.</summary>
public sealed class LightPos2Shader : Component
{
    public int lightNumber = 1;
    public float lightRadius = 1f;

    private ShaderProperty place;

    protected override void OnCreated() => place = "_DarkLightPos" + lightNumber.ToString(CultureInfo.InvariantCulture);
    protected override void OnFrame() =>
        ShaderGlobals.SetVector(place, new Vector4(Transform.Position.x, Transform.Position.y, Transform.Position.z, lightRadius));

    // Clears the light's position, because the shaders would otherwise continue to draw the light.
    protected override void OnDisabled() => ShaderGlobals.SetVector(place, default);
}
