using Engine;

namespace Vimbrel.Tests.Kit;

/// <summary>Creates user interface elements for tests. Positions are relative to the centre of the parent.</summary>
public static class Page
{
    public static Canvas Canvas(int order = 0, CanvasMode mode = CanvasMode.Overlay)
    {
        var canvas = new SceneObject("Canvas", typeof(RectTransform)).Add<Canvas>();
        canvas.Mode = mode;
        canvas.Order = order;
        return canvas;
    }

    public static RectTransform Rect(Component parent, string name = "Rect")
    {
        var child = new SceneObject(name, typeof(RectTransform));
        child.Transform.SetParent(parent.Transform, false);
        return (RectTransform)child.Transform;
    }

    public static RectTransform Rect(Component parent, float x, float y, float width, float height, string name = "Rect")
    {
        var rectangle = Rect(parent, name);
        rectangle.AnchoredPosition = new Vector2(x, y);
        rectangle.SizeDelta = new Vector2(width, height);
        return rectangle;
    }

    /// <summary>Creates a button with a background image and a label of the same size, as in the game's menus.</summary>
    public static Button Button(Component parent, float x, float y, string name = "Button")
    {
        var area = Rect(parent, x, y, 200f, 50f, name);
        area.Object.Add<Image>();
        var label = Rect(area, "Label");
        label.Fill();
        label.Object.Add<TextElement>().Text = name;
        return area.Object.Add<Button>();
    }
}
