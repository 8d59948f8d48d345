using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// Lays out what has been marked: widths first, then heights, since a text's height follows from its width.
/// Each time sizes are asked from the inside out and given from the outside in.
/// </summary>
public static class Layout
{
    /// <summary>Size-changed callbacks may mark more; so many rounds are run in a frame before the rest waits for the next.</summary>
    private const int MostRounds = 8;

    private static readonly List<LayoutGroup> marked = [];
    private static readonly List<LayoutGroup> working = [];
    private static int workingAxis = -1;
    private static int workingDepth;

    static Layout() => CleanStart.Register(Reset);

    /// <summary>How many groups have been laid out since the start; stands still while nothing changes.</summary>
    public static int Passes { get; private set; }

    /// <summary>Asks for a new layout of the group that an object lies in; it comes at the frame's end.</summary>
    public static void Mark(Transform transform)
    {
        if (transform.Parent?.Get<LayoutGroup>() is { } above) Mark(above);
    }

    /// <summary>The same for something that needs another height now that its width has changed. While widths are
    /// given, heights are still to come.</summary>
    internal static void MarkHeight(Transform transform)
    {
        if (transform.Parent?.Get<LayoutGroup>() is { } above && !(workingAxis == 0 && working.Contains(above))) Mark(above);
    }

    /// <summary>Asks for a new layout of a group's children.</summary>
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

    /// <summary>Lays out everything that is marked, now.</summary>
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
                    // Only a group that answers something new concerns the one around it.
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

    // The game's own elements answer here; one that fails must not stop the others.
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

    /// <summary>What an object answers for an axis: of each kind the answer with the highest priority.
    /// Without any answer it keeps its size.</summary>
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

    /// <summary>Keeps the list in order of depth: what lies inside comes after what lies around it.</summary>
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
