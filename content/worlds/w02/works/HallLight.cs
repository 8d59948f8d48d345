using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

namespace Vimbrel.Content.W02;

/// <summary>How bright the lamp works are: a friend's lantern gives a little, each coil of the great lamp
/// some more, and all five the day.</summary>
public sealed class HallLight : PingableStateBehaviour
{
    public const int Coils = 5;

    /// <summary>A second for a coil.</summary>
    private const float Speed = 0.16f;

    /// <summary>The washes in the dark, by lantern light, and by that of the great lamp.</summary>
    public Color[] light = [];
    public Color[] middle = [];
    public Color[] shade = [];

    /// <summary>The lantern burns.</summary>
    public bool lantern = true;

    private int lit;
    private float brightness = -1f;

    /// <summary>0 is the dark, 1 lantern light, 2 the great lamp's.</summary>
    private float Wanted => lit >= Coils ? 2f : (lantern ? 1f : 0f) + lit * 0.12f;

    protected override void OnFrame()
    {
        if (brightness == Wanted) return;
        brightness = brightness < 0f ? Wanted : MathUtility.MoveTowards(brightness, Wanted, Time.Delta * Speed * 8f);
        Wash("_WASHLIGHT", light);
        Wash("_WASHMIDDLE", middle);
        Wash("_WASHSHADE", shade);
    }

    /// <summary>A plain push is one coil more; a switch is the lantern.</summary>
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
