using Engine;
using QuenbyCore.Identifiable;

/// <summary>Gives somebody who throws bombs other targets.</summary>
public sealed class ThrowBombsTargetsPingable : StatelessPingable
{
    public ThrowBombsPingable? bombThrower;
    public Transform[] targets = [];
    public bool includePlayer;

    protected override bool Accepts(PingParameterType type) => type == PingParameterType.None;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (bombThrower.Exists()) (bombThrower.targets, bombThrower.includePlayer) = (targets, includePlayer);
    }
}
