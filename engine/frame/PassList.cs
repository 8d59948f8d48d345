using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>One kind of callback as a pass over components; a struct, so that the loop calls it without a detour.</summary>
internal interface IPass
{
    static abstract void Call(Component component);
}

/// <summary>The components that override one frame callback, in order of creation.</summary>
internal sealed class PassList<TPass> where TPass : struct, IPass
{
    private readonly List<Component> joining = [];

    // Whoever fails in every frame says so once, or the log would show nothing else.
    private readonly HashSet<(int Component, string? Place)> told = [];
    private Component[] members = new Component[64];
    private int count;
    private bool hasLeavers;

    public void Add(Component component) => joining.Add(component);

    /// <summary>Some member has been destroyed; it is taken out before the next run.</summary>
    public void SomeoneLeft() => hasLeavers = true;

    public void Run(long pass)
    {
        Settle();
        for (var i = 0; i < count; i++)
        {
            // The guard stands outside the loop, so that it costs nothing while nobody fails.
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
        // Merged from the back: as a rule the new ones are the youngest and simply follow.
        int old = count - 1, place = count + joining.Count - 1;
        for (var next = joining.Count - 1; next >= 0; place--)
            members[place] = old >= 0 && members[old].InstanceId > joining[next].InstanceId ? members[old--] : joining[next--];
        count += joining.Count;
        joining.Clear();
    }
}
