using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

/// <summary>
/// A requested camera view: what to show and how to move there. The default behaviour supplies all values that aren't set.
/// </summary>
[Serializable]
public sealed class CameraBehaviour
{
    public CameraTarget target = new();

    public bool moveModeHasValue = true;
    public TargetMode moveMode = TargetMode.Interpolate;

    /// <summary>Whether the camera keeps moving while the game is paused.</summary>
    public bool ignoreTimeScale;

    public bool moveSpeedHasValue;
    public float moveSpeed;
    public bool moveSmoothTimeHasValue;
    public float moveSmoothTime;
    public bool moveInterpolationHasValue = true;
    public Interpolation moveInterpolation = Interpolation.SineEaseInOut;
    public bool moveDurationHasValue = true;
    public float moveDuration = 1f;

    public bool zoomModeHasValue = true;
    public TargetMode zoomMode = TargetMode.Interpolate;
    public bool zoomSpeedHasValue;
    public float zoomSpeed;
    public bool zoomSmoothTimeHasValue;
    public float zoomSmoothTime;
    public bool zoomInterpolationHasValue = true;
    public Interpolation zoomInterpolation = Interpolation.SineEaseInOut;
    public bool zoomDurationHasValue = true;
    public float zoomDuration = 1f;

    public BehaviourTriggerCollection onTargetReachedOrLostFocus = new("On Target Reached or Lost Focus");
    public float delay;

    public CameraTarget Target => target;
    public ICameraTarget CameraTarget => target;
    public float Delay => delay;

    public TargetMode? MoveMode => moveModeHasValue ? moveMode : null;
    public float? MoveSpeed => moveSpeedHasValue ? moveSpeed : null;
    public float? MoveSmoothTime => moveSmoothTimeHasValue ? moveSmoothTime : null;
    public Interpolation? MoveInterpolation => moveInterpolationHasValue ? moveInterpolation : null;
    public float? MoveDuration => moveDurationHasValue ? moveDuration : null;
    public TargetMode? ZoomMode => zoomModeHasValue ? zoomMode : null;
    public float? ZoomSpeed => zoomSpeedHasValue ? zoomSpeed : null;
    public float? ZoomSmoothTime => zoomSmoothTimeHasValue ? zoomSmoothTime : null;
    public Interpolation? ZoomInterpolation => zoomInterpolationHasValue ? zoomInterpolation : null;
    public float? ZoomDuration => zoomDurationHasValue ? zoomDuration : null;

    public IEnumerable<IActivationNode> Recievers => onTargetReachedOrLostFocus.Receivers;

    public Vector3? GetTargetPosition(Vector3 defaultPosition) => GetTargetPosition(target, defaultPosition);
    public Vector3? GetTargetPosition(ICameraTarget target, Vector3 defaultPosition) => target.GetTargetPosition(defaultPosition);
    public float? GetTargetZoom() => GetTargetZoom(target);
    public float? GetTargetZoom(ICameraTarget target) => target.GetTargetZoom();
    public float? GetOrthographicSize(float defaultSize) => GetOrthographicSize(target, defaultSize);
    public float? GetOrthographicSize(ICameraTarget target, float defaultSize) => target.GetOrthographicSize(defaultSize);
    public Vector3? GetTargetOffset(Vector3 defaultOffset) => target.GetTargetOffset(defaultOffset);

    /// <summary>Sends the signal that the camera has reached this view or has switched to another one.</summary>
    public void ReachedTargetOrLostFocus(ErrorLessStateBehaviour sender) => onTargetReachedOrLostFocus.Invoke(sender, true, 0f);
}
