using Engine;

/// <summary>Sets another position and size on tablets and larger screens, for elements designed for phones.</summary>
public sealed class MobileUIScaler : Component
{
    public Vector3 tabletAnchoredPosition;
    public Vector2 tabletSize;
    public Vector3 tabletScale = Vector3.One;

    protected override void OnCreated()
    {
        if (!MobileManager.IsTablet || Transform is not RectTransform area) return;
        (area.AnchoredPosition, area.SizeDelta, area.LocalScale) = ((Vector2)tabletAnchoredPosition, tabletSize, tabletScale);
    }
}
