using System;
using System.Collections.Generic;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// The components that one phase of the frame calls, in the order in which they were switched on.
/// They may come and go while it does: nobody is passed over, and nobody is called twice.
/// </summary>
internal sealed class RunningList<T> where T : Component
{
    private readonly List<T?> members = [];

    /// <summary>With empty places where somebody has left.</summary>
    public ReadOnlySpan<T?> Members => CollectionsMarshal.AsSpan(members);

    public void Add(T member) => members.Add(member);

    /// <summary>Leaves the place empty until the next call has ended.</summary>
    public void Remove(T member)
    {
        var index = members.IndexOf(member);
        if (index >= 0) members[index] = null;
    }

    public void Clear() => members.Clear();

    /// <summary>Calls everybody who was there at its beginning, and those who joined meanwhile only with the second callback.</summary>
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
