using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

namespace Vimbrel.Content.W02;

/// <summary>
/// Controls the brightness of the lamp works. The wind-up man's lantern gives a little light, each coil of the great lamp adds some, and
/// all five coils make the hall bright.
/// </summary>
public sealed class HallLight : PingableStateBehaviour
{
    public const int Coils = 5;

    /// <summary>Change of the brightness per second, divided by eight.</summary>
    private const float Speed = 0.16f;

    /// <summary>Tints of the brightest surfaces: in the dark, by lantern light, and by the light of the great lamp.</summary>
    public Color[] light = [];
    public Color[] middle = [];
    public Color[] shade = [];

    public bool lantern = true;

    /// <summary>The light around the wind-up man, on the floor and on the wall. It shrinks when his lantern goes out.</summary>
    public Projector[] glow = [];

    private float reach;
    private int lit;
    private float brightness = -1f;

    /// <summary>
    /// The brightness towards which the hall fades: 0 is dark, 1 the light of the lantern, 2 the light of the great lamp.
    /// </summary>
    private float Wanted => lit >= Coils ? 2f : (lantern ? 1f : 0f) + lit * 0.12f;

    protected override void OnCreated()
    {
        base.OnCreated();
        reach = glow[0].OrthographicSize;
    }

    protected override void OnFrame()
    {
        if (brightness == Wanted) return;
        brightness = brightness < 0f ? Wanted : MathUtility.MoveTowards(brightness, Wanted, Time.Delta * Speed * 8f);
        Wash("_WASHLIGHT", light);
        Wash("_WASHMIDDLE", middle);
        Wash("_WASHSHADE", shade);
        // Without the lantern, the hall's brightness is below 0.5 until the great lamp burns. Then the wind-up man gets a new lantern.
        foreach (var circle in glow) circle.OrthographicSize = reach * MathUtility.Clamp01(brightness * 2f - 1f);
    }

    /// <summary>
    /// Accepts two types of pings: one without a value lights another coil of the great lamp, one with a Boolean switches the wind-up man's
    /// lantern on or off.
    /// </summary>
    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None or PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType == PingParameterType.Bool) lantern = parameter.boolParameter;
        else lit++;
    }

    public override void SetState(IReader reader)
    {
        lantern = reader.ReadBoolean();
        lit = reader.ReadByte();
        brightness = -1f;
    }

    public override void GetState(IWriter writer)
    {
        writer.Write(lantern);
        writer.WriteByte(lit);
    }

    private void Wash(string name, Color[] colors) =>
        ShaderGlobals.SetColor(name, brightness < 1f ? Color.Lerp(colors[0], colors[1], brightness)
            : Color.Lerp(colors[1], colors[2], brightness - 1f));
}
