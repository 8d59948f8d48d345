using Engine;

/// <summary>Moves the companion back to the hero as soon as it is off-screen. Belongs on the object with its renderer.</summary>
public sealed class CompanionInvisibilityWarp : Component
{
    private bool isApplicationQuitting;
    private bool isRunning;

    protected override void OnStart() => isRunning = true;
    protected override void OnQuit() => isApplicationQuitting = true;
    protected override void OnDestroyed() => isRunning = false;

    protected override void OnBecameInvisible()
    {
        if (isRunning && !isApplicationQuitting && !SceneManager.IsChangingScene && Object.IsInActiveScene) CompanionManager.Warp();
    }
}
