using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content.W01;

/// <summary>Makes the companion fly ahead to a position when pinged, to show the player where to go.</summary>
public sealed class LampFlight : StatelessPingable
{
    public Transform place = null!;

    protected override bool Accepts(PingParameterType type) => type == PingParameterType.None;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter) =>
        CompanionManager.Navigation?.TrySetDestination(place.Position);
}
