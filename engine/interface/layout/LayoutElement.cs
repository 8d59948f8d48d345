/*
 * Supplies size requirements that Layout.SizeOf reads when the parent's layout group measures its
 * children; each change that needs a new layout marks that group, and Layout.Run applies it later.
 */
namespace Engine;

/// <summary>Sets the size that an object needs in a layout group, instead of the size that its content requires.</summary>
public sealed class LayoutElement : Component, ILayoutElement
{
    /// <summary>
    /// Counts only while this component is enabled, because LayoutGroup.Measure checks both before
    /// it skips the child.
    /// </summary>
    [Serialized] private bool ignoreLayout;
    [Serialized] private float minWidth = -1f;
    [Serialized] private float preferredWidth = -1f;
    [Serialized] private float flexibleWidth = -1f;
    [Serialized] private float minHeight = -1f;
    [Serialized] private float preferredHeight = -1f;
    [Serialized] private float flexibleHeight = -1f;
    /// <summary>
    /// Layout.SizeOf compares priorities separately for each value, so 1 beats a LayoutGroup's 0 on
    /// the same object only where the value isn't negative: with minWidth 50 and preferredWidth -1,
    /// the group's preferred width still counts.
    /// </summary>
    [Serialized] private int layoutPriority = 1;

    /// <summary>Whether layout groups ignore the object.</summary>
    public bool IgnoreLayout
    {
        get => ignoreLayout;
        set
        {
            if (ignoreLayout == value) return;
            ignoreLayout = value;
            Layout.Mark(Transform);
        }
    }

    public float MinWidth { get => minWidth; set => Set(ref minWidth, value); }
    public float PreferredWidth { get => preferredWidth; set => Set(ref preferredWidth, value); }
    public float FlexibleWidth { get => flexibleWidth; set => Set(ref flexibleWidth, value); }
    public float MinHeight { get => minHeight; set => Set(ref minHeight, value); }
    public float PreferredHeight { get => preferredHeight; set => Set(ref preferredHeight, value); }
    public float FlexibleHeight { get => flexibleHeight; set => Set(ref flexibleHeight, value); }

    public int LayoutPriority
    {
        get => layoutPriority;
        set
        {
            layoutPriority = value;
            Layout.Mark(Transform);
        }
    }

    protected internal override void OnEnabled()
    {
        RectTransform.Demand(this);
        Layout.Mark(Transform);
    }

    /// <summary>
    /// Layout.SizeOf skips disabled elements, so the parent group must measure the object again
    /// without these values.
    /// </summary>
    protected internal override void OnDisabled() => Layout.Mark(Transform);

    /// <summary>
    /// Assigning an equal value marks nothing, so repeating it in every frame causes no layout
    /// work.
    /// </summary>
    private void Set(ref float field, float value)
    {
        if (field == value) return;
        field = value;
        Layout.Mark(Transform);
    }
}
