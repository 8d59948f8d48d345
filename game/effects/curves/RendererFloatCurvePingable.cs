using Engine;

/// <summary>
/// Blends a shader value of one renderer when the level switches this component on or off, without changing the material.
/// </summary>
public sealed class RendererFloatCurvePingable : CurvePingable
{
    /// <summary>Whether the curve for switching off runs from its start to its end, and not backwards.</summary>
    public bool invertCurveOut;

    public float fromFloat;
    public float toFloat = 1f;

    /// <summary>The renderer to change. Defaults to the one on the same object.</summary>
    public Renderer? targetRenderer;

    public string variableName = "_Variable";

    private readonly PropertyBlock _propBlock = new();

    // If the duration for switching on is 0, switching off is immediate, too.
    public override float Duration => durationIn <= 0f ? 0f : base.Duration;

    protected override void OnCreated()
    {
        if (!targetRenderer.Exists()) targetRenderer = Get<Renderer>();
        if (targetRenderer is null) this.Error("{0} has no renderer whose value could change.", Name);
        base.OnCreated();
    }

    protected override void Apply()
    {
        if (!targetRenderer.Exists()) return;
        var share = Curve.Get(invertCurveOut && targetT == 0f ? 1f - t : t);
        targetRenderer.GetPropertyBlock(_propBlock);
        _propBlock.SetFloat(variableName, fromFloat * (1f - share) + toFloat * share);
        targetRenderer.SetPropertyBlock(_propBlock);
    }
}
