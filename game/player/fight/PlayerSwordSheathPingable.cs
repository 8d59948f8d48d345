using QuenbyCore.Identifiable;

/// <summary>Forces the hero's sword to stay on his back or in his hand, until reset.</summary>
public sealed class PlayerSwordSheathPingable : StatelessPingable
{
    protected override bool Accepts(PingParameterType type) =>
        type is PingParameterType.Bool or PingParameterType.Reset or PingParameterType.BoolExtra1;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (PlayerManager.Sword is not { } sword) return;
        // A ping with this extra parameter moves the sword with an animation, all others immediately.
        if (parameter.parameterType == PingParameterType.BoolExtra1) sword.ForceSheathAnimated(parameter.boolParameterExtra1);
        else sword.ForceSheath = parameter.parameterType == PingParameterType.Bool ? parameter.boolParameter : null;
    }
}
