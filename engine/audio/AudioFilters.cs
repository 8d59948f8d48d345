using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>The filters on the object of a source or listener, looked up at each frame's end and made anew only when they change.</summary>
internal sealed class AudioFilters
{
    private static readonly List<Component> Found = [];
    private AudioFilter[]? present;

    /// <summary>Most games never meet a filter; then nobody looks for one.</summary>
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

    /// <summary>One that has failed stays known as such.</summary>
    private AudioFilter Keep(Component component) =>
        Array.Find(present ?? [], filter => ReferenceEquals(filter.Component, component)) ?? new AudioFilter(component);
}
