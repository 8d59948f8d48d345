using System.Collections.Generic;

namespace Engine;

/// <summary>
/// Interpolates objects that were moved in a physics step between their last two positions, so that movement looks smooth at any frame
/// rate.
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

    /// <summary>Stores the position before a physics step changes it. Only the first call in a step has an effect.</summary>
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

    /// <summary>Calculates the interpolated positions, just before the frame is drawn.</summary>
    public static void Update()
    {
        FrameClock.ChooseDrawnMoment();
        // The positions interpolated for the previous frame are outdated, even those of objects that haven't moved since then.
        foreach (var transform in drawnApart) transform.RaiseDrawnMoved();
        drawnApart.Clear();
        if (FrameClock.DrawnPart >= 1f || notedStep != FrameClock.Step) return;
        foreach (var transform in movedInStep)
            if (!transform.IsDestroyed && !MovedWithParent(transform))
                Place(transform, transform.Parent?.LocalToWorld ?? Matrix4x4.Identity);
    }

    // Returns whether a parent of the transform has moved in the same physics step. The transform is then updated together with the parent.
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
        // Objects that were created or activated in this step have no valid previous position.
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
