using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>How the camera gets to where its targets want it.</summary>
public partial class CameraController
{
    private const float Reached = 0.01f;

    private readonly Vector3SmoothDamp positionSmoothing = new(FixedStepSmoothing.DEFAULT_TIMESTEP);
    private readonly FloatSmoothDamp zoomSmoothing = new(FixedStepSmoothing.DEFAULT_TIMESTEP);

    private Vector3 cameraForward = Vector3.Forward;
    private Vector3 movePosition;
    private Vector3 moveStartPosition;
    private float moveStartTime;
    private float zoomSize;
    private float zoomStartPosition;
    private float zoomStartTime;
    private bool isWithOthers;

    public Camera? CachedCamera { get; private set; }
    public Camera? CachedUICamera { get; private set; }

    /// <summary>The clock of the view that is shown: it may go on while the game stands still.</summary>
    public float Time => CurrentBehaviour.ignoreTimeScale ? Engine.Time.UnscaledNow : Engine.Time.Now;

    public float DeltaTime => CurrentBehaviour.ignoreTimeScale ? Engine.Time.UnscaledDelta : Engine.Time.Delta;

    private Vector3 GoalPosition => GetTargetPosition() + GetTargetOffset();
    private float GoalSize => GetTargetZoom(GetUseMaxTargetZoom()) + GetOrthographicSize();

    /// <summary>Shows at once what the targets want.</summary>
    public void Warp()
    {
        if (!isActive) return;
        positionSmoothing.Velocity = Vector3.Zero;
        zoomSmoothing.Velocity = 0f;
        Place(movePosition = GoalPosition);
        SetSize(zoomSize = GoalSize);
    }

    private void Follow()
    {
        if (isWithOthers) TakeOver();
        // The targets of a level that is loaded or entered settle over several frames, and no travel between them may be seen.
        if (ScreenFadeManager.HidesPicture)
        {
            Warp();
            (moveStartPosition, zoomStartPosition) = (movePosition, zoomSize);
        }

        var hasArrived = Move();
        if (Zoom() && hasArrived) currentQueuedTarget?.CameraTarget.ReachedTargetOrLostFocus(this);
    }

    private void LeaveToOthers()
    {
        isWithOthers = true;
        movePosition = Transform.Position;
    }

    /// <summary>Goes on from where others have left the camera, and as fast.</summary>
    private void TakeOver()
    {
        isWithOthers = false;
        var way = Transform.Position - movePosition;
        positionSmoothing.Velocity = DeltaTime > 0f ? way.Normalized * MathF.Min(way.Length / DeltaTime, MoveSpeed) : Vector3.Zero;
        movePosition = Transform.Position;
        zoomSmoothing.Velocity = 0f;
        zoomSize = CachedCamera?.OrthographicSize ?? zoomSize;
    }

    /// <summary>True when the camera is where it should be.</summary>
    private bool Move()
    {
        var goal = GoalPosition;
        // A place that is no number would never leave the smoothing again.
        if (!IsPlace(goal)) return false;
        if (MoveMode == TargetMode.Interpolate)
        {
            var t = Progress(moveStartTime, MoveDuration);
            Place(movePosition = Interpolate.Get(moveStartPosition, goal, t, MoveInterpolation));
            return t >= 1f;
        }

        // Along its view nobody sees it move, so there it goes at once, and all of its speed is left for the rest.
        movePosition += cameraForward * Vector3.Dot(goal - movePosition, cameraForward);
        var smoothTime = MoveSmoothTime;
        var smoothed = positionSmoothing.SmoothDamp(movePosition, goal, smoothTime, MoveSpeed, DeltaTime);
        if (smoothTime > 0f)
        {
            movePosition = smoothed;
            // Time that makes no whole step yet counts as well, or the picture would stand still whenever a frame is shorter.
            Place(movePosition + positionSmoothing.Velocity * positionSmoothing.UnresolvedTime);
        }
        else
        {
            Place(movePosition = Vector3Utility.MoveTowards(movePosition, goal, MoveSpeed, DeltaTime));
        }

        return Approximately(movePosition, goal);
    }

    /// <summary>True when the picture is as large as it should be.</summary>
    private bool Zoom()
    {
        var goal = GoalSize;
        if (!float.IsFinite(goal)) return false;
        bool hasArrived;
        var ahead = 0f;
        if (ZoomMode == TargetMode.Interpolate)
        {
            var t = Progress(zoomStartTime, ZoomDuration);
            zoomSize = Interpolate.Get(zoomStartPosition, goal, t, ZoomInterpolation);
            hasArrived = t >= 1f;
        }
        else
        {
            var smoothTime = ZoomSmoothTime;
            var smoothed = zoomSmoothing.SmoothDamp(zoomSize, goal, smoothTime, ZoomSpeed, DeltaTime);
            zoomSize = smoothTime != 0f ? smoothed : MathUtility.MoveTowards(zoomSize, goal, ZoomSpeed, DeltaTime);
            if (smoothTime > 0f) ahead = zoomSmoothing.Velocity * zoomSmoothing.UnresolvedTime;
            hasArrived = Approximately(zoomSize, goal);
        }

        SetSize(zoomSize + ahead + MomentaryZoom());
        return hasArrived;
    }

    private float Progress(float startTime, float duration) => MathF.Max(Time - startTime, float.Epsilon) / duration;

    private void Place(Vector3 position)
    {
        position += Shaken();
        if (IsPlace(position)) Transform.Position = position;
    }

    private void SetSize(float size)
    {
        if (CachedCamera is not { } camera) return;
        camera.OrthographicSize = size;
        if (CachedUICamera.OrNull() is { } overlay) overlay.OrthographicSize = size;
    }

    private static bool IsPlace(Vector3 position) => float.IsFinite(position.x) && float.IsFinite(position.y) && float.IsFinite(position.z);
    private static bool Approximately(float a, float b) => MathF.Abs(a - b) <= Reached;
    private static bool Approximately(Vector3 a, Vector3 b) =>
        Approximately(a.x, b.x) && Approximately(a.y, b.y) && Approximately(a.z, b.z);
}
