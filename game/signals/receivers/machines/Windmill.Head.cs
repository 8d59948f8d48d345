using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

// The head of the windmill. It rests at one of four steps, rotates freely, or settles at the next step.
public sealed partial class Windmill
{
    private const float ROTATION_LOOP_START_DELAY = 0.5f;

    private static readonly float[] ROTATIONS = [0f, 90f, 180f, 270f];

    /// <summary>The clock for all movements of the windmill.</summary>
    public UpdateMode updateMode;

    /// <summary>
    /// Minimum rotation, as a fraction of a step, after which the head continues to the next step. After a smaller rotation, it returns to
    /// the previous one.
    /// </summary>
    public float snapFactor;

    /// <summary>Maximum speed in degrees per second; constant if <see cref="rotationSmoothTime"/> is 0.</summary>
    public float rotationSpeed = 45f;
    public float rotationSmoothTime;

    public ControlledAudioSourceClip? rotateStartSound;
    public ControlledAudioSourceClip? rotateEndSound;
    public ControlledAudioSourceClip? rotateLoopSound;

    private Transform? model;
    private bool isRotationActivated;
    private float rotationLoopStartTime;

    /// <summary>The head's rotation in degrees.</summary>
    private float rotation;

    private RotationDirection snapDirection = RotationDirection.Clockwise;
    private float velocity;

    /// <summary>
    /// Degrees that the head must still rotate before it may return to the previous step. A short activation therefore always leads to the
    /// next step.
    /// </summary>
    private float minimumActivationRotationRemaining;

    /// <summary>The step at which the head rests or towards which it rotates.</summary>
    private int targetIndex;

    /// <summary>The step at which the head rests; negative while it rotates.</summary>
    private int index;

    public Clock UpdateClock => (Clock)updateMode;

    /// <summary>Lets the head rotate freely, or makes it stop at one of its steps if <paramref name="on"/> is false.</summary>
    public void SetRotationActivated(bool on)
    {
        if (on == isRotationActivated) return;
        isRotationActivated = on;
        if (on)
        {
            SetStep(-1);
            return;
        }

        (targetIndex, snapDirection) = GetTarget(rotation, minimumActivationRotationRemaining <= 0f);
        if (snapDirection == RotationDirection.CounterClockwise) velocity = -velocity;
    }

    private void UpdateRotation(float delta)
    {
        if (!isRotationActivated && index >= 0) return;
        var goal = rotation + (isRotationActivated ? MathUtility.ANGLE_360 : snapDirection.Way(rotation, ROTATIONS[targetIndex]));
        var turned = MathUtility.SmoothDamp(rotation, goal, ref velocity, rotationSmoothTime, rotationSpeed, delta);
        if (!isRotationActivated && TargetRotationReached(rotation, turned, goal))
        {
            SetStep(targetIndex);
            velocity = 0f;
            turned = goal;
        }

        SetRotation(MathUtility.ModAngle(turned));
    }

    private static bool TargetRotationReached(float oldRotation, float newRotation, float target) =>
        MathUtility.IsApproxDegrees(newRotation, target) || target - oldRotation >= 0f != target - newRotation >= 0f;

    private void SetRotation(float value)
    {
        minimumActivationRotationRemaining -= MathF.Abs(MathUtility.SignedDeltaAngle(rotation, value));
        rotation = value;
        ShowRotation();
    }

    private void ShowRotation()
    {
        if (model.Exists()) model.LocalRotation = Quaternion.AngleAxis(rotation, Vector3.Up);
    }

    private void SetStep(int step)
    {
        if (step == index) return;
        if (step < 0)
        {
            minimumActivationRotationRemaining = index >= 0 ? ROTATIONS[1] - ROTATIONS[0] : 0f;
            rotateStartSound.SafePlay();
            rotationLoopStartTime = Time.Now + ROTATION_LOOP_START_DELAY;
        }
        else
        {
            rotateLoopSound.SafeStop();
            rotateEndSound.SafePlay();
        }

        index = step;
        UpdateState();
    }

    /// <summary>
    /// Returns the next step in the direction of rotation, or the previous step if the head has hardly moved away from it.
    /// </summary>
    private (int Step, RotationDirection Direction) GetTarget(float from, bool allowSnapBack)
    {
        var next = Math.Max(Array.FindIndex(ROTATIONS, step => step >= from), 0);
        var last = (next + ROTATIONS.Length - 1) % ROTATIONS.Length;
        var left = MathUtility.DeltaPositiveAngle(from, ROTATIONS[next]) / MathUtility.DeltaPositiveAngle(ROTATIONS[last], ROTATIONS[next]);
        return allowSnapBack && snapFactor > 1f - left ? (last, RotationDirection.CounterClockwise) : (next, RotationDirection.Clockwise);
    }
}
