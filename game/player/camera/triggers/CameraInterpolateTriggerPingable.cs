/*
 * Offers a target to the camera with a weight that grows as the hero comes closer, as long as
 * transmit is set. A ping first stores its delay in Ping; AppearPinged then switches transmit
 * through SetTransmit, which also notes the start time of the fade. Registration follows OnStart,
 * OnEnabled and OnDisabled and is independent of transmit, so a switched-off target stays
 * registered with weight 0. Saving keeps the switch and a fade in progress.
 */
using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>Moves the camera's view towards a target as the hero approaches the target. Pings enable and disable this component.</summary>
public sealed class CameraInterpolateTriggerPingable : PingableStateBehaviour, IWeightedCameraTarget
{
    public float farDistance;
    public float nearDistance;
    public CameraTarget target = new();
    public Interpolation interpolation;
    public bool transmit = true;

    /// <summary>
    /// Whether the weight of this camera target increases gradually during the delay of the ping that activates the target.
    /// </summary>
    public bool useDeprecatedWeightBehaviour = true;

    private float activationDelay;
    private double activationStart;
    private bool initialized;

    public float Weight => transmit ? CameraProximity.Weight(Transform.Position, nearDistance, farDistance, Fade, interpolation) : 0f;
    public bool? UseMaxTargetZoom => target.UseMaxTargetZoom;

    private float Fade => useDeprecatedWeightBehaviour ? CameraProximity.Fade(activationStart, activationDelay) : 1f;

    /// <summary>
    /// The distances are put in order before the registration, because the weight rises gradually
    /// only if the near distance is the smaller one.
    /// </summary>
    protected override void OnStart()
    {
        (nearDistance, farDistance) = (MathF.Min(nearDistance, farDistance), MathF.Max(nearDistance, farDistance));
        initialized = true;
        base.OnStart();
        CameraManager.CameraController?.RegisterWeightedCameraTarget(this);
    }

    protected override void OnEnabled()
    {
        if (initialized && CameraManager.Exists) CameraManager.CameraController?.RegisterWeightedCameraTarget(this);
    }

    protected override void OnDisabled()
    {
        if (CameraManager.Exists) CameraManager.CameraController?.UnRegisterWeightedCameraTarget(this);
    }

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None or PingParameterType.Bool;

    public override void Ping(ErrorLessStateBehaviour? sender, PingParameter parameter, float animationDelay, int index)
    {
        // The delay has to be stored here, because AppearPinged doesn't receive it. Pings of other
        // types must not change a running fade.
        if (Accepts(parameter.parameterType)) activationDelay = animationDelay;
        base.Ping(sender, parameter, animationDelay, index);
    }

    /// <summary>
    /// A ping with a Bool sets the state, one without a value toggles it.
    /// </summary>
    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter) =>
        SetTransmit(parameter.parameterType == PingParameterType.Bool ? parameter.boolParameter : !transmit);

    public void SetTransmit(bool transmit)
    {
        this.transmit = transmit;
        // Switching on again while already on restarts the fade as well.
        if (transmit) activationStart = Time.NowPrecise;
    }

    public Vector3? GetTargetPosition(Vector3 defaultPosition) => target.GetTargetPosition(defaultPosition);
    public float? GetTargetZoom() => target.GetTargetZoom();
    public float? GetOrthographicSize(float defaultSize) => target.GetOrthographicSize(defaultSize);
    public float? GetOrthographicScale() => target.GetOrthographicScale();
    public Vector3? GetTargetOffset(Vector3 defaultOffset) => target.GetTargetOffset(defaultOffset);
    public float InterpolateValue(float value) => Interpolate.Get(value, interpolation);

    public override void GetState(IWriter writer)
    {
        writer.WriteFlags(transmit, initialized);

        // SetState must repeat this condition and the order of the values, or it would read data
        // that was never written. The weight setting itself isn't saved.
        if (!transmit || !useDeprecatedWeightBehaviour) return;
        writer.Write(activationDelay);
        // Saved relative to the current time, so that the fade continues after loading: a start
        // 0.5 seconds ago is written as -0.5, and loading at time 3 turns it into 2.5.
        writer.Write((float)(activationStart - Time.NowPrecise));
    }

    public override void SetState(IReader reader)
    {
        (transmit, initialized) = reader.ReadFlags();
        if (!transmit || !useDeprecatedWeightBehaviour) return;
        activationDelay = reader.ReadSingle();
        activationStart = reader.ReadSingle() + Time.NowPrecise;
    }
}
