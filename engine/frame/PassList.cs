using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>A type of callback for a list of components. Implemented by structs, so that the compiler can inline the call.</summary>
internal interface IPass
{
    static abstract void Call(Component component);
}

/// <summary>All components that override a certain callback, in order of creation.</summary>
internal sealed class PassList<TPass> where TPass : struct, IPass
{
    private readonly List<Component> joining = [];

    // Logged exceptions. If a component fails in every frame, the same exception is logged only once.
    private readonly HashSet<(int Component, string? Place)> told = [];
    private Component[] members = new Component[64];
    private int count;
    private bool hasLeavers;

    public void Add(Component component) => joining.Add(component);

    /// <summary>Called when a component in the list has been destroyed. The list removes it before its next run.</summary>
    public void SomeoneLeft() => hasLeavers = true;

    public void Run(long pass)
    {
        Settle();
        for (var i = 0; i < count; i++)
        {
            // The loop is inside the try block, so that exception handling costs nothing unless an exception occurs.
            try
            {
                for (; i < count; i++)
                {
                    var component = members[i];
                    if (component.life.RunsFrom <= pass) TPass.Call(component);
                }
            }
            catch (Exception error)
            {
                if (told.Add((members[i].InstanceId, error.StackTrace))) EngineLog.Exception(error, members[i]);
            }
        }
    }

    public void Clear()
    {
        joining.Clear();
        told.Clear();
        Array.Clear(members);
        count = 0;
    }

    private void Settle()
    {
        if (hasLeavers)
        {
            joining.RemoveAll(static c => c.IsGone);
            var kept = 0;
            for (var i = 0; i < count; i++)
                if (!members[i].IsGone) members[kept++] = members[i];
            Array.Clear(members, kept, count - kept);
            count = kept;
            hasLeavers = false;
        }

        if (joining.Count == 0) return;
        joining.Sort(static (a, b) => a.InstanceId.CompareTo(b.InstanceId));
        if (count + joining.Count > members.Length) Array.Resize(ref members, Math.Max(members.Length * 2, count + joining.Count));
        // New components usually have the highest identifiers, so they are inserted from the end.
        int old = count - 1, place = count + joining.Count - 1;
        for (var next = joining.Count - 1; next >= 0; place--)
            members[place] = old >= 0 && members[old].InstanceId > joining[next].InstanceId ? members[old--] : joining[next--];
        count += joining.Count;
        joining.Clear();
    }
}
