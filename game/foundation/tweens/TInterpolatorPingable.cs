using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Lets signals of the level run a tween.</summary>
public sealed class TInterpolatorPingable : PingableStateBehaviour
{
    [Serialized] internal TInterpolator? interpolator;

    public override void SetState(IReader reader) => interpolator!.SetState(reader);
    public override void GetState(IWriter writer) => interpolator!.GetState(writer);

    public override void Ping(ErrorLessStateBehaviour? sender, PingParameter parameter, float animationDelay, int index)
    {
        if (parameter.parameterType is PingParameterType.PlayDirection or PingParameterType.Float) base.Ping(sender, parameter, animationDelay, index);
        else LogWrongTypeError(parameter);
    }

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType == PingParameterType.Float) interpolator!.SetT(parameter.floatParameter);
        else if (parameter.parameterType != PingParameterType.PlayDirection) LogWrongTypeError(parameter);
        else if (parameter.playDirectionParameter == PlayDirection.Stop) interpolator!.Stop();
        else interpolator!.SetTarget(parameter.playDirectionParameter == PlayDirection.Forward ? 1f : 0f);
    }

    protected override void OnReset() => interpolator = Get<TInterpolator>();
}
