using Engine;

/// <summary>Blends one shader value of one renderer when the level switches it on or off; its material stays as it is.</summary>
public sealed class RendererFloatCurvePingable : CurvePingable
{
    /// <summary>On the way out the curve is read from its end.</summary>
    public bool invertCurveOut;

    public float fromFloat;
    public float toFloat = 1f;

    /// <summary>The one on the same object, unless another is set.</summary>
    public Renderer? targetRenderer;

    public string variableName = "_Variable";

    private readonly PropertyBlock _propBlock = new();

    // Without a way in there is none out.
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
