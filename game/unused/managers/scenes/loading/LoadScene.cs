using Engine;

/// <summary>Leads on by itself after a while, such as from the credits. The countdown stands still in a pause.</summary>
public sealed class LoadScene : Component
{
    public SceneEntryPoint entryPoint;
    public SceneLoadMode mode;

    /// <summary>In seconds of the game.</summary>
    public float delay;

    private float loadTime;

    public enum SceneLoadMode
    {
        LoadImmediate = 0,
        LoadWithLoadScreen = 1,
    }

    protected override void OnStart() => loadTime = Time.Now + delay;

    protected override void OnFrame()
    {
        // Another way ends first.
        if (Time.Now < loadTime || SceneManager.IsUnderWay) return;
        loadTime = float.PositiveInfinity;
        SceneManager.LoadScene(entryPoint, mode == SceneLoadMode.LoadWithLoadScreen
            ? SceneManager.LoadMode.UseLoadscreen : SceneManager.LoadMode.DirectTransition, doSave: true);
    }
}
