using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// Finds objects and components in all scenes. Searches the active scene first, then the others in the order of loading, and finally the
/// objects that are kept between scenes. Within a scene, the order of creation makes the result reproducible.
/// </summary>
internal static class Finder
{
    public static T? First<T>() where T : class
    {
        for (var i = 0; SceneAt(i) is { } scene; i++)
            if (First<T>(scene) is { } found) return found;
        return null;
    }

    public static T? First<T>(Scene scene) where T : class
    {
        foreach (var component in scene.Index.Of(typeof(T)))
            if (IsFound(component)) return (T)(object)component;
        return null;
    }

    public static void All<T>(List<T> results) where T : class
    {
        for (var i = 0; SceneAt(i) is { } scene; i++)
        {
            foreach (var component in scene.Index.Of(typeof(T)))
                if (IsFound(component)) results.Add((T)(object)component);
        }
    }

    public static SceneObject? ByName(string name) => ByText(name, static sceneObject => sceneObject.Name);

    public static SceneObject? ByTag(string tag) => ByText(tag, static sceneObject => sceneObject.Tag);

    private static SceneObject? ByText(string text, Func<SceneObject, string> textOf)
    {
        for (var i = 0; SceneAt(i) is { } scene; i++)
        {
            foreach (var transform in scene.Index.Of(typeof(Transform)))
                if (IsFound(transform) && textOf(transform.Object) == text) return transform.Object;
        }

        return null;
    }

    private static bool IsFound(Component component) => !component.IsDestroyed && component.Object.ActiveInHierarchy;

    // Returns the active scene for 0, then the other open scenes in the order of loading, then the scene of kept objects, then null.
    private static Scene? SceneAt(int place)
    {
        if (place == 0) return Scenes.Active;
        var open = Scenes.Open;
        if (place > open.Count) return null;
        if (place == open.Count) return Scenes.Kept;
        for (int i = 0, others = 0; i < open.Count; i++)
            if (!ReferenceEquals(open[i], Scenes.Active) && ++others == place) return open[i];
        return null;
    }
}
