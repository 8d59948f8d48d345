using QuenbyCore.Identifiable;

/// <summary>Adds a state to the hero or removes it.</summary>
public sealed class PlayerStatePingable : StatelessPingable
{
    /// <summary>Must be a single state.</summary>
    public PlayerState state = PlayerState.Waiting;

    /// <summary>Whether the hero has the state when the level starts.</summary>
    public bool enabledByDefault;

    protected override void OnStart()
    {
        base.OnStart();
        if (enabledByDefault) PlayerManager.AddState(state);
    }

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        // Signals must not change the hero's states while a checkpoint is being loaded.
        if (SceneManager.CurrentWay is Way.Death or Way.LoadCheckpoint) return;
        if (parameter.boolParameter) PlayerManager.AddState(state);
        else PlayerManager.RemoveState(state);
    }
}
