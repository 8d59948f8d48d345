using Engine;

/// <summary>
/// Fades a shader value of a single renderer when the level switches this component on or off. The renderer's material isn't changed.
/// </summary>
public sealed class RendererFloatCurvePingable : CurvePingable
{
    /// <summary>Whether the curve runs from start to end, instead of backwards, when the component is switched off.</summary>
    public bool invertCurveOut;

    public float fromFloat;
    public float toFloat = 1f;

    /// <summary>The renderer to change. Defaults to the one on the same object.</summary>
    public Renderer? targetRenderer;

    public string variableName = "_Variable";

    private readonly PropertyBlock _propBlock = new();

    // If switching on takes no time, switching off doesn't either, whatever its own duration is.
    public override float Duration => durationIn <= 0f ? 0f : base.Duration;

    protected override void OnCreated()
    {
        if (!targetRenderer.Exists()) targetRenderer = Get<Renderer>();
        if (targetRenderer is null) this.Error("There is no renderer to change. Set targetRenderer, or add a renderer to this object.");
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
