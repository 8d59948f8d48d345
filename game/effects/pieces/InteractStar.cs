/*
 * Turns the object towards the camera's viewing direction once on start, then spins it every frame
 * while a routine makes it grow and shrink along a curve. The two run independently, one on the
 * rotation and the other on the scale.
 */
using System.Collections;
using Engine;
using QuenbyCore.Utility;

/// <summary>A sparkle on an object that can be used.</summary>
public sealed class InteractStar : Component
{
    public float scaleSize = 1f;
    public float scaleSpeed = 1f;

    /// <summary>Rotation speed in degrees per second.</summary>
    public float rotateSpeed = 1f;
    public float intervalTime = 1f;
    public Curve scaleCurve = new();

    protected override void OnStart()
    {
        if (CameraManager.Transform is { } camera) Transform.Rotation = Quaternion.LookRotation(camera.Forward);
        StartRoutine(Sparkle());
    }

    protected override void OnFrame() => Transform.LocalRotation *= Quaternion.Euler(0f, 0f, -rotateSpeed * Time.Delta);

    private IEnumerator Sparkle()
    {
        Transform.LocalScale = Vector3.Zero;
        // The random delay, between zero and one interval, keeps several stars from sparkling in
        // step.
        yield return Wait.Seconds(SharedRandom.Value * intervalTime);
        while (true)
        {
            // A sparkle lasts 1 / scaleSpeed seconds, so a speed of 2 gives half a second.
            for (var t = 0f; t < 1f; t += Time.Delta * scaleSpeed)
            {
                Transform.LocalScale = Vector3.One * (scaleSize * MathUtility.Clamp01(scaleCurve.Evaluate(t)));
                yield return null;
            }

            Transform.LocalScale = Vector3.Zero;
            yield return Wait.Seconds(intervalTime);
        }
    }
}
