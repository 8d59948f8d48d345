using Engine;
using QuenbyCore.Identifiable;

/// <summary>Switches whether the toad's landings tear its buttons off.</summary>
public sealed class CreepProjectilesPingable : StatelessPingable
{
    public Creep? creep;

    protected override bool Accepts(PingParameterType type) => type == PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (creep.Exists()) creep.firesProjectiles = parameter.boolParameter;
    }
}
