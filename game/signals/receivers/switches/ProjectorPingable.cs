/*
 * Animates a projector's orthographic size through a fraction t that follows targetT, where 1 is
 * on and 0 is off. Pings and SetProjectorsEnabled change only targetT, and OnFrame does the
 * resizing over the next frames. Saves contain the target, the fraction and the size.
 */
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>Enlarges and shrinks a light that is projected on the ground.</summary>
public sealed class ProjectorPingable : PingableStateBehaviour
{
    public Projector projector = null!;
    public bool startActive;

    /// <summary>Seconds in which the light shrinks. Contrary to the names, the light grows during <see cref="lerpOutDuration"/>.</summary>
    public float lerpInDuration;

    /// <summary>Seconds in which the light grows.</summary>
    public float lerpOutDuration;

    /// <summary>The light's size when switched off.</summary>
    public float startSize;

    private float targetSize;
    private float t = 1f;
    private float targetT;

    /// <summary>
    /// Fraction of the whole change per second: a duration of 4 gives 0.25.
    /// </summary>
    public float LerpInSpeed => 1f / lerpInDuration;
    public float LerpOutSpeed => 1f / lerpOutDuration;

    public void SetProjectorsEnabled(bool enabled) => targetT = enabled ? 1f : 0f;

    protected override void OnCreated()
    {
        base.OnCreated();
        // The full size comes from the projector itself and must be read here, before OnStart
        // overwrites it.
        targetSize = projector.OrthographicSize;
    }

    protected override void OnStart()
    {
        base.OnStart();
        t = targetT = startActive ? 1f : 0f;
        projector.OrthographicSize = startActive ? targetSize : 0f;
    }

    protected override void OnFrame()
    {
        // At rest the size isn't written, so a size set elsewhere stays until the next change.
        if (t == targetT || !projector.Exists()) return;
        t = MathUtility.MoveTowards(t, targetT, t > targetT ? LerpInSpeed : LerpOutSpeed, Time.Delta);
        // With a start size of 1, a full size of 5 and t = 0.25, the size is 1 + 0.25 * 4 = 2.
        projector.OrthographicSize = startSize + MathUtility.Clamp01(t) * (targetSize - startSize);
    }

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None or PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        // A ping without a value reverses targetT rather than t, so a light that is still growing
        // starts to shrink from its current size.
        if (parameter.parameterType == PingParameterType.Bool) SetProjectorsEnabled(parameter.boolParameter);
        else if (parameter.parameterType == PingParameterType.None) SetProjectorsEnabled(targetT == 0f);
        else LogWrongTypeError(parameter);
    }

    public override void SetState(IReader reader)
    {
        var (isOn, isAtEnd, isNotZero, hasPlainSize, hasSize) = reader.ReadFlags();
        targetT = isOn ? 1f : 0f;
        t = reader.ReadUnlessEnd(isAtEnd, isNotZero);
        // The size must be restored directly, because OnFrame doesn't compute it when t already
        // equals targetT.
        projector.OrthographicSize = reader.ReadUnlessEnd(hasPlainSize, hasSize);
    }

    public override void GetState(IWriter writer)
    {
        var size = projector.OrthographicSize;
        // The order of the flags, and of the two values after them, must match SetState.
        writer.WriteFlags(targetT != 0f, t.IsEnd(), t != 0f, size.IsEnd(), size != 0f);
        writer.WriteUnlessEnd(t);
        writer.WriteUnlessEnd(size);
    }
}
