using System.Diagnostics.CodeAnalysis;
using Engine;
using QuenbyCore.Utility;

/// <summary>Whether an object belongs to a scene. One that has been destroyed belongs to none.</summary>
public static class SceneObjectExtensions
{
    public static bool IsOwnedByScene([NotNullWhen(true)] this SceneObject? sceneObject, Scene scene) => sceneObject.IsPartOfScene(scene);
    public static bool IsOwnedByCurrentScene([NotNullWhen(true)] this SceneObject? sceneObject) => sceneObject.IsPartOfActiveScene();
}
