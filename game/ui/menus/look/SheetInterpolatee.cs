using Engine;

/// <summary>Unfolds a sheet of card from its upper edge. This doesn't change whether the items on it can be used.</summary>
public sealed class SheetInterpolatee : Interpolatee
{
    /// <summary>Height of the folded sheet, as a fraction of its full height.</summary>
    private const float Folded = 0.25f;

    public CanvasGroup canvasGroup = null!;

    protected override void Apply(float value)
    {
        if (!canvasGroup.Exists()) return;
        canvasGroup.Alpha = value;
        canvasGroup.Transform.LocalScale = new Vector3(1f, Folded + (1f - Folded) * value, 1f);
    }
}
