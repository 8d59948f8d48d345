using Engine;
using QuenbyCore.Identifiable;

/// <summary>Sets whether the toad's buttons fly off as projectiles when it lands.</summary>
public sealed class CreepProjectilesPingable : StatelessPingable
{
    public Creep? creep;

    protected override bool Accepts(PingParameterType type) => type == PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (creep.Exists()) creep.firesProjectiles = parameter.boolParameter;
    }
}
