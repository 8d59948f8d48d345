using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>
/// Lets developers start a new game in another scene with the option "-load W01_L03_E01" or "-load W01_L03". "-newgameloadscreen" shows the
/// load screen first.
/// </summary>
public sealed class CommandLineArgsToScene : Component
{
    public SceneLoaderPingable sceneLoader = null!;

    private bool initialized;

    public static bool IsArg(string arg, string name) => string.Equals(arg, name, StringComparison.OrdinalIgnoreCase);

    public static T? StringToScene<T>(string text) where T : struct, Enum =>
        Enum.TryParse<T>(text, ignoreCase: true, out var scene) ? scene : null;

    /// <summary>Returns whether a scene or an entry point has the given name.</summary>
    public static bool IsPlace(string name) =>
        StringToScene<SceneEntryPoint>(name) is { } entrance && Enum.IsDefined(entrance)
            || StringToScene<SceneIdentifier>(name) is { } scene && Enum.IsDefined(scene);

    public void SetArgs()
    {
        var words = DeviceInfo.CommandLine;
        for (var i = 0; i < words.Count; i++)
        {
            if (IsArg(words[i], "-newgameloadscreen")) SetUseLoadScreen(true);
            else if (IsArg(words[i], "-load") && i + 1 < words.Count) SetScene(words[i + 1]);
        }
    }

    public void SetScene(string name)
    {
        if (StringToScene<SceneEntryPoint>(name) is { } entryPoint) SetEntryPoint(entryPoint);
        else if (StringToScene<SceneIdentifier>(name) is { } scene) SetScene(scene);
    }

    public void SetEntryPoint(SceneEntryPoint entryPoint) =>
        (sceneLoader.sceneLoad.mode, sceneLoader.sceneLoad.entryPoint) =
            (SplashScreenSceneLoad.SplashScreenSceneLoadMode.EntryPoint, entryPoint);

    public void SetScene(SceneIdentifier scene) =>
        (sceneLoader.sceneLoad.mode, sceneLoader.sceneLoad.scene) = (SplashScreenSceneLoad.SplashScreenSceneLoadMode.Scene, scene);

    public void SetUseLoadScreen(bool use) => sceneLoader.sceneLoad.useLoadScreen = use;

    protected override void OnEnabled()
    {
        if (initialized) SetArgs();
    }

    protected override void OnStart()
    {
        initialized = true;
        SetArgs();
    }
}
