/*
 * Derives one dimension of a rectangle from the other and offers it to the layout system.
 * UpdateLayout calculates the driven value from the current rectangle and marks the layout when it
 * changes. The size properties then pass through Answer, which gives the value only for the chosen
 * property and axis. Changes of size, settings or enabled state start this again.
 */
using Engine;

/// <summary>Requests a height from the parent layout groups that depends on the width, or the other way round.</summary>
public sealed class AspectLayout : Component, ILayoutElement
{
    [Serialized] private LayoutProperty m_layoutProperty;
    [Serialized] private AspectMode m_aspectMode;
    [Serialized] private float m_aspectRatio = 1f;
    /// <summary>
    /// Last calculated dimension. It is kept while the component is disabled, and UpdateLayout
    /// compares against it.
    /// </summary>
    private float m_DrivenValue;

    public enum LayoutProperty
    {
        Minimum = 0,
        Preferred = 1,
        Flexible = 2,
    }

    public enum AspectMode
    {
        None = 0,
        WidthControlsHeight = 1,
        HeightControlsWidth = 2,
    }

    public LayoutProperty layoutProperty { get => m_layoutProperty; set => Set(ref m_layoutProperty, value); }
    public AspectMode aspectMode { get => m_aspectMode; set => Set(ref m_aspectMode, value); }

    /// <summary>Ratio of the requested dimension to the other one, for example width / height if the height controls the width.</summary>
    public float aspectRatio { get => m_aspectRatio; set => Set(ref m_aspectRatio, value); }
    public float drivenValue => m_DrivenValue;

    /// <summary>
    /// The width properties ask for the mode in which the height is the input, and the height
    /// properties for the opposite one, so only one axis is driven at a time.
    /// </summary>
    public float MinWidth => Answer(LayoutProperty.Minimum, AspectMode.HeightControlsWidth);
    public float PreferredWidth => Answer(LayoutProperty.Preferred, AspectMode.HeightControlsWidth);
    public float FlexibleWidth => Answer(LayoutProperty.Flexible, AspectMode.HeightControlsWidth);
    public float MinHeight => Answer(LayoutProperty.Minimum, AspectMode.WidthControlsHeight);
    public float PreferredHeight => Answer(LayoutProperty.Preferred, AspectMode.WidthControlsHeight);
    public float FlexibleHeight => Answer(LayoutProperty.Flexible, AspectMode.WidthControlsHeight);
    public int LayoutPriority => 1;

    public void UpdateLayout()
    {
        if (m_aspectMode == AspectMode.None || Transform is not RectTransform { Rect: var own }) return;
        // With WidthControlsHeight, a width of 200 and a ratio of 0.5, the requested height is
        // 100.
        var driven = (m_aspectMode == AspectMode.WidthControlsHeight ? own.width : own.height) * m_aspectRatio;
        // Without this check, each size change would mark the layout again, even if the result
        // stayed the same.
        if (driven == m_DrivenValue) return;
        m_DrivenValue = driven;
        Layout.Mark(Transform);
    }

    protected override void OnEnabled()
    {
        UpdateLayout();
        // Needed even after UpdateLayout, which doesn't mark anything if the value is the same as
        // before the component was disabled.
        Layout.Mark(Transform);
    }

    protected override void OnDisabled() => Layout.Mark(Transform);
    protected override void OnSizeChanged() => UpdateLayout();

    /// <summary>
    /// Gives -1 for each property that isn't driven. In mode None, all six size properties give -1,
    /// because none of them asks for that mode.
    /// </summary>
    private float Answer(LayoutProperty property, AspectMode mode) =>
        m_layoutProperty == property && m_aspectMode == mode ? m_DrivenValue : -1f;

    private void Set<T>(ref T field, T value) where T : struct
    {
        if (field.Equals(value)) return;
        field = value;
        UpdateLayout();
        // Changing only the property, for example from Minimum to Preferred, leaves the driven
        // value equal, so UpdateLayout alone wouldn't mark the layout.
        Layout.Mark(Transform);
    }
}
