/*
 * Shifts a texture of the second material along two curves over game time, so that the eye looks
 * around. OnStart picks the material for OnFrame; with fewer than two materials, it stays null and
 * nothing is written.
 */
using Engine;

public sealed class TentacleEyeAnimation : Component
{
    private static readonly ShaderProperty EyePlace = "_MainTex2_ST";

    /// <summary>Horizontal viewing direction over time. <see cref="yCurve"/> is the vertical one.</summary>
    public Curve xCurve = Curve.Constant(0f);
    public Curve yCurve = Curve.Constant(0f);

    public float xMultiplier = 1f;
    public float yMultiplier = 1f;

    private Material? mat;

    protected override void OnStart() => mat = Get<SkinnedRenderer>()?.Materials is [_, var eye, ..] ? eye : null;
    protected override void OnFrame() =>
        mat?.SetVector(EyePlace, new Vector4(1f, 1f, xCurve.Evaluate(Time.Now) * xMultiplier, yCurve.Evaluate(Time.Now) * yMultiplier));
}
