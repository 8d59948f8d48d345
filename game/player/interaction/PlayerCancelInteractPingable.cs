using QuenbyCore.Identifiable;

/// <summary>Cancels the hero's current interaction, or his walk to an object.</summary>
public sealed class PlayerCancelInteractPingable : StatelessPingable
{
    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        PlayerManager.AutoMove?.CallOff();
        PlayerManager.Interact?.BreakInteraction();
    }
}
