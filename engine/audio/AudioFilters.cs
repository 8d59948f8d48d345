using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// The audio filters on the object of a source or listener. They are searched for at the end of each game frame, and a new array is created
/// only if they have changed.
/// </summary>
internal sealed class AudioFilters
{
    private static readonly List<Component> Found = [];
    private AudioFilter[]? present;

    /// <summary>Whether any component type has an audio filter. If not, the search is skipped.</summary>
    public static bool AnyKnown { get; set; }

    public AudioFilter[]? Of(SceneObject sceneObject)
    {
        if (!AnyKnown) return null;
        Found.Clear();
        foreach (var component in sceneObject.ComponentList)
            if ((CallbackMap.Of(component.GetType()) & Callbacks.AudioFilter) != 0 && component.IsActiveAndEnabled) Found.Add(component);
        if (!IsPresent()) present = Found.Count == 0 ? null : [.. Found.ConvertAll(Keep)];
        return present;
    }

    private bool IsPresent()
    {
        if (present is null) return Found.Count == 0;
        if (present.Length != Found.Count) return false;
        for (var i = 0; i < present.Length; i++)
            if (!ReferenceEquals(present[i].Component, Found[i])) return false;
        return true;
    }

    /// <summary>Reuses a component's existing wrapper, so that a failed filter stays disabled.</summary>
    private AudioFilter Keep(Component component) =>
        Array.Find(present ?? [], filter => ReferenceEquals(filter.Component, component)) ?? new AudioFilter(component);
}
