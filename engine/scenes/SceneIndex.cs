using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>The components of a scene by type, so that the duration of a search doesn't depend on the number of objects.</summary>
internal sealed class SceneIndex
{
    private readonly List<Component> everything = [];

    // Lists for classes, base classes or interfaces, created on the first search.
    private readonly Dictionary<Type, List<Component>> asked = [];
    private readonly Dictionary<Type, List<Component>[]> listsOfClass = [];
    private int gone;

    public void Add(Component component)
    {
        Insert(everything, component);
        foreach (var list in ListsOf(component.GetType())) Insert(list, component);
    }

    public void Remove(Component component)
    {
        Remove(everything, component);
        foreach (var list in ListsOf(component.GetType())) Remove(list, component);
    }

    /// <summary>
    /// Called when a component was destroyed. Searches skip destroyed components, so the lists are only cleaned from time to time. This
    /// avoids moving the entries repeatedly when a large hierarchy is destroyed.
    /// </summary>
    public void NoteEnd()
    {
        if (++gone < 64 + everything.Count / 4) return;
        gone = 0;
        everything.RemoveAll(static component => component.IsDestroyed);
        foreach (var list in asked.Values) list.RemoveAll(static component => component.IsDestroyed);
    }

    /// <summary>Clears all lists when the whole scene is unloaded.</summary>
    public void Clear()
    {
        gone = 0;
        everything.Clear();
        asked.Clear();
        listsOfClass.Clear();
    }

    /// <summary>Returns all components of a type in order of creation, even on inactive objects.</summary>
    public List<Component> Of(Type type)
    {
        if (asked.TryGetValue(type, out var list)) return list;
        list = everything.FindAll(type.IsInstanceOfType);
        asked.Add(type, list);
        listsOfClass.Clear();
        return list;
    }

    private List<Component>[] ListsOf(Type componentClass)
    {
        if (listsOfClass.TryGetValue(componentClass, out var lists)) return lists;
        var fitting = new List<List<Component>>();
        foreach (var (type, list) in asked)
            if (type.IsAssignableFrom(componentClass)) fitting.Add(list);
        lists = [.. fitting];
        listsOfClass.Add(componentClass, lists);
        return lists;
    }

    private static void Insert(List<Component> list, Component component)
    {
        if (list.Count == 0 || list[^1].InstanceId < component.InstanceId) list.Add(component);
        else list.Insert(PlaceOf(list, component), component);
    }

    private static void Remove(List<Component> list, Component component)
    {
        var place = PlaceOf(list, component);
        if (place < list.Count && ReferenceEquals(list[place], component)) list.RemoveAt(place);
    }

    private static int PlaceOf(List<Component> list, Component component)
    {
        int low = 0, high = list.Count;
        while (low < high)
        {
            var middle = (low + high) >> 1;
            if (list[middle].InstanceId < component.InstanceId) low = middle + 1;
            else high = middle;
        }

        return low;
    }
}
