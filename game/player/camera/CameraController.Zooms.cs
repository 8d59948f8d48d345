using QuenbyCore.Utility;

/// <summary>Temporary zooms for the hero's death, for charging the sword and for the last attack of a combo.</summary>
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

    /// <summary>Zooms out and stays there until <see cref="StopDeathZoom"/> is called.</summary>
    public void PlayDeathZoom() => deathZoomStartTime = Time;

    public void StopDeathZoom() => deathZoomStartTime = float.PositiveInfinity;

    /// <summary>Zooms out while the sword is being charged.</summary>
    public void PlaySpinChargeZoom() => spinChargeZoom.GoTo(1f);

    /// <param name="hard">Whether to zoom back quickly, because the charged attack starts.</param>
    public void StopSpinChargeZoom(bool hard)
    {
        if (spinChargeZoom.IsReturning) return;
        spinChargeZoomDurationCurrentBack = hard ? spinChargeZoomDurationBackHard : spinChargeZoomDurationBackSoft;
        spinChargeZoom.GoTo(0f);
    }

    public void PlayFinalAttackZoom() => finalAttackZoom.GoTo(1f);

    public void StopFinalAttackZoom() => finalAttackZoom.GoTo(0f);

    /// <summary>Advances all temporary zooms by one frame and returns the sum of their size changes.</summary>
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
