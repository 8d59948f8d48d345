using QuenbyCore.Identifiable;

/// <summary>Pauses the game. What is to end the pause must come without a delay: the game's time stands still.</summary>
public sealed class PauseGamePingable : StatelessPingable
{
    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.NoSaveStateAndNoIdentifier;

    protected override bool Accepts(PingParameterType type) => type == PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType != PingParameterType.Bool) LogWrongTypeError(parameter);
        // Behind the black screen the way decides, and as the picture returns, the game goes on.
        else if (SceneManager.IsUnderWay) return;
        else if (parameter.boolParameter) TimeManager.Instance.PauseGame();
        else TimeManager.Instance.UnPauseGame();
    }
}
