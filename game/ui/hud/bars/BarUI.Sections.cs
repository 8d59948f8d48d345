using System;
using Engine;

/// <summary>The column of pictures: a foot, as many middle pieces as wanted, and a cap.</summary>
public abstract partial class BarUI
{
    public const int maxPossibleSections = 20;

    public float offsetPerSection;
    public float offsetTop;
    public float offsetBottom;
    public int minimumPossibleSections = 3;

    protected readonly RectTransform?[] sectionContainer = new RectTransform?[maxPossibleSections];
    private int sections;
    private int lastTopIndex;
    private Vector2 sectionDimensions;

    /// <summary>Cap and foot included.</summary>
    public int Sections => sections;

    private RectTransform SectionParent => setup.sectionParent.OrNull() ?? cachedRectTransform;

    public RectTransform? GetSection(int index) => index >= 0 && index < sectionContainer.Length ? sectionContainer[index].OrNull() : null;

    public void SetupSections(int amount)
    {
        if (amount < minimumPossibleSections || amount > maxPossibleSections) amount = minimumPossibleSections;
        sections = amount;
        var top = amount - 1;
        for (var i = lastTopIndex - 1; i >= Math.Max(1, top); i--)
        {
            sectionContainer[i].OrNull()?.Object.Destroy();
            sectionContainer[i] = null;
        }

        if (lastTopIndex > 0 && lastTopIndex != top) sectionContainer[lastTopIndex] = null;
        ResizeToSprite(setup.barBottom);
        ResizeToSprite(setup.barTop);
        sectionContainer[0] = setup.barBottom.Area;
        for (var i = 1; i < top; i++)
        {
            var section = sectionContainer[i] ??= setup.barSection.Object.Copy().Get<RectTransform>()!;
            section.SetParent(SectionParent, keepWorldPlacement: false);
            section.SizeDelta = sectionDimensions;
            section.AnchoredPosition = PositionOf(i);
            section.Object.SetActive(true);
        }

        sectionContainer[top] = setup.barTop.Area;
        setup.barTop.Area.AnchoredPosition = PositionOf(top) + Vector2.Up * offsetTop;
        RefreshHeight();
        lastTopIndex = top;
        onSectionsRebuilt.Invoke(internalValue, internalMaxValue);
    }

    /// <summary>As many as fit into a height.</summary>
    public void SetupSectionsByHeight(float height)
    {
        var ends = setup.barTop.Area.SizeDelta.y + setup.barBottom.Area.SizeDelta.y + offsetBottom + offsetTop;
        SetupSections((int)MathF.Round((height - ends) / (offsetPerSection + sectionDimensions.y)));
    }

    public void RecalculateSections() => SetupSections(sections);

    private Vector2 PositionOf(int index) =>
        setup.barBottom.Area.AnchoredPosition + Vector2.Up * (offsetBottom + (sectionDimensions.y + offsetPerSection) * index);

    private void RefreshHeight()
    {
        var height = (sectionDimensions.y + offsetPerSection) * (sections - 1) + setup.barTop.Area.SizeDelta.y +
            setup.barBottom.Area.SizeDelta.y + offsetBottom + offsetTop;
        cachedRectTransform.SetHeight(height);
    }

    /// <summary>As wide as the gauge, and as high as its picture then is.</summary>
    private Vector2 ResizeToSprite(Image image)
    {
        if (image.Sprite is not { Area: { width: > 0f } area })
        {
            this.Error("tried to resize Bar section without an image");
            return image.Area.SizeDelta = default;
        }

        var width = cachedRectTransform.Rect.width;
        return image.Area.SizeDelta = new Vector2(width, width * area.height / area.width);
    }
}
