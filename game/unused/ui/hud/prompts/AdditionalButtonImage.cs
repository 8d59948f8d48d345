using Engine;

/// <summary>A second image of a button, with the same tint as the first.</summary>
public sealed class AdditionalButtonImage : Component
{
    public Selectable parentSelectable = null!;
    public Image targetImage = null!;

    protected override void OnReset()
    {
        targetImage ??= Get<Image>()!;
        parentSelectable ??= GetInParents<Button>(includeInactive: true)!;
    }

    protected override void OnFrame()
    {
        if (parentSelectable.Exists() && parentSelectable.TargetGraphic is { } lead && targetImage.Exists()) targetImage.Tint = lead.Tint;
    }
}
