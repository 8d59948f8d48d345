using QuenbyCore.Identifiable;
using QuenbyCore.State;

namespace Vimbrel.Content;

/// <summary>Turns a stem of the band on or off when pinged.</summary>
public sealed class StemPingable : PingableStateBehaviour
{
    public Band band = null!;
    public Stem stem;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter) =>
        band.Let(stem, parameter.boolParameter ? 1f : 0f);
    public override void SetState(IReader reader) => band.Let(stem, reader.ReadBoolean() ? 1f : 0f);
    public override void GetState(IWriter writer) => writer.Write(band.volumes[(int)stem] > 0f);
    protected override bool Accepts(PingParameterType type) => type == PingParameterType.Bool;
}
