using Engine;

/// <summary>Opens the levels of the first world with the keys F1 to F6.</summary>
public sealed class DebugLevelChange : Component
{
    private static readonly (Key Key, SceneEntryPoint Entry)[] MAPPINGS =
    [
        (Key.F1, SceneEntryPoint.W01_L01_E01), (Key.F2, SceneEntryPoint.W01_L02_E01), (Key.F3, SceneEntryPoint.W01_L03_E01),
        (Key.F4, SceneEntryPoint.W01_L04_E01), (Key.F5, SceneEntryPoint.W01_L05_E01), (Key.F6, SceneEntryPoint.W01_L06_E01),
    ];

    protected override void OnFrame()
    {
        foreach (var (key, entry) in MAPPINGS)
            if (Keyboard.WentDown(key)) SceneManager.LoadScene(entry, SceneManager.LoadMode.UseLoadscreen, doSave: true);
    }
}
