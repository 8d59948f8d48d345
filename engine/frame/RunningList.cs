using System;
using System.Collections.Generic;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// The active components that are updated in a certain phase of the frame, in the order of their activation. Components can be added and
/// removed during the update; none is skipped or called twice.
/// </summary>
internal sealed class RunningList<T> where T : Component
{
    private readonly List<T?> members = [];

    /// <summary>All members; null for those removed since the last update.</summary>
    public ReadOnlySpan<T?> Members => CollectionsMarshal.AsSpan(members);

    public void Add(T member) => members.Add(member);

    /// <summary>Replaces the member by null. The entry is removed after the next update.</summary>
    public void Remove(T member)
    {
        var index = members.IndexOf(member);
        if (index >= 0) members[index] = null;
    }

    public void Clear() => members.Clear();

    /// <summary>Calls the first callback for all current members, and the second one for members that are added meanwhile.</summary>
    public void Call(Action<T> callback, Action<T>? callbackOfNew = null)
    {
        var count = members.Count;
        for (var i = 0; i < members.Count; i++)
        {
            if (members[i] is not { IsDestroyed: false } member) continue;
            try
            {
                if (i < count) callback(member);
                else callbackOfNew?.Invoke(member);
            }
            catch (Exception error)
            {
                EngineLog.Exception(error, member);
            }
        }

        members.RemoveAll(static member => member is null);
    }
}
