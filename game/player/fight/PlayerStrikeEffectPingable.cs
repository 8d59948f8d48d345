using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

/// <summary>Shows, where it stands, what the hero's sword would set off.</summary>
public sealed class PlayerStrikeEffectPingable : StatelessPingable
{
    public BitStringEnumMask strikeEffects2 = new(typeof(StrikeEffect2));

    /// <summary>Every ping is taken, but only plain ones do something.</summary>
    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType != PingParameterType.None || PlayerManager.StrikeEffect is not { } strike) return;
        foreach (var effect in PlayerStrikeEffect.STRIKE_EFFECTS)
            if (strikeEffects2.Contains((int)effect)) strike.PlayStrikeEffect(effect, Transform.Position, Transform.Rotation);
    }
}
