using Engine;

namespace Vimbrel.Content;

/// <summary>Helper methods that build interfaces: areas, images, texts and tweens.</summary>
internal static class MenuParts
{
    /// <summary>Creates an area that fills its parent by default.</summary>
    public static RectTransform Area(Component parent, string name)
    {
        var area = (RectTransform)new SceneObject(name, typeof(RectTransform)).Transform;
        area.SetParent(parent.Transform, keepWorldPlacement: false);
        area.Fill();
        return area;
    }

    /// <summary>
    /// Positions an area with a fixed size. The point (<paramref name="x"/>, <paramref name="y"/>) of the area, from 0 to 1, is aligned
    /// with the same point of its parent.
    /// </summary>
    public static RectTransform At(this RectTransform area, float x, float y, float width, float height, Vector2 offset = default)
    {
        area.Pivot = new Vector2(x, y);
        area.SetAnchors(area.Pivot, area.Pivot);
        (area.SizeDelta, area.AnchoredPosition) = (new Vector2(width, height), offset);
        return area;
    }

    public static Image Picture(this RectTransform area, string? name, bool takesPointer = false)
    {
        var image = area.Object.Add<Image>();
        image.TakesPointer = takesPointer;
        if (name is null) return image;
        image.Sprite = InterfacePictures.Get(name);
        image.Kind = image.Sprite.Border != default ? ImageKind.Sliced : ImageKind.Simple;
        return image;
    }

    /// <summary>Adds a text in the font for the player's language.</summary>
    public static TextElement Words(this RectTransform area, float size, Color color, Alignment alignment = Alignment.Left,
        TextType type = TextType.Body, TextStyle style = TextStyle.Default)
    {
        var text = area.Text(size, color, alignment);
        var letters = area.Object.Add<SetTextFontByLanguage>();
        letters.text = text;
        letters.type = type;
        letters.style = style;
        return text;
    }

    /// <summary>Adds a text with numbers or symbols that are the same in all languages.</summary>
    public static TextElement Signs(this RectTransform area, float size, Color color, Alignment alignment)
    {
        var text = area.Text(size, color, alignment);
        text.Font = FontAsset.Body(FontScript.Latin);
        return text;
    }

    /// <summary>Selects the largest of several font sizes at which the text fits. At the last one, it can have several lines.</summary>
    public static TextFit Fit(this TextElement text, float[] sizes, int lastLines = 1)
    {
        var fit = text.Object.Add<TextFit>();
        fit.text = text;
        fit.sizes = sizes;
        fit.lastLines = lastLines;
        return fit;
    }

    /// <summary>Creates an interpolator that uses unscaled time, because menus pause the game.</summary>
    public static TInterpolator Tween(this Component holder, float secondsIn, float secondsOut, params Component[] driven)
    {
        var tween = holder.Object.Add<TInterpolator>();
        tween.durationIn = secondsIn;
        tween.durationOut = secondsOut;
        tween.timeMode = AnimatorUpdateMode.Unscaled;
        tween.interpolationIn = new ExtendedCurve(QuenbyCore.Utility.Interpolation.QuadraticEaseOut);
        tween.interpolateeBehaviours = driven;
        return tween;
    }

    /// <summary>Creates an interpolator that fades an interface element in and out.</summary>
    public static TInterpolator Fade(this Component part, float secondsIn, float secondsOut)
    {
        var fade = part.Object.Add<CanvasGroupInterpolatee>();
        fade.canvasGroup = part.Get<CanvasGroup>() ?? part.Object.Add<CanvasGroup>();
        return part.Tween(secondsIn, secondsOut, fade);
    }

    private static TextElement Text(this RectTransform area, float size, Color color, Alignment alignment)
    {
        var text = area.Object.Add<TextElement>();
        text.FontSize = size;
        text.Color = color;
        text.Alignment = alignment;
        text.Wrapping = false;
        text.TakesPointer = false;
        return text;
    }
}
