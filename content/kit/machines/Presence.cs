using QuenbyCore.Identifiable;

namespace Vimbrel.Content;

/// <summary>
/// Switches objects or components on and off and saves their state, because the components that do the switching don't save it.
/// </summary>
public sealed class Presence : SwitchPingable
{
    public DisableComponentPingable switches = null!;

    protected override void Apply(bool on) => switches.AppearPinged(this, new PingParameter(on));
}
