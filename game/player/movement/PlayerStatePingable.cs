using QuenbyCore.Identifiable;

/// <summary>Lets the hero enter one of his states, or leave it.</summary>
public sealed class PlayerStatePingable : StatelessPingable
{
    /// <summary>Exactly one.</summary>
    public PlayerState state = PlayerState.Waiting;

    /// <summary>He enters it as the level begins.</summary>
    public bool enabledByDefault;

    protected override void OnStart()
    {
        base.OnStart();
        if (enabledByDefault) PlayerManager.AddState(state);
    }

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        // While he is set back to a checkpoint, nobody frees him or holds him.
        if (SceneManager.CurrentWay is Way.Death or Way.LoadCheckpoint) return;
        if (parameter.boolParameter) PlayerManager.AddState(state);
        else PlayerManager.RemoveState(state);
    }
}
