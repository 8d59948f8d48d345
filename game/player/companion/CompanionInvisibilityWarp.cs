using Engine;

/// <summary>Brings the companion back the moment nobody sees it any more. For the object that is drawn.</summary>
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
