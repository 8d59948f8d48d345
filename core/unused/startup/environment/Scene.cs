using System.Linq;
using Engine;

namespace QuenbyCore.CoreEnvironment;

/// <summary>Describes the open scenes as short texts.</summary>
public static class Scene
{
    public static string GetSceneName(Engine.Scene scene) => $"[{scene.Name}]";
    public static string GetActiveScene() => GetSceneName(Scenes.Active);
    public static string GetOpenScenes() => string.Join(' ', Scenes.Open.Select(GetSceneName));
    public static string GetSceneState() => $"{GetActiveScene()} ({GetOpenScenes()})";
}
