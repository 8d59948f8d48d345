using QuenbyCore.Identifiable;

/// <summary>
/// Pauses the game or continues it when pinged. A ping that ends the pause must have no delay, because game time stands still.
/// </summary>
public sealed class PauseGamePingable : StatelessPingable
{
    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.NoSaveStateAndNoIdentifier;

    protected override bool Accepts(PingParameterType type) => type == PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType != PingParameterType.Bool) LogWrongTypeError(parameter);
        // Ignored during a screen transition, which controls the pause itself and continues the game at the end.
        else if (SceneManager.IsUnderWay) return;
        else if (parameter.boolParameter) TimeManager.Instance.PauseGame();
        else TimeManager.Instance.UnPauseGame();
    }
}
