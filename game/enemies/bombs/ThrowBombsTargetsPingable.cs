using Engine;
using QuenbyCore.Identifiable;

/// <summary>Changes the targets of a character who throws bombs.</summary>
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
