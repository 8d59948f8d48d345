using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>Lets the player choose the visible area of a picture by touch: one finger moves it, two fingers zoom.</summary>
public sealed class ScreenshotCamera : Component
{
    public CameraBehaviour cameraControlBehaviour = new();
    public float panDecelerationTime = 0.5f;
    public float maxOrthographicScale = 1f;
    public float minOrthographicScale = 0.5f;

    /// <summary>Maximum distance in metres by which the visible area can be moved at the widest zoom.</summary>
    public float maxCameraOffset = 3f;

    public float smoothTime = 0.06f;
    public float zoomSmoothTime = 0.06f;

    /// <summary>Minimum speed of the finger, in metres per second, at which the movement continues after it is lifted.</summary>
    public float minResidualVelocity = 0.5f;

    private float minOrthographicSize;
    private float maxOrthographicSize;
    private float zoomVelocity;
    private Vector2 panVelocity;
    private Vector2 panTarget;
    private float zoomTarget;
    private float panDeceleration = 0.1f;
    private int previousTouchCount;

    private ref Vector2 Offset => ref cameraControlBehaviour.target.screenOffset;

    public void TouchCountChanged(int count)
    {
        if (previousTouchCount == 1 && count == 0)
        {
            var speed = panVelocity.Length;
            panDeceleration = speed > minResidualVelocity && panDecelerationTime > 0f ? speed / panDecelerationTime : 0f;
            if (panDeceleration == 0f) panVelocity = default;
        }

        previousTouchCount = count;
    }

    /// <summary>Returns the metres in the level per pixel of the screen.</summary>
    public float GetPixelToUnitFactor() => CameraManager.Camera is { } camera ? camera.OrthographicSize / (Display.Height / 2f) : 0f;

    /// <summary>
    /// Limits the camera's position, so that the image stays within the permitted area. The closer the zoom, the farther the camera can
    /// move.
    /// </summary>
    public Vector2 ConstrainPosition(Vector2 position)
    {
        if (CameraManager.Camera is not { } camera) return position;
        var y = MathF.Max(0f, maxCameraOffset + maxOrthographicSize - camera.OrthographicSize);
        var x = y * camera.Aspect;
        return new Vector2(Math.Clamp(position.x, -x, x), Math.Clamp(position.y, -y, y));
    }

    protected override void OnEnabled()
    {
        if (CameraManager.CameraController is not { } controller) return;
        var size = controller.GetOrthographicSize() - controller.orthographicSizeAddition;
        (maxOrthographicSize, minOrthographicSize) = (size * maxOrthographicScale, size * minOrthographicScale);
        var target = cameraControlBehaviour.target;
        (target.targetOffsetHasValue, target.targetOffset) = (true, controller.GetTargetOffset());
        (target.screenOffsetHasValue, target.screenOffset) = (true, default);
        (target.orthographicScaleHasValue, target.orthoGraphicSizeHasValue, target.orthographicSize) = (false, true, size);
        cameraControlBehaviour.ignoreTimeScale = true;
        (zoomTarget, panTarget, panVelocity, zoomVelocity) = (size, default, default, 0f);
        controller.AddCameraTarget(this, cameraControlBehaviour, -1f);
    }

    protected override void OnDisabled() => CameraManager.CameraController?.RemoveCameraTarget(cameraControlBehaviour);

    protected override void OnFrame()
    {
        var count = Touches.Count;
        if (count != previousTouchCount) TouchCountChanged(count);
        var delta = Time.UnscaledDelta;
        if (count == 0 && panVelocity.SqrLength > 0f) Glide(delta);
        else if (count == 1) Pan(Touches.Get(0), delta);
        else if (count == 2) Pinch(Touches.Get(0), Touches.Get(1), delta);
        Offset = ConstrainPosition(Offset);
    }

    private void Glide(float delta)
    {
        var speed = panVelocity.Length;
        if (speed <= panDeceleration * delta)
        {
            panVelocity = default;
            return;
        }

        panVelocity -= panVelocity / speed * (panDeceleration * delta);
        panTarget = Offset += panVelocity * delta;
    }

    private void Pan(in Touch finger, float delta)
    {
        panTarget = ConstrainPosition(panTarget - finger.Movement * GetPixelToUnitFactor());
        Offset.x = MathUtility.SmoothDamp(Offset.x, panTarget.x, ref panVelocity.x, smoothTime, float.PositiveInfinity, delta);
        Offset.y = MathUtility.SmoothDamp(Offset.y, panTarget.y, ref panVelocity.y, smoothTime, float.PositiveInfinity, delta);
    }

    /// <summary>Zooms around a point between the two fingers. The point is closer to the finger that moves less.</summary>
    private void Pinch(in Touch first, in Touch second, float delta)
    {
        float now = Vector2.Distance(first.Position, second.Position),
            before = Vector2.Distance(first.Position - first.Movement, second.Position - second.Movement);
        if (before <= 0f) return;
        float a = first.Movement.Length, b = second.Movement.Length;
        var pivot = a + b > 0f ? Vector2.Lerp(first.Position, second.Position, a / (a + b)) : first.Position;
        zoomTarget = Math.Clamp((2f - now / before) * zoomTarget, minOrthographicSize, maxOrthographicSize);
        var target = cameraControlBehaviour.target;
        var size = target.orthographicSize;
        target.orthographicSize = MathUtility.SmoothDamp(size, zoomTarget, ref zoomVelocity, zoomSmoothTime, float.PositiveInfinity, delta);
        Vector2 screen = new(Display.Width, Display.Height);
        Offset -= (pivot - screen * 0.5f) * ((target.orthographicSize / size - 1f) * GetPixelToUnitFactor());
        panTarget = Offset;
    }
}
