/*
 * Offers a target to the camera with a weight that depends on the hero's distance and on the time
 * since the last activation signal. OnStart and OnEnabled register the component and OnDisabled
 * withdraws it; the getters pass each question on to the wrapped target. Deactivation doesn't end
 * the registration, it only makes the weight 0.
 */
using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

/// <summary>Moves the view towards a target as the hero approaches, while it is activated.</summary>
public sealed class CameraInterpolateTrigger : ActivatableStateBehaviour, IWeightedCameraTarget
{
    public float farDistance;
    public float nearDistance;
    public CameraTarget target = new();
    public Interpolation interpolation;

    private float activationDelay;
    private double activationStart;
    private bool initialized;

    /// <summary>
    /// Near 2, far 10, distance 4 and fade 0.5 give (1 - 2 / 8) * 0.5 = 0.375 before the
    /// interpolation. Within the near distance, the fade has no effect.
    /// </summary>
    public float Weight => isAppearingEnabled
        ? CameraProximity.Weight(Transform.Position, nearDistance, farDistance, CameraProximity.Fade(activationStart, activationDelay),
            interpolation)
        : 0f;

    public bool? UseMaxTargetZoom => target.UseMaxTargetZoom;

    /// <summary>
    /// With reversed distances, the weight would jump between 0 and 1 instead of rising gradually.
    /// </summary>
    protected override void OnCreated() =>
        (nearDistance, farDistance) = (MathF.Min(nearDistance, farDistance), MathF.Max(nearDistance, farDistance));

    protected override void OnStart()
    {
        initialized = true;
        base.OnStart();
        CameraManager.CameraController?.RegisterWeightedCameraTarget(this);
    }

    protected override void OnEnabled()
    {
        // Does nothing before OnStart, which makes the first registration itself.
        if (initialized && CameraManager.Exists) CameraManager.CameraController?.RegisterWeightedCameraTarget(this);
    }

    protected override void OnDisabled()
    {
        if (CameraManager.Exists) CameraManager.CameraController?.UnRegisterWeightedCameraTarget(this);
    }

    /// <summary>
    /// Starts the fade anew. A delay of 0 makes the quotient in Fade infinite, which is clamped to
    /// 1, so there is no gradual rise.
    /// </summary>
    public override void HandleEnabledChanged(ErrorLessStateBehaviour? sender, float animationDelay) =>
        (activationDelay, activationStart) = (animationDelay, Time.NowPrecise);

    public override void HandleAppearanceChanged(ErrorLessStateBehaviour? sender, bool enabled)
    {
    }

    public Vector3? GetTargetPosition(Vector3 defaultPosition) => target.GetTargetPosition(defaultPosition);
    public float? GetTargetZoom() => target.GetTargetZoom();
    public float? GetOrthographicSize(float defaultSize) => target.GetOrthographicSize(defaultSize);
    public float? GetOrthographicScale() => target.GetOrthographicScale();
    public Vector3? GetTargetOffset(Vector3 defaultOffset) => target.GetTargetOffset(defaultOffset);
    public float InterpolateValue(float value) => Interpolate.Get(value, interpolation);
}
