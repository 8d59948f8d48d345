using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>A scene's components by type, so that a find costs the same among few objects and many.</summary>
internal sealed class SceneIndex
{
    private readonly List<Component> everything = [];

    // A type gets its list when it is first asked for; classes, base classes and interfaces alike.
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
    /// A component has ended. Finds pass it over anyway, so that the lists are cleaned only when enough have gone: else the
    /// end of a large hierarchy would move them again and again.
    /// </summary>
    public void NoteEnd()
    {
        if (++gone < 64 + everything.Count / 4) return;
        gone = 0;
        everything.RemoveAll(static component => component.IsDestroyed);
        foreach (var list in asked.Values) list.RemoveAll(static component => component.IsDestroyed);
    }

    /// <summary>Forgets all at once when the whole scene goes.</summary>
    public void Clear()
    {
        gone = 0;
        everything.Clear();
        asked.Clear();
        listsOfClass.Clear();
    }

    /// <summary>All components of a type in order of creation, those on inactive objects included.</summary>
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
