using System.Collections.Generic;

namespace Engine;

/// <summary>
/// Makes even movement look even at any frame rate: what physics steps moved is drawn between its last two placements.
/// </summary>
internal static class DrawnPlacements
{
    private static readonly List<Transform> movedInStep = [];
    private static readonly List<Transform> drawnApart = [];
    private static long notedStep;

    static DrawnPlacements() => CleanStart.Register(static () =>
    {
        movedInStep.Clear();
        drawnApart.Clear();
        notedStep = 0;
    });

    /// <summary>Called before a physics step changes a transform for the first time.</summary>
    public static void NoteStep(Transform transform)
    {
        var drawn = transform.Drawn ??= new DrawnPlacement();
        if (drawn.Step == FrameClock.Step) return;
        if (notedStep != FrameClock.Step)
        {
            notedStep = FrameClock.Step;
            movedInStep.Clear();
        }

        movedInStep.Add(transform);
        drawn.Step = FrameClock.Step;
        drawn.Position = transform.LocalPosition;
        drawn.Rotation = transform.LocalRotation;
        drawn.HasPosition = drawn.HasRotation = true;
    }

    /// <summary>Phase 9: works out where things are drawn in this frame.</summary>
    public static void Update()
    {
        FrameClock.ChooseDrawnMoment();
        // What was drawn apart in the last frame is drawn elsewhere now, whether it moved or not.
        foreach (var transform in drawnApart) transform.RaiseDrawnMoved();
        drawnApart.Clear();
        if (FrameClock.DrawnPart >= 1f || notedStep != FrameClock.Step) return;
        foreach (var transform in movedInStep)
            if (!transform.IsDestroyed && !MovedWithParent(transform))
                Place(transform, transform.Parent?.LocalToWorld ?? Matrix4x4.Identity);
    }

    // Then the parent's turn places it, too.
    private static bool MovedWithParent(Transform transform)
    {
        for (var at = transform.Parent; at is not null; at = at.Parent)
            if (at.Drawn is { } drawn && drawn.Step == FrameClock.Step) return true;
        return false;
    }

    private static void Place(Transform transform, in Matrix4x4 parent)
    {
        var drawn = transform.Drawn ??= new DrawnPlacement();
        var position = transform.LocalPosition;
        var rotation = transform.LocalRotation;
        // What came out of a pool or was made in this step has no old place to be drawn between.
        if (drawn.Step == FrameClock.Step && transform.Object.AppearedInStep != FrameClock.Step)
        {
            if (drawn.HasPosition) position = Vector3.LerpUnclamped(drawn.Position, position, FrameClock.DrawnPart);
            if (drawn.HasRotation) rotation = Quaternion.LerpUnclamped(drawn.Rotation, rotation, FrameClock.DrawnPart);
        }

        drawn.LocalToWorld = parent * Matrix4x4.Placement(position, rotation, transform.LocalScale);
        drawn.Frame = Time.FrameCount;
        drawnApart.Add(transform);
        transform.RaiseDrawnMoved();
        foreach (var child in transform.ChildList) Place(child, in drawn.LocalToWorld);
    }
}
