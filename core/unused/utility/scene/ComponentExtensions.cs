/*
 * Tests whether a component still exists and its object belongs to a given or the active scene;
 * null yields false.
 */
using System.Diagnostics.CodeAnalysis;
using Engine;

namespace QuenbyCore.Utility;

public static class ComponentExtensions
{
    public static bool IsOwnedByScene([NotNullWhen(true)] this Component? component, Scene scene) =>
        component.Exists() && component.Object.IsPartOfScene(scene);
    public static bool IsOwnedByCurrentScene([NotNullWhen(true)] this Component? component) => component.IsOwnedByScene(Scenes.Active);
}
