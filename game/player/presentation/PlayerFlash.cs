/*
 * Drives a shader parameter of the hero's materials along a curve for a short time. Flash only
 * notes the start, and OnFrame writes the values until the time is up, then writes 0 once and
 * rests. Another call during a flash starts it again from the beginning.
 */
using Engine;

/// <summary>Makes the hero flash when he is hit.</summary>
public sealed class PlayerFlash : Component
{
    public Curve flashCurve = Curve.Linear(0f, 1f, 1f, 0f);

    /// <summary>Duration of the flash in seconds.</summary>
    public float flashLength = 0.15f;

    public float flashIntensity = 1f;
    public string shaderVar = "_Overlay";
    public Renderer[] renderers = [];

    private Material?[] materials = [];
    private float startTime = float.PositiveInfinity;
    private float progress;

    public void Flash() => (startTime, progress) = (Time.Now, 0f);

    protected override void OnStart()
    {
        // OnFrame divides by this length, and with 0 a flash would be over before its first
        // visible frame.
        if (flashLength <= 0f) flashLength = 0.01f;
        materials = System.Array.ConvertAll(renderers, static renderer => renderer.Material);
        if (!SaveManager.Configuration.LowViolence) return;
        foreach (var material in materials)
        {
            material?.SetColor("_OverlayAdditive", Color.White);
            material?.SetColor("_OverlaySubtractive", Color.Black);
        }
    }

    protected override void OnFrame()
    {
        if (startTime == float.PositiveInfinity) return;
        var isOver = Time.Now >= startTime + flashLength;
        Show(isOver ? 0f : flashCurve.Evaluate(progress) * flashIntensity);
        // Advanced after Show, so the first frame gets the curve's value at 0, which is the peak
        // of the default curve.
        progress += Time.Delta / flashLength;
        if (isOver) startTime = float.PositiveInfinity;
    }

    private void Show(float amount)
    {
        foreach (var material in materials) material?.SetFloat(shaderVar, amount);
    }
}
