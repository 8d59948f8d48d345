using System;
using Engine;

namespace QuenbyCore.CoreEnvironment;

/// <summary>The current state of the game, for reports.</summary>
[Serializable]
public sealed record RuntimeInformation(float RealTimeSinceStartup, string WindowSize, string OpenScenes, string Controllers)
{
    public static RuntimeInformation Create() =>
        new(Time.SinceStart, Platform.WindowSize, Scene.GetSceneState(), Controller.GetConnectedControllers());
}
