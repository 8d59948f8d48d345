using Engine;

/// <summary>Prepares the game's managers for the main menu, regardless of the previous scene.</summary>
public sealed class MainMenuInitializer : Component
{
    /// <summary>The position of the audio listener. Defaults to this object.</summary>
    public Transform? audioListenerTarget;

    protected override void OnStart()
    {
        TimeManager.Instance.UnPauseGame();
        AudioListenerManager.Target = audioListenerTarget.OrNull() ?? Transform;
        InputManager.EnsureExistence();
        TriggerManager.EnsureExistence();
    }
}
