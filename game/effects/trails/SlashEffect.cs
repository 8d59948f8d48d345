/*
 * Animates two material properties along curves. OnCreated stores their original values, which
 * must happen before an effect starts, because each step is calculated from them. StartEffect then
 * runs a routine that calls Apply once per frame with the progress from 0 to 1.
 */
using System.Collections;
using Engine;

/// <summary>The arc that a blade leaves behind. Its texture scrolls while it fades out.</summary>
public sealed class SlashEffect : Component
{
    /// <summary>Speed of the effect. It takes 1 second divided by this value.</summary>
    public float speed = 1f;

    public Curve scrollCurve = new();
    public Curve alphaCurve = new();
    public string scrollName = "_MainTex_ST";
    public string alphaName = "_Color";

    private Material? mat;
    private ShaderProperty scrollVar;
    private ShaderProperty alphaVar;
    private Vector4 origScrollVector;
    private Color origAlphaColor;

    public void StartEffect() => StartRoutine(Run());

    protected override void OnCreated()
    {
        mat = Get<Renderer>()?.Material;
        (scrollVar, alphaVar) = (scrollName, alphaName);
        if (mat is null) this.Error("SlashEffect needs a renderer on the same object.");
        else (origScrollVector, origAlphaColor) = (mat.GetVector(scrollVar), mat.GetColor(alphaVar));
    }

    private IEnumerator Run()
    {
        for (var t = 0f; t < 1f; t += Time.Delta * speed)
        {
            Apply(t);
            yield return null;
        }

        // The loop ends without applying 1, so this sets the exact end values of both curves.
        Apply(1f);
    }

    private void Apply(float t)
    {
        // Adds to the stored vector instead of the current one, so the scrolling doesn't build up
        // over frames or repeated effects.
        mat?.SetVector(scrollVar, origScrollVector with { w = origScrollVector.w + scrollCurve.Evaluate(t) });
        mat?.SetColor(alphaVar, origAlphaColor.WithAlpha(alphaCurve.Evaluate(t)));
    }
}
