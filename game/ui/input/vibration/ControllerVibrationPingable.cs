using QuenbyCore.Identifiable;
using QuenbyCore.State;

public sealed class ControllerVibrationPingable : PingableStateBehaviour
{
    public Vibration vibration = null!;
    public float duration = 0.5f;

    public bool transmit = true;

    protected override bool Accepts(PingParameterType type) =>
        type is PingParameterType.None or PingParameterType.Bool or PingParameterType.PlayDirection;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        switch (parameter.parameterType)
        {
            case PingParameterType.Bool:
                transmit = parameter.boolParameter;
                break;
            case PingParameterType.None or PingParameterType.PlayDirection:
                var direction = parameter.parameterType == PingParameterType.None
                    ? PlayDirection.Forward : parameter.playDirectionParameter;
                if (!transmit) break;
                // The hero's vibration component mixes all patterns. Gamepads play only this mix.
                var hands = PlayerManager.PlayerManagerAndPlayerExists ? PlayerManager.Vibration : null;
                if (direction == PlayDirection.Forward && hands is not null) hands.Vibrate(vibration, duration);
                else InputManager.Vibrate(vibration, duration, direction);
                break;
            default:
                LogWrongTypeError(parameter);
                break;
        }
    }

    public override void GetState(IWriter writer)
    {
        var flags = new BooleanWriter(writer);
        flags.Write(transmit);
        flags.Close();
    }

    public override void SetState(IReader reader) => transmit = new BooleanReader(reader).Read();
}
