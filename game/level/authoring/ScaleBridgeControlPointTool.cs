using System;
using System.Collections;
using System.Globalization;
using Engine;
using QuenbyCore.Identifiable;

/// <summary>
/// Creates the control points for the two tracks of a tilting bridge, by moving it into both positions and measuring the line of its track
/// in each.
/// </summary>
public sealed class ScaleBridgeControlPointTool : Component
{
    private const int Up = 1, Down = 2;

    private static readonly int DirectionState = NameHash.Of("DirectionState");

    public ControlledAnimator animator = null!;

    /// <summary>Start of the track on the bridge; <see cref="trackEnd"/> is its end. Both objects must move with the bridge.</summary>
    public Transform trackStart = null!;
    public Transform trackEnd = null!;

    /// <summary>
    /// Parent of the control points for the raised bridge; <see cref="controlPointsDown"/> is the parent for the lowered bridge. Each
    /// parent must be a descendant of the track that uses its points.
    /// </summary>
    public Transform controlPointsUp = null!;
    public Transform controlPointsDown = null!;

    public int amountOfControlPoints = 2;

    public void GenerateControlPoints() => StartRoutine(Generate());

    private IEnumerator Generate()
    {
        animator.SetInteger(DirectionState, Up);
        yield return Wait.Seconds(1f);
        Create(controlPointsUp, 1, 2);
        Create(controlPointsUp, 2, 2);

        animator.SetInteger(DirectionState, Down);
        var count = Math.Max(amountOfControlPoints, 2);
        for (var number = 1; number <= count; number++)
        {
            Create(controlPointsDown, number, count);
            yield return Wait.Seconds(1f / count);
        }
    }

    private void Create(Transform parent, int number, int count)
    {
        var share = (number - 1f) / (count - 1f);
        var point = new SceneObject(number.ToString("D2", CultureInfo.InvariantCulture)).Transform;
        point.SetParent(parent, keepWorldPlacement: false);
        point.SetPlacement(Vector3.Lerp(trackStart.Position, trackEnd.Position, share), trackStart.Rotation);
        Log.Debug(this, "{0}: {1} at {2}", point.Name, share, point.Position);
        if (parent.GetInParents<TrainTrackPath>(includeInactive: true) is not { } track)
        {
            this.Error("{0} or one of its parent objects must have a TrainTrackPath.", parent.Name);
            return;
        }

        if (track.controlPoints.Length < count) Array.Resize(ref track.controlPoints, count);
        track.controlPoints[number - 1] = point;
    }
}
