using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// Updates all layout groups that have been marked as changed. Widths are calculated before heights, because the height of a text depends
/// on its width. On each axis, sizes are first measured from the children to the parents and then assigned from the parents to the
/// children.
/// </summary>
public static class Layout
{
    /// <summary>
    /// Maximum number of layout rounds per frame. Callbacks for changed sizes can mark further groups, which need another round. Groups
    /// still marked after the last round are updated in the next frame.
    /// </summary>
    private const int MostRounds = 8;

    private static readonly List<LayoutGroup> marked = [];
    private static readonly List<LayoutGroup> working = [];
    private static int workingAxis = -1;
    private static int workingDepth;

    static Layout() => CleanStart.Register(Reset);

    /// <summary>The number of groups updated since the start. Stays the same while no layout changes.</summary>
    public static int Passes { get; private set; }

    /// <summary>Marks the layout group that contains an object as changed. The group is updated at the end of the frame.</summary>
    public static void Mark(Transform transform)
    {
        if (transform.Parent?.Get<LayoutGroup>() is { } above) Mark(above);
    }

    /// <summary>
    /// Marks an object's layout group as changed, because the object's width, and therefore its height, has changed. Not necessary while
    /// widths are being assigned, because the heights are calculated afterwards.
    /// </summary>
    internal static void MarkHeight(Transform transform)
    {
        if (transform.Parent?.Get<LayoutGroup>() is { } above && !(workingAxis == 0 && working.Contains(above))) Mark(above);
    }

    /// <summary>Marks a layout group, so that its children are arranged again.</summary>
    public static void Mark(LayoutGroup group)
    {
        if (group.IsMarked || !group.IsActiveAndEnabled || group.Transform is not RectTransform) return;
        var depth = Canvases.DepthOf(group.Transform);
        group.Depth = depth;
        if (workingAxis < 0 || depth <= workingDepth)
        {
            group.IsMarked = true;
            marked.Add(group);
        }
        else if (!working.Contains(group))
        {
            Insert(group);
        }
    }

    /// <summary>Updates all marked layout groups.</summary>
    internal static void Run()
    {
        if (workingAxis >= 0) return;
        for (var round = 0; round < MostRounds && marked.Count > 0; round++)
        {
            foreach (var group in marked)
            {
                group.IsMarked = false;
                if (group.IsActiveAndEnabled) Insert(group);
            }

            marked.Clear();
            for (workingAxis = 0; workingAxis < 2; workingAxis++)
            {
                workingDepth = int.MaxValue;
                for (var i = working.Count - 1; i >= 0; i--)
                {
                    var group = working[i];
                    // The parent group only needs an update if the size that this group requires has changed.
                    if (Measure(group) && group.Transform.Parent?.Get<LayoutGroup>() is { IsActiveAndEnabled: true } above
                        && !working.Contains(above))
                    {
                        above.Depth = group.Depth - 1;
                        Insert(above);
                        i++;
                    }
                }

                for (var i = 0; i < working.Count; i++)
                {
                    workingDepth = working[i].Depth;
                    Arrange(working[i]);
                }
            }

            Passes += working.Count;
            working.Clear();
            workingAxis = -1;
        }
    }

    // An exception in one of the game's layout elements must not stop the others.
    private static bool Measure(LayoutGroup group)
    {
        try
        {
            return group.Measure(workingAxis);
        }
        catch (Exception error)
        {
            EngineLog.Exception(error, group);
            return false;
        }
    }

    private static void Arrange(LayoutGroup group)
    {
        group.IsArranging = true;
        try
        {
            group.Arrange(workingAxis);
        }
        catch (Exception error)
        {
            EngineLog.Exception(error, group);
        }

        group.IsArranging = false;
    }

    /// <summary>
    /// Returns the minimum, preferred and flexible size of an object on an axis. Each value comes from the layout element with the highest
    /// priority that defines it. If none does, the object keeps its size.
    /// </summary>
    internal static LayoutSize SizeOf(RectTransform item, int axis)
    {
        float min = -1f, preferred = -1f, flexible = -1f;
        int minPriority = int.MinValue, preferredPriority = int.MinValue, flexiblePriority = int.MinValue;
        var components = item.Object.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is not ILayoutElement element || !components[i].Enabled || components[i].IsDestroyed) continue;
            var priority = element.LayoutPriority;
            Take(axis == 0 ? element.MinWidth : element.MinHeight, priority, ref min, ref minPriority);
            Take(axis == 0 ? element.PreferredWidth : element.PreferredHeight, priority, ref preferred, ref preferredPriority);
            Take(axis == 0 ? element.FlexibleWidth : element.FlexibleHeight, priority, ref flexible, ref flexiblePriority);
        }

        if (min < 0f && preferred < 0f && flexible < 0f)
        {
            var own = item.Rect.Size[axis];
            return new LayoutSize { Min = own, Preferred = own, IsOwnSize = true };
        }

        min = MathF.Max(min, 0f);
        return new LayoutSize { Min = min, Preferred = MathF.Max(preferred, min), Flexible = MathF.Max(flexible, 0f) };
    }

    private static void Take(float answer, int priority, ref float best, ref int bestPriority)
    {
        if (answer < 0f || priority < bestPriority || (priority == bestPriority && answer <= best)) return;
        best = answer;
        bestPriority = priority;
    }

    /// <summary>Inserts a group into the list, in which parents come before their children.</summary>
    private static void Insert(LayoutGroup group)
    {
        var at = working.Count;
        while (at > 0 && working[at - 1].Depth > group.Depth) at--;
        working.Insert(at, group);
    }

    private static void Reset()
    {
        marked.Clear();
        working.Clear();
        workingAxis = -1;
        Passes = 0;
    }
}
