namespace Engine;

/// <summary>
/// Reports to layout groups which size an object needs. -1 means that there is no requirement. If an object has several elements, the one
/// with the highest priority is used.
/// </summary>
public interface ILayoutElement
{
    float MinWidth { get; }
    float PreferredWidth { get; }
    float FlexibleWidth { get; }
    float MinHeight { get; }
    float PreferredHeight { get; }
    float FlexibleHeight { get; }
    int LayoutPriority { get; }
}
