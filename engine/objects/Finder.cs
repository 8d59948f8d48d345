using System.Collections.Generic;

namespace Engine;

/// <summary>Finds objects and components over all scenes: the active one first, then the others, then what is kept.</summary>
internal static class Finder
{
    private static readonly List<Component> Components = [];

    static Finder() => CleanStart.Register(Components.Clear);

    public static void Add(Component component) => Components.Add(component);
    public static void Remove(Component component) => Components.Remove(component);

    public static T? First<T>() where T : class
    {
        T? elsewhere = null;
        foreach (var component in Components)
        {
            if (component is not T found || component.IsDestroyed || !component.Object.ActiveInHierarchy) continue;
            if (ReferenceEquals(component.Object.Scene, Scenes.Active)) return found;
            elsewhere ??= found;
        }

        return elsewhere;
    }

    public static void All<T>(List<T> results) where T : class
    {
        foreach (var component in Components)
            if (component is T found && !component.IsDestroyed && component.Object.ActiveInHierarchy) results.Add(found);
    }

    public static SceneObject? ByName(string name)
    {
        foreach (var component in Components)
            if (component is Transform && component.Name == name && !component.IsDestroyed && component.Object.ActiveInHierarchy) return component.Object;
        return null;
    }

    public static SceneObject? ByTag(string tag)
    {
        foreach (var component in Components)
            if (component is Transform && component.Object.Tag == tag && !component.IsDestroyed && component.Object.ActiveInHierarchy) return component.Object;
        return null;
    }
}
