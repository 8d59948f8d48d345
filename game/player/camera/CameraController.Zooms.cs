using QuenbyCore.Utility;

/// <summary>What the hero's fate and his sword do to the size of the picture for a while.</summary>
public partial class CameraController
{
    public ExtendedCurve deathZoomInterpolation = new();
    public float deathZoomDuration = 1f;
    public float deathZoomOrthographicOffset = 5f;

    public float spinChargeZoomOrthographicOffset = 2f;
    public ExtendedCurve spinChargeZoomInterpolationForward = new(Interpolation.ExpoEaseIn);
    public float spinChargeZoomDurationForward = 1.3f;
    public ExtendedCurve spinChargeZoomInterpolationBack = new(Interpolation.Linear);
    public float spinChargeZoomDurationBackHard = 0.1f;
    public float spinChargeZoomDurationBackSoft = 1f;

    public float finalAttackZoomOrthographicOffset = -1f;
    public ExtendedCurve finalAttackZoomInterpolationForward = new(Interpolation.Linear);
    public float finalAttackZoomDurationForward = 0.05f;
    public ExtendedCurve finalAttackZoomInterpolationBack = new(Interpolation.SineEaseInOut);
    public float finalAttackZoomDurationBack = 1f;

    private readonly ReturningZoom spinChargeZoom = new();
    private readonly ReturningZoom finalAttackZoom = new();
    private float deathZoomStartTime = float.PositiveInfinity;
    private float spinChargeZoomDurationCurrentBack;

    /// <summary>Shows more and more, and holds that until it is stopped.</summary>
    public void PlayDeathZoom() => deathZoomStartTime = Time;

    public void StopDeathZoom() => deathZoomStartTime = float.PositiveInfinity;

    /// <summary>Shows more while the sword is being charged.</summary>
    public void PlaySpinChargeZoom() => spinChargeZoom.GoTo(1f);

    /// <param name="hard">Back at once: the sword has struck.</param>
    public void StopSpinChargeZoom(bool hard)
    {
        if (spinChargeZoom.IsReturning) return;
        spinChargeZoomDurationCurrentBack = hard ? spinChargeZoomDurationBackHard : spinChargeZoomDurationBackSoft;
        spinChargeZoom.GoTo(0f);
    }

    /// <summary>Comes closer for the blow that ends a combo.</summary>
    public void PlayFinalAttackZoom() => finalAttackZoom.GoTo(1f);

    public void StopFinalAttackZoom() => finalAttackZoom.GoTo(0f);

    /// <summary>All of them together, moved on by a frame.</summary>
    private float MomentaryZoom()
    {
        var death = float.IsFinite(deathZoomStartTime) ? Progress(deathZoomStartTime, deathZoomDuration) : 0f;
        var spin = spinChargeZoom.Advance(
            DeltaTime, spinChargeZoomInterpolationForward, spinChargeZoomDurationForward, spinChargeZoomInterpolationBack,
            spinChargeZoomDurationCurrentBack);
        var final = finalAttackZoom.Advance(
            DeltaTime, finalAttackZoomInterpolationForward, finalAttackZoomDurationForward, finalAttackZoomInterpolationBack,
            finalAttackZoomDurationBack);
        return deathZoomInterpolation.Get(0f, deathZoomOrthographicOffset, death) + spin * spinChargeZoomOrthographicOffset +
            final * finalAttackZoomOrthographicOffset;
    }
}
