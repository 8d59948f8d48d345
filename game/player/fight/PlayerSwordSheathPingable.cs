using QuenbyCore.Identifiable;

/// <summary>Keeps the hero's sword on his back or in his hand, until it is reset.</summary>
public sealed class PlayerSwordSheathPingable : StatelessPingable
{
    protected override bool Accepts(PingParameterType type) =>
        type is PingParameterType.Bool or PingParameterType.Reset or PingParameterType.BoolExtra1;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (PlayerManager.Sword is not { } sword) return;
        // With the extra one he moves his hand; else it is there at once.
        if (parameter.parameterType == PingParameterType.BoolExtra1) sword.ForceSheathAnimated(parameter.boolParameterExtra1);
        else sword.ForceSheath = parameter.parameterType == PingParameterType.Bool ? parameter.boolParameter : null;
    }
}
