using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

/// <summary>Plays effects of a sword hit at its own position when pinged.</summary>
public sealed class PlayerStrikeEffectPingable : StatelessPingable
{
    public BitStringEnumMask strikeEffects2 = new(typeof(StrikeEffect2));

    /// <summary>Accepts all pings, but only reacts to those without a parameter.</summary>
    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType != PingParameterType.None || PlayerManager.StrikeEffect is not { } strike) return;
        foreach (var effect in PlayerStrikeEffect.STRIKE_EFFECTS)
            if (strikeEffects2.Contains((int)effect)) strike.PlayStrikeEffect(effect, Transform.Position, Transform.Rotation);
    }
}
