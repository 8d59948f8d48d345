using System;
using Engine;

/// <summary>What follows a scene.</summary>
[Serializable]
public sealed class SplashScreenSceneLoad
{
    public SplashScreenSceneLoadMode mode;
    public SceneIdentifier scene;
    public SceneEntryPoint entryPoint;
    public bool useLoadScreen;

    private bool hasLoaded;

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
        if (mode == SplashScreenSceneLoadMode.ExitGame) Application.Quit();
        else Scenes.Load(scene.ToString(), SceneLoadMode.Single);
    }

    public void Update()
    {
    }
}
