using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>Goes from 0 to 1 and back as the level asks, each way with a curve and a duration of its own.</summary>
public abstract class CurvePingable : PingableStateBehaviour
{
    /// <summary>Shows where it stands from the beginning.</summary>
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
