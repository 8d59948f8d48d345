/*
 * Moves one shader property of the renderer's material from a start to an end value, over and
 * over. OnCreated starts the Run routine only if there is a material; Run follows the curve frame
 * by frame and hands each clamped result to Apply. The property name is read once at creation, so
 * later changes to it have no effect.
 */
using System;
using System.Collections;
using Engine;
using QuenbyCore.Utility;

/// <summary>Repeatedly changes a material property along a curve, with a pause after each run.</summary>
public sealed class MaterialVariableAnimator : Component
{
    public MaterialVariable materialVariable;
    public string variableName = "_Var";
    public float startFloat;
    public float endFloat;
    public Color startColor = Color.White;
    public Color endColor = Color.Black;
    public float animationSpeed = 1f;

    /// <summary>Pause between two runs in seconds. Each pause varies randomly by up to half of <see cref="randomTime"/>.</summary>
    public float timeBetweenAnim;
    public float randomTime;

    public Curve animationCurve = new();

    private Material? material;
    private ShaderProperty property;

    public enum MaterialVariable
    {
        Float = 0,
        Color = 1,
    }

    protected override void OnCreated()
    {
        material = Get<Renderer>()?.Material;
        property = variableName;
        if (material is null) this.Error("MaterialVariableAnimator needs a renderer on the same object.");
        else StartRoutine(Run(material));
    }

    private IEnumerator Run(Material shown)
    {
        while (true)
        {
            // With timeBetweenAnim 0.2 and randomTime 1, this gives -0.3 to 0.7 seconds; a
            // negative pause is raised to 0 below.
            var pause = timeBetweenAnim + (SharedRandom.Value - 0.5f) * randomTime;
            var t = 0f;
            do
            {
                Apply(shown, MathUtility.Clamp01(animationCurve.Evaluate(t)));
                yield return null;
                // At speed 2, a run takes half a second. The loop ends once t reaches 1, so the
                // pause keeps showing the value from just before the curve's end.
                t += Time.Delta * animationSpeed;
            }
            while (t < 1f);
            yield return Wait.Seconds(Math.Max(pause, 0f));
        }
    }

    private void Apply(Material shown, float share)
    {
        if (materialVariable == MaterialVariable.Color)
            shown.SetVector(property, (Vector4)startColor + ((Vector4)endColor - (Vector4)startColor) * share);
        else shown.SetFloat(property, startFloat + share * (endFloat - startFloat));
    }
}
