using QuenbyCore.Identifiable;

/// <summary>Ends what the hero is using, or on his way to use.</summary>
public sealed class PlayerCancelInteractPingable : StatelessPingable
{
    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        PlayerManager.AutoMove?.CallOff();
        PlayerManager.Interact?.BreakInteraction();
    }
}
