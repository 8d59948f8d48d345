using System;
using Engine;
using QuenbyCore.Async;

/// <summary>
/// An action at the end of a scene or after a choice in a menu: opens another scene, restarts the level or quits the game. Performed only
/// once.
/// </summary>
[Serializable]
public sealed class SplashScreenSceneLoad
{
    public SplashScreenSceneLoadMode mode;
    public SceneIdentifier scene;
    public SceneEntryPoint entryPoint;
    public bool useLoadScreen;

    private bool hasLoaded;
    private AsyncResult<bool>? restartPreparationResult;

    public enum SplashScreenSceneLoadMode
    {
        Scene = 0,
        EntryPoint = 1,
        ExitGame = 2,
        RestartScene = 3,
    }

    public static SplashScreenSceneLoad GetDefault() => new() { scene = SceneIdentifier.W00_L00, entryPoint = SceneEntryPoint.W01_L01_E01 };

    public void Load()
    {
        if (hasLoaded) return;
        hasLoaded = true;
        var loadMode = useLoadScreen ? SceneManager.LoadMode.UseLoadscreen : SceneManager.LoadMode.DirectTransition;
        switch (mode)
        {
            case SplashScreenSceneLoadMode.EntryPoint:
                SceneManager.LoadScene(entryPoint, loadMode, doSave: true);
                break;
            case SplashScreenSceneLoadMode.ExitGame:
                Application.Quit();
                break;
            case SplashScreenSceneLoadMode.RestartScene:
                restartPreparationResult ??= SaveManager.Instance.LoadRestartDataAsync();
                break;
            default:
                SceneManager.LoadScene(scene, loadMode, doSave: true);
                break;
        }
    }

    /// <summary>Restarts the level as soon as the data from its beginning is back in memory. Must be called in every frame.</summary>
    public void Update()
    {
        if (restartPreparationResult is not { IsCompleted: true }) return;
        restartPreparationResult = null;
        SceneManager.RestartScene();
    }
}
