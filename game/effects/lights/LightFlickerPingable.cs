using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>A lamp that consists only of a shader value in its materials. It fades in and out, and flickers now and then.</summary>
public sealed class LightFlickerPingable : PingableStateBehaviour
{
    private const float ShortestFade = 0.001f;

    public string shaderProperty = "_GlowAmt";
    public Interpolation lightEnableInterpolation;
    public float lightEnableDuration = ShortestFade;
    public Interpolation lightDisableInterpolation;
    public float lightDisableDuration = ShortestFade;

    /// <summary>Brightness of the lamp during a flicker, which takes <see cref="socketLightFlickerLength"/> seconds.</summary>
    public Curve lightFlickerCurve = Curve.Constant(1f);
    public float socketLightFlickerLength = 1f;

    /// <summary>
    /// Minimum number of seconds between two flickers. <see cref="socketNoFlickerMax"/> is the maximum, and
    /// <see cref="noFlickerDistrubution"/> determines which values between them are likely.
    /// </summary>
    public float socketNoFlickerMin = 1f;
    public float socketNoFlickerMax = 2f;
    public Curve noFlickerDistrubution = Curve.Linear(0f, 0f, 1f, 1f);

    public float lightMultiplier = 1f;
    public bool isLightEnabled;

    /// <summary>Shared materials that also glow with the lamp.</summary>
    [Serialized] private List<Material?> materials = [];

    public bool enabledInLowQualityMode = true;

    /// <summary>Renderers whose materials glow with the lamp. The light is only updated while one of them is visible.</summary>
    public Renderer?[] affectedMaterials = [];

    private readonly List<Material> ownMaterials = [];
    private int property;
    private float lightT;
    private float flicker = 1f;

    /// <summary>Seconds until the next flicker. During a flicker, <see cref="flickerTime"/> contains the seconds since its start.</summary>
    private float calmLeft;
    private float flickerTime;
    private bool isFlickering;

    public List<Material?> Materials => materials;

    protected override void OnCreated()
    {
        base.OnCreated();
        property = ShaderProperty.Of(shaderProperty);
        Enabled = enabledInLowQualityMode;
        if (!enabledInLowQualityMode) return;
        foreach (var renderer in affectedMaterials)
            if (renderer.OrNull()?.Material is { } material) ownMaterials.Add(material);
        BeginCalm();
    }

    protected override void OnEdited()
    {
        lightEnableDuration = System.MathF.Max(lightEnableDuration, ShortestFade);
        lightDisableDuration = System.MathF.Max(lightDisableDuration, ShortestFade);
    }

    public void SetLightEnabled(bool enabled, bool immediate)
    {
        isLightEnabled = enabled;
        if (immediate) lightT = enabled ? 1f : 0f;
    }

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter) => isLightEnabled = parameter.boolParameter;

    protected override void OnFrame()
    {
        Flicker();
        if (!IsSeen()) return;
        var (duration, curve) = isLightEnabled ? (lightEnableDuration, lightEnableInterpolation)
            : (lightDisableDuration, lightDisableInterpolation);
        lightT = MathUtility.MoveTowards(lightT, isLightEnabled ? 1f : 0f, duration > 0f ? Time.Delta / duration : 1f);
        var value = Interpolate.Get(lightT, curve) * flicker * lightMultiplier;
        foreach (var material in materials)
            if (material.Exists()) material.SetFloat(property, value);
        foreach (var material in ownMaterials) material.SetFloat(property, value);
    }

    // Updates the factor by which flickering changes the brightness. When the lamp is switched off, the factor becomes 0 only after the
    // next flicker, so that the lamp fades out instead of going dark at once.
    private void Flicker()
    {
        if (isFlickering)
        {
            flickerTime += Time.Delta;
            if (flickerTime < socketLightFlickerLength)
            {
                flicker = lightFlickerCurve.Evaluate(flickerTime / socketLightFlickerLength);
                return;
            }

            BeginCalm();
        }
        else if (calmLeft > 0f)
        {
            calmLeft -= Time.Delta;
            if (calmLeft > 0f) return;
            isFlickering = true;
            flickerTime = 0f;
            flicker = lightFlickerCurve.Evaluate(0f);
        }
        else
        {
            BeginCalm();
        }
    }

    private void BeginCalm()
    {
        isFlickering = false;
        flicker = isLightEnabled ? 1f : 0f;
        var share = System.Math.Clamp(noFlickerDistrubution.Evaluate(SharedRandom.Value), 0f, 1f);
        calmLeft = isLightEnabled ? socketNoFlickerMin + (socketNoFlickerMax - socketNoFlickerMin) * share : 0f;
    }

    private bool IsSeen()
    {
        foreach (var renderer in affectedMaterials)
            if (renderer is { IsDestroyed: false, IsVisible: true }) return true;
        return false;
    }

    public override void SetState(IReader reader) => SetLightEnabled(reader.ReadBoolean(), immediate: true);
    public override void GetState(IWriter writer) => writer.Write(isLightEnabled);
}
