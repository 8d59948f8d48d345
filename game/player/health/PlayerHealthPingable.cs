using QuenbyCore.Identifiable;

/// <summary>Damages the hero by a negative number, heals him by a positive one, and kills him without a number.</summary>
public sealed class PlayerHealthPingable : StatelessPingable
{
    public DamageType damageType = DamageType.PlayerSword;

    /// <summary>Whether to hurt the hero even while he is protected after a hit.</summary>
    public bool overrideDamageTime;

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None or PingParameterType.Int;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (PlayerManager.Health is not { } health) return;
        var change = parameter.parameterType == PingParameterType.None ? -health.Health : parameter.intParameter;
        if (change < 0) health.Hit(-change, damageType, overrideDamageTime);
        if (change <= 0) return;
        health.Heal(change);
        this.Warning("{0} is trying to heal the player for {1} HP. Maybe you intended to damage?", sender?.Object, change);
    }
}
