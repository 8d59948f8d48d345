/*
 * Multiplies the rectangle's width and height by separate factors and offers both results to the
 * layout system. Recompute stores the products and marks the layout if either has changed, and
 * Answer passes them on for the one selected property. It runs when the component is enabled,
 * resized or given new settings.
 */
using Engine;

/// <summary>Reports its current size, multiplied by a factor, to the parent layout groups as the size that it needs.</summary>
public sealed class ScaleLayout : Component, ILayoutElement
{
    [Serialized] private AspectLayout.LayoutProperty m_layoutProperty;
    [Serialized] private float m_WidthScale = 1f;
    [Serialized] private float m_HeightScale = 1f;

    public AspectLayout.LayoutProperty layoutProperty { get => m_layoutProperty; set => Set(ref m_layoutProperty, value); }
    public float widthScale { get => m_WidthScale; set => Set(ref m_WidthScale, value); }
    public float heightScale { get => m_HeightScale; set => Set(ref m_HeightScale, value); }
    /// <summary>
    /// Both driven values are written together in Recompute, so they belong to the same measurement
    /// of the rectangle.
    /// </summary>
    public float drivenWidth { get; private set; }
    public float drivenHeight { get; private set; }

    public float MinWidth => Answer(AspectLayout.LayoutProperty.Minimum, drivenWidth);
    public float PreferredWidth => Answer(AspectLayout.LayoutProperty.Preferred, drivenWidth);
    public float FlexibleWidth => Answer(AspectLayout.LayoutProperty.Flexible, drivenWidth);
    public float MinHeight => Answer(AspectLayout.LayoutProperty.Minimum, drivenHeight);
    public float PreferredHeight => Answer(AspectLayout.LayoutProperty.Preferred, drivenHeight);
    public float FlexibleHeight => Answer(AspectLayout.LayoutProperty.Flexible, drivenHeight);
    public int LayoutPriority => 1;

    protected override void OnEnabled() => Recompute();
    protected override void OnDisabled() => Layout.Mark(Transform);
    protected override void OnSizeChanged() => Recompute();

    private void Recompute()
    {
        if (Transform is not RectTransform { Rect: var own }) return;
        // A rectangle of 200 by 50 with factors of 1.5 and 2 gives 300 by 100.
        var driven = (own.width * m_WidthScale, own.height * m_HeightScale);
        // Stops here when both products are unchanged, so that a size event without effect doesn't
        // cause another layout pass.
        if (driven == (drivenWidth, drivenHeight)) return;
        (drivenWidth, drivenHeight) = driven;
        Layout.Mark(Transform);
    }

    /// <summary>
    /// Gives -1 for the two properties that aren't selected, on both axes.
    /// </summary>
    private float Answer(AspectLayout.LayoutProperty property, float driven) => m_layoutProperty == property ? driven : -1f;

    private void Set<T>(ref T field, T value) where T : struct
    {
        if (field.Equals(value)) return;
        field = value;
        Recompute();
        // A new layoutProperty changes which properties answer but not the products, so Recompute
        // wouldn't mark the layout for it.
        Layout.Mark(Transform);
    }
}
