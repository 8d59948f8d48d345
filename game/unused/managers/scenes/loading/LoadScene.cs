using Engine;

/// <summary>Opens another scene after a delay, for example after the credits. The countdown stops during pauses.</summary>
public sealed class LoadScene : Component
{
    public SceneEntryPoint entryPoint;
    public SceneLoadMode mode;

    /// <summary>In seconds of game time.</summary>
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
        // Waits for the end of another transition.
        if (Time.Now < loadTime || SceneManager.IsUnderWay) return;
        loadTime = float.PositiveInfinity;
        SceneManager.LoadScene(entryPoint, mode == SceneLoadMode.LoadWithLoadScreen
            ? SceneManager.LoadMode.UseLoadscreen : SceneManager.LoadMode.DirectTransition, doSave: true);
    }
}
