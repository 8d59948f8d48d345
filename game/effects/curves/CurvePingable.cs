using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>
/// Base class of components that move a value to 1 when the level switches them on, and back to 0 when it switches them off, each with its
/// own curve and duration.
/// </summary>
public abstract class CurvePingable : PingableStateBehaviour
{
    /// <summary>Whether the initial value is applied when the component is created.</summary>
    public bool setStartingValuesOnCreation;

    public ExtendedCurve curveIn = new();
    public float durationIn = 1f;
    public ExtendedCurve curveOut = new();
    public float durationOut = 1f;
    public float t;
    public float targetT;

    public bool IsInterpolating => t != targetT;
    public ExtendedCurve Curve => targetT != 0f ? curveIn : curveOut;
    public virtual float Duration => targetT != 0f ? durationIn : durationOut;
    public float Speed => MathUtility.Inverse(Duration);

    protected abstract void Apply();

    protected override void OnCreated()
    {
        base.OnCreated();
        if (setStartingValuesOnCreation) Apply();
    }

    protected override void OnFrame()
    {
        if (!IsInterpolating) return;
        t = MathUtility.MoveTowards(t, targetT, Speed, Time.Delta);
        Apply();
    }

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.Bool;
    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter) =>
        targetT = parameter.boolParameter ? 1f : 0f;

    public override void SetState(IReader reader)
    {
        (var isOn, var isEnd, var isNotZero) = reader.ReadFlags();
        targetT = isOn ? 1f : 0f;
        t = reader.ReadUnlessEnd(isEnd, isNotZero);
        Apply();
    }

    public override void GetState(IWriter writer)
    {
        writer.WriteFlags(targetT != 0f, t.IsEnd(), t != 0f);
        writer.WriteUnlessEnd(t);
    }
}
