using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>A time value for shaders that the level can speed up and slow down, for example for grass in the wind.</summary>
public sealed class TimerGlobalShaderVariablePingable : PingableStateBehaviour
{
    public string shaderVariable = "";

    /// <summary>
    /// Speed at which the shader's time value runs while this component is switched off, relative to game time. <see cref="maxSpeed"/>
    /// applies while it is switched on.
    /// </summary>
    public float minSpeed;
    public float maxSpeed = 1f;

    public ExtendedCurve interpolationIn = new();
    public float durationIn;
    public ExtendedCurve interpolationOut = new();
    public float durationOut;
    public MinMax startState;

    private ShaderProperty shaderVariableHash;
    private float t;
    private float targetT;
    private float currentTime;

    public enum MinMax
    {
        Min = 0,
        Max = 1,
    }

    public int TDirection => targetT < t ? -1 : 1;
    public float TDuration => TDirection < 0 ? durationOut : durationIn;
    public float TSpeed => MathUtility.Inverse(TDuration);
    public ExtendedCurve Interpolation => TDirection < 0 ? interpolationOut : interpolationIn;

    public void InitializeT() => t = targetT = startState == MinMax.Max ? 1f : 0f;
    public void WriteCurrentTime() => ShaderGlobals.SetFloat(shaderVariableHash, currentTime);

    protected override void OnCreated()
    {
        base.OnCreated();
        InitializeT();
        shaderVariableHash = shaderVariable;
    }

    protected override void OnFrame()
    {
        var curve = Interpolation;
        t = MathUtility.MoveTowards(t, targetT, TSpeed, Time.Delta);
        var passed = curve.Get(minSpeed, maxSpeed, t) * Time.Delta;
        if (passed == 0f) return;
        currentTime += passed;
        WriteCurrentTime();
    }

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.Bool;
    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter) =>
        targetT = parameter.boolParameter ? 1f : 0f;

    public override void SetState(IReader reader)
    {
        var (isEnd, isNotZero, isAtTarget) = reader.ReadFlags();
        targetT = reader.ReadUnlessEnd(isEnd, isNotZero);
        t = isAtTarget ? targetT : reader.ReadSingle();
        currentTime = 0f;
    }

    public override void GetState(IWriter writer)
    {
        writer.WriteFlags(targetT.IsEnd(), targetT > 0f, t == targetT);
        writer.WriteUnlessEnd(targetT);
        if (t != targetT) writer.Write(t);
    }
}
