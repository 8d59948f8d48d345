using Engine;

/// <summary>Unfolds a sheet of card from its upper edge. It can be used from the first moment, and no longer once it folds away.</summary>
public sealed class SheetInterpolatee : Interpolatee
{
    /// <summary>So much of its height is there when it begins to be seen.</summary>
    private const float Folded = 0.25f;

    public CanvasGroup canvasGroup = null!;

    protected override void Apply(float value)
    {
        if (!canvasGroup.Exists()) return;
        canvasGroup.Alpha = value;
        canvasGroup.Transform.LocalScale = new Vector3(1f, Folded + (1f - Folded) * value, 1f);
    }
}
