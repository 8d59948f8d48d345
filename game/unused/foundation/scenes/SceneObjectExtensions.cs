using System.Diagnostics.CodeAnalysis;
using Engine;
using QuenbyCore.Utility;

/// <summary>Tests whether an object belongs to a scene. Destroyed objects belong to none.</summary>
public static class SceneObjectExtensions
{
    public static bool IsOwnedByScene([NotNullWhen(true)] this SceneObject? sceneObject, Scene scene) => sceneObject.IsPartOfScene(scene);
    public static bool IsOwnedByCurrentScene([NotNullWhen(true)] this SceneObject? sceneObject) => sceneObject.IsPartOfActiveScene();
}
