using System;
using Engine;

namespace QuenbyCore.CoreEnvironment;

/// <summary>The game at this moment, for reports.</summary>
[Serializable]
public sealed record RuntimeInformation(float RealTimeSinceStartup, string WindowSize, string OpenScenes, string Controllers)
{
    public static RuntimeInformation Create() =>
        new(Time.SinceStart, Platform.WindowSize, Scene.GetSceneState(), Controller.GetConnectedControllers());
}
