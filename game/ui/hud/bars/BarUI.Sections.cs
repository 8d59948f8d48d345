/*
 * Stacks the images of a gauge vertically and sets its height. SetupSections does the work: slot 0
 * of sectionContainer holds the base, the last used slot the top, and the slots between them
 * copies of the section template. lastTopIndex remembers where the top was, which tells the next
 * rebuild which copies to destroy and which to keep. Placement relies on sectionDimensions, so
 * OnCreated must have measured the template before the first rebuild.
 */
using System;
using Engine;

/// <summary>Builds the gauge from images: a base, any number of middle sections, and a top.</summary>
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

    /// <summary>The number of sections, including the top and the base.</summary>
    public int Sections => sections;

    private RectTransform SectionParent => setup.sectionParent.OrNull() ?? cachedRectTransform;

    public RectTransform? GetSection(int index) => index >= 0 && index < sectionContainer.Length ? sectionContainer[index].OrNull() : null;

    public void SetupSections(int amount)
    {
        // An amount outside the range falls back to the minimum, not to the nearest limit: with a
        // minimum of 3, both 2 and 25 give 3.
        if (amount < minimumPossibleSections || amount > maxPossibleSections) amount = minimumPossibleSections;
        sections = amount;
        var top = amount - 1;
        // Destroys copies that are no longer needed, including the one in the slot that the top
        // will take. Going from 6 sections to 4 removes slots 4 and 3.
        for (var i = lastTopIndex - 1; i >= Math.Max(1, top); i--)
        {
            sectionContainer[i].OrNull()?.Object.Destroy();
            sectionContainer[i] = null;
        }

        // The old slot holds the one top image, not a copy. It is emptied without destroying the
        // image; otherwise a growing gauge would keep the top as a middle section.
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
        // Raised last, so that subscribers already find the new sections through GetSection.
        onSectionsRebuilt.Invoke(internalValue, internalMaxValue);
    }

    /// <summary>Builds as many sections as fit into the given height.</summary>
    public void SetupSectionsByHeight(float height)
    {
        var ends = setup.barTop.Area.SizeDelta.y + setup.barBottom.Area.SizeDelta.y + offsetBottom + offsetTop;
        // Rounds to the nearest count: if 200 units remain for sections of 42 units each, 4.76
        // becomes 5.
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

    /// <summary>Scales an image to the width of the gauge, keeping its proportions, and returns its new size.</summary>
    private Vector2 ResizeToSprite(Image image)
    {
        if (image.Sprite is not { Area: { width: > 0f } area })
        {
            this.Error("tried to resize Bar section without an image");
            return image.Area.SizeDelta = default;
        }

        var width = cachedRectTransform.Rect.width;
        // A sprite of 50 by 20 in a gauge that is 100 wide becomes 100 by 40.
        return image.Area.SizeDelta = new Vector2(width, width * area.height / area.width);
    }
}
