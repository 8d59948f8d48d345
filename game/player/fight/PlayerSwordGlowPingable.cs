using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Fades the glow of the hero's sword in and out.</summary>
public sealed class PlayerSwordGlowPingable : StatelessPingable
{
    public ExtendedCurve interpolation = new();
    public float duration = 1f;

    private float t;
    private float targetT;

    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.Normal;

    public override void SetState(IReader reader) => (t, targetT) = (reader.ReadSingle(), reader.ReadSingle());

    public override void GetState(IWriter writer)
    {
        writer.Write(t);
        writer.Write(targetT);
    }

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.Bool or PingParameterType.Reset;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter) =>
        targetT = parameter.parameterType == PingParameterType.Bool && parameter.boolParameter ? 1f : 0f;

    protected override void OnFrame()
    {
        if (PlayerManager.Sword is not { } sword || sword.GlowOverride == targetT) return;
        t = Math.Clamp(t + (targetT > 0f ? Time.Delta : -Time.Delta) / duration, 0f, 1f);
        sword.GlowOverride = interpolation.Get(t);
    }
}
