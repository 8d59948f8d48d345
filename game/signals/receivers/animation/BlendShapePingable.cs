/*
 * Moves the progress t towards targetT in each frame and sets the blend shape's weight from a
 * curve between fromValue and toValue. PlayDirection pings only change targetT; OnFrame does the
 * blending.
 */
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>Blends a mesh to a different shape and back, for example to change a face.</summary>
public sealed class BlendShapePingable : PingableStateBehaviour
{
    public ControlledSkinnedMeshRenderer controlledSkinnedMeshRenderer = null!;

    public int blendShape = -1;

    public float fromValue;
    public float toValue = 100f;
    public ExtendedCurve interpolationIn = new();
    public ExtendedCurve interpolationOut = new();
    public float durationIn;
    public float durationOut;

    private float t;
    private float targetT;

    /// <summary>
    /// Chosen by the goal, not by the progress, so reversing halfway switches to the other curve at
    /// the same t.
    /// </summary>
    public ExtendedCurve Curve => targetT == 0f ? interpolationOut : interpolationIn;
    public float Duration => targetT == 0f ? durationOut : durationIn;
    /// <summary>
    /// Progress per second: a duration of 2 gives 0.5.
    /// </summary>
    public float Speed => 1f / Duration;
    public bool IsBlending => t != targetT;

    /// <summary>
    /// Leaves targetT alone, so unless the two are equal, the next frame starts moving t back
    /// towards it.
    /// </summary>
    public void SetT(float value)
    {
        t = MathUtility.Clamp01(value);
        if (controlledSkinnedMeshRenderer.Exists())
            controlledSkinnedMeshRenderer.SetBlendShapeWeight(blendShape, Curve.Get(fromValue, toValue, t));
    }

    protected override void OnFrame()
    {
        if (IsBlending) SetT(MathUtility.MoveTowards(t, targetT, Speed, Time.Delta));
    }

    protected override bool Accepts(PingParameterType type) => type == PingParameterType.PlayDirection;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (!Accepts(parameter.parameterType))
        {
            LogWrongTypeError(parameter);
            return;
        }

        // Stop makes the current progress the goal, which ends the blending where it is, for
        // example at 0.4.
        targetT = parameter.playDirectionParameter switch
        {
            PlayDirection.Forward => 1f,
            PlayDirection.Reverse => 0f,
            _ => t,
        };
    }

    public override void SetState(IReader reader)
    {
        var (hasPlainTarget, hasTarget, isAtEnd, isNotZero) = reader.ReadFlags();
        // Must come before SetT, which picks its curve by targetT.
        targetT = reader.ReadUnlessEnd(hasPlainTarget, hasTarget);
        SetT(reader.ReadUnlessEnd(isAtEnd, isNotZero));
    }

    public override void GetState(IWriter writer)
    {
        // After a Stop the goal can be a fraction, so it is saved like t: flags cover 0 and 1, and
        // other values are written in full.
        writer.WriteFlags(targetT.IsEnd(), targetT != 0f, t.IsEnd(), t != 0f);
        writer.WriteUnlessEnd(targetT);
        writer.WriteUnlessEnd(t);
    }
}
