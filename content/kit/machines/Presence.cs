using QuenbyCore.Identifiable;

namespace Vimbrel.Content;

/// <summary>Whether a thing is in the room, or only whether parts of it do what they do. Those who switch them forget it in a save; this
/// one remembers.</summary>
public sealed class Presence : SwitchPingable
{
    public DisableComponentPingable switches = null!;

    protected override void Apply(bool on) => switches.AppearPinged(this, new PingParameter(on));
}
