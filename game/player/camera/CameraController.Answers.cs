using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>Determines the camera's settings. Each one comes from the first camera target that specifies it.</summary>
public partial class CameraController
{
    private const float LowAspectRatio = 1.4f;

    // These settings come from the current behaviour, or from the default one if the current one doesn't define a mode.

    public TargetMode MoveMode => CurrentBehaviour.MoveMode ?? defaultBehaviour.moveMode;
    public float MoveSpeed => Moves(TargetMode.MoveTowards)?.MoveSpeed ?? defaultBehaviour.moveSpeed;
    public float MoveSmoothTime => Moves(TargetMode.MoveTowards)?.MoveSmoothTime ?? defaultBehaviour.moveSmoothTime;
    public Interpolation MoveInterpolation => Moves(TargetMode.Interpolate)?.MoveInterpolation ?? defaultBehaviour.moveInterpolation;
    public float MoveDuration => Moves(TargetMode.Interpolate)?.MoveDuration ?? defaultBehaviour.moveDuration;
    public TargetMode ZoomMode => CurrentBehaviour.ZoomMode ?? defaultBehaviour.zoomMode;
    public float ZoomSpeed => Zooms(TargetMode.MoveTowards)?.ZoomSpeed ?? defaultBehaviour.zoomSpeed;
    public float ZoomSmoothTime => Zooms(TargetMode.MoveTowards)?.ZoomSmoothTime ?? defaultBehaviour.zoomSmoothTime;
    public Interpolation ZoomInterpolation => Zooms(TargetMode.Interpolate)?.ZoomInterpolation ?? defaultBehaviour.zoomInterpolation;
    public float ZoomDuration => Zooms(TargetMode.Interpolate)?.ZoomDuration ?? defaultBehaviour.zoomDuration;

    public Vector3 GetTargetPosition()
    {
        var usual = defaultBehaviour.GetTargetPosition(Vector3.Zero) ?? Vector3.Zero;
        for (var i = 0; i < Targets.Count; i++)
            if (Targets[i].GetTargetPosition(usual) is { } position) return position;
        return usual;
    }

    public Vector3 GetTargetOffset()
    {
        var usual = defaultBehaviour.GetTargetOffset(Vector3.Zero) ?? Vector3.Zero;
        for (var i = 0; i < Targets.Count; i++)
            if (Targets[i].GetTargetOffset(usual) is { } offset) return offset;
        return usual;
    }

    public bool GetUseMaxTargetZoom()
    {
        for (var i = 0; i < Targets.Count; i++)
            if (Targets[i].UseMaxTargetZoom is { } useMaxTargetZoom) return useMaxTargetZoom;
        return false;
    }

    public float GetTargetZoom(bool useMaxTargetZoom)
    {
        var largest = 0f;
        for (var i = 0; i < Targets.Count; i++)
        {
            if (Targets[i].GetTargetZoom() is not { } zoom) continue;
            if (!useMaxTargetZoom) return zoom;
            largest = MathF.Max(largest, zoom);
        }

        return largest;
    }

    public float GetOrthographicScale()
    {
        float? scale = null;
        for (var i = 0; i < Targets.Count && scale is null; i++) scale = Targets[i].GetOrthographicScale();
        return (scale ?? 1f) * ((float)Display.Width / Display.Height <= LowAspectRatio ? lowAspectRatioScaleFactor : 1f);
    }

    /// <summary>Returns half the height of the area that the targets want to show.</summary>
    public float GetOrthographicSize()
    {
        var usual = defaultBehaviour.GetOrthographicSize(0f) ?? 0f;
        for (var i = 0; i < Targets.Count; i++)
            if (Targets[i].GetOrthographicSize(usual) is { } size) return size * GetOrthographicScale() + orthographicSizeAddition;
        return orthographicSizeAddition;
    }

    private CameraBehaviour? Moves(TargetMode mode) => CurrentBehaviour.MoveMode == mode ? CurrentBehaviour : null;
    private CameraBehaviour? Zooms(TargetMode mode) => CurrentBehaviour.ZoomMode == mode ? CurrentBehaviour : null;
}
