using System.Globalization;
using Engine;

/// <summary>A lamp whose light shaders paint. Numbers 1 to 4 open the darkness, 5 lies on water.</summary>
public sealed class LightPos2Shader : Component
{
    public int lightNumber = 1;
    public float lightRadius = 1f;

    private ShaderProperty place;

    protected override void OnCreated() => place = "_DarkLightPos" + lightNumber.ToString(CultureInfo.InvariantCulture);
    protected override void OnFrame() =>
        ShaderGlobals.SetVector(place, new Vector4(Transform.Position.x, Transform.Position.y, Transform.Position.z, lightRadius));

    // Nobody else would put it out.
    protected override void OnDisabled() => ShaderGlobals.SetVector(place, default);
}
