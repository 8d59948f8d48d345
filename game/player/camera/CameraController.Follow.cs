using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>Moves and zooms the camera as its targets request.</summary>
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

    /// <summary>The clock of the view: game time, or real time if it also moves while the game is paused.</summary>
    public float Time => CurrentBehaviour.ignoreTimeScale ? Engine.Time.UnscaledNow : Engine.Time.Now;

    public float DeltaTime => CurrentBehaviour.ignoreTimeScale ? Engine.Time.UnscaledDelta : Engine.Time.Delta;

    private Vector3 GoalPosition => GetTargetPosition() + GetTargetOffset();
    private float GoalSize => GetTargetZoom(GetUseMaxTargetZoom()) + GetOrthographicSize();

    /// <summary>Jumps to the position and size that the targets request.</summary>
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
        // After loading, the targets need several frames to reach their final position. The camera jumps to them while the screen is
        // covered, so that this is never visible.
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

    /// <summary>Continues from the position and speed that other code has given the camera.</summary>
    private void TakeOver()
    {
        isWithOthers = false;
        var way = Transform.Position - movePosition;
        positionSmoothing.Velocity = DeltaTime > 0f ? way.Normalized * MathF.Min(way.Length / DeltaTime, MoveSpeed) : Vector3.Zero;
        movePosition = Transform.Position;
        zoomSmoothing.Velocity = 0f;
        zoomSize = CachedCamera?.OrthographicSize ?? zoomSize;
    }

    /// <summary>Moves the camera towards its goal for one frame. Returns true when the goal is reached.</summary>
    private bool Move()
    {
        var goal = GoalPosition;
        // Ignored, because an infinite or NaN position would make the smoothed position invalid for ever.
        if (!IsPlace(goal)) return false;
        if (MoveMode == TargetMode.Interpolate)
        {
            var t = Progress(moveStartTime, MoveDuration);
            Place(movePosition = Interpolate.Get(moveStartPosition, goal, t, MoveInterpolation));
            return t >= 1f;
        }

        // Movement along the viewing direction is invisible, so it is applied at once, which leaves the whole speed for the visible part.
        movePosition += cameraForward * Vector3.Dot(goal - movePosition, cameraForward);
        var smoothTime = MoveSmoothTime;
        var smoothed = positionSmoothing.SmoothDamp(movePosition, goal, smoothTime, MoveSpeed, DeltaTime);
        if (smoothTime > 0f)
        {
            movePosition = smoothed;
            // Adds the movement for the time that is too short for a whole smoothing step. Otherwise the camera would stand still in short
            // frames.
            Place(movePosition + positionSmoothing.Velocity * positionSmoothing.UnresolvedTime);
        }
        else
        {
            Place(movePosition = Vector3Utility.MoveTowards(movePosition, goal, MoveSpeed, DeltaTime));
        }

        return Approximately(movePosition, goal);
    }

    /// <summary>Moves the camera's size towards its target for one frame. Returns true when the target is reached.</summary>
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
