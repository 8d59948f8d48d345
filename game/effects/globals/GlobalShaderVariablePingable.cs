using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>Lets the level change a global shader variable along a curve.</summary>
public sealed class GlobalShaderVariablePingable : PingableStateBehaviour
{
    public WrappedCurve curve = new();
    public string variableName = "";
    public ShaderVariableType variableType;
    public float originFloat;
    public float destinationFloat = 1f;
    public Color originColor = Color.Black;
    public Color destinationColor = Color.White;

    private ShaderProperty variableHash;

    public enum ShaderVariableType
    {
        Float = 0,
        Color = 1,
    }

    private float Number => originFloat + (destinationFloat - originFloat) * MathUtility.Clamp01(curve.T);

    // The result isn't clamped to the range between the two colours, because some curves overshoot on purpose.
    private Vector4 Tint => (Vector4)originColor + ((Vector4)destinationColor - (Vector4)originColor) * curve.T;

    /// <summary>Whether the shader variable still has the value of this component. Another component may have changed it since.</summary>
    private bool IsShown => variableType == ShaderVariableType.Color
        ? ShaderGlobals.GetVector(variableHash) == Tint
        : ShaderGlobals.GetFloat(variableHash) == Number;

    public void SetVariable()
    {
        if (variableType == ShaderVariableType.Color) ShaderGlobals.SetVector(variableHash, Tint);
        else ShaderGlobals.SetFloat(variableHash, Number);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        variableHash = variableName;
    }

    protected override void OnFrame()
    {
        if (curve.Update(Time.Delta)) SetVariable();
    }

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None or PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType == PingParameterType.Bool) curve.IsPlaying = parameter.boolParameter;
        else curve.Start();
        SetVariable();
    }

    public override void SetState(IReader reader)
    {
        var wasShown = reader.ReadBoolean();
        curve.SetState(reader);
        if (wasShown) SetVariable();
    }

    public override void GetState(IWriter writer)
    {
        writer.Write(IsShown);
        curve.GetState(writer);
    }
}
