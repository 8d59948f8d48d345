using Engine;

/// <summary>
/// Stores whether the scene is starting, the game is being played, or the hero is dying. Unused, because <see cref="PlayerManager"/>
/// determines what the hero can do.
/// </summary>
public sealed class GameStateManager : Component
{
    private static readonly Singleton<GameStateManager> Single = new(perScene: true, static manager => manager.Initialize());

    private GameState currentState = GameState.Playing;
    private GameState previousState = GameState.Playing;

    public static GameStateManager Instance => Single.Ensure()!;
    public static bool HasInstance => Single.Current is not null;
    public static GameState PreviousState => Instance.previousState;
    public static bool PlayerCanMove => CurrentState == GameState.Playing;

    public static GameState CurrentState
    {
        get => Instance.currentState;
        set => Instance.SetState(value);
    }

    public static void EnsureExistence() => Single.Ensure();

    public void SetState(GameState state)
    {
        if (state == currentState) return;
        previousState = currentState;
        currentState = state;
    }

    protected override void OnStart() => Single.Claim(this, "Game State Managers");

    private void Initialize() => Transform.SetParent(ManagerRoot.SceneRoot);
}
