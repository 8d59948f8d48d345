using Engine;

/// <summary>Brings the game's services into the state in which the main menu begins, wherever the player comes from.</summary>
public sealed class MainMenuInitializer : Component
{
    /// <summary>Where the ears are; its own place unless another is set.</summary>
    public Transform? audioListenerTarget;

    protected override void OnStart()
    {
        TimeManager.Instance.UnPauseGame();
        AudioListenerManager.Target = audioListenerTarget.OrNull() ?? Transform;
        InputManager.EnsureExistence();
        TriggerManager.EnsureExistence();
    }
}
