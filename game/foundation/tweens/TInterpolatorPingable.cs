/*
 * Turns pings from the level into calls on a TInterpolator. Ping passes only play directions and
 * floats on to the base class and logs an error for other types, and AppearPinged carries them
 * out. Saving and loading go straight to the tween, so this component adds no data of its own.
 */
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Lets the level control a tween, and saves it.</summary>
public sealed class TInterpolatorPingable : PingableStateBehaviour
{
    public TInterpolator interpolator = null!;

    protected override void OnReset() => interpolator = Get<TInterpolator>()!;

    public override void Ping(ErrorLessStateBehaviour? sender, PingParameter parameter, float animationDelay, int index)
    {
        if (parameter.parameterType is PingParameterType.PlayDirection or PingParameterType.Float)
            base.Ping(sender, parameter, animationDelay, index);
        else LogWrongTypeError(parameter);
    }

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        switch (parameter.parameterType)
        {
            case PingParameterType.Float:
                // SetT also makes the value the new target, so a move in progress ends here.
                interpolator.SetT(parameter.floatParameter);
                break;
            case PingParameterType.PlayDirection when parameter.playDirectionParameter == PlayDirection.Stop:
                interpolator.Stop();
                break;
            case PingParameterType.PlayDirection:
                // Stop is handled by the case above, so any direction except Reverse leads to 1.
                interpolator.SetTarget(parameter.playDirectionParameter == PlayDirection.Reverse ? 0f : 1f);
                break;
            default:
                LogWrongTypeError(parameter);
                break;
        }
    }

    public override void SetState(IReader reader) => interpolator.SetState(reader);
    public override void GetState(IWriter writer) => interpolator.GetState(writer);
}
