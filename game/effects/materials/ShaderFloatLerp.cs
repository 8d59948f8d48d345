/*
 * Moves t towards targetT in each frame and writes the resulting value to the renderer's
 * materials. SetTargetT only stores the goal, and OnFrame calls Set until both are equal. After a
 * direct call to Set, OnFrame moves t back unless the target is changed too.
 */
using Engine;
using QuenbyCore.Utility;

/// <summary>Blends a shader value of one renderer between a minimum and a maximum.</summary>
public sealed class ShaderFloatLerp : Component
{
    public Renderer? renderer;
    public string shaderProperty = "";
    public float minValue;
    public float maxValue = 1f;
    public ExtendedCurve curveIn = new();
    public float durationIn;
    public ExtendedCurve curveOut = new();
    public float durationOut;

    private ShaderProperty property;
    private Material?[] materials = [];
    private float t;
    private float targetT;

    public float TargetT => targetT;
    public float Speed => MathUtility.Inverse(IsOut ? durationOut : durationIn);
    public ExtendedCurve Curve => IsOut ? curveOut : curveIn;

    /// <summary>
    /// Only a target of exactly 0 selects the out curve and duration. With a target of 0.3, the in
    /// ones apply even while t falls from 1.
    /// </summary>
    private bool IsOut => targetT == 0f;

    public void SetTargetT(float target) => targetT = target;

    /// <summary>Sets the progress from 0 to 1 and applies the value.</summary>
    public void Set(float t)
    {
        this.t = t;
        var value = minValue + (maxValue - minValue) * MathUtility.Clamp01(Curve.Get(t));
        foreach (var material in materials) material?.SetFloat(property, value);
    }

    protected override void OnCreated()
    {
        materials = renderer.OrNull()?.Materials ?? [];
        property = shaderProperty;
        Set(0f);
    }

    protected override void OnFrame()
    {
        if (t != targetT) Set(MathUtility.MoveTowards(t, targetT, Speed, Time.Delta));
    }
}
