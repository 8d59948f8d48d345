using Engine;

namespace Vimbrel.Content;

/// <summary>What every page is glued together from: places, pictures, words and tweens.</summary>
internal static class MenuParts
{
    /// <summary>Lies over its whole parent until it is told otherwise.</summary>
    public static RectTransform Area(Component parent, string name)
    {
        var area = (RectTransform)new SceneObject(name, typeof(RectTransform)).Transform;
        area.SetParent(parent.Transform, keepWorldPlacement: false);
        area.Fill();
        return area;
    }

    /// <summary>Hangs from one point of its parent, given as shares of its size, by the same point of its own.</summary>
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

    /// <summary>Words in the letters of the player's language.</summary>
    public static TextElement Words(this RectTransform area, float size, Color color, Alignment alignment = Alignment.Left,
        TextType type = TextType.Body, TextStyle style = TextStyle.Default)
    {
        var text = area.Text(size, color, alignment);
        var letters = area.Object.Add<SetTextFontByLanguage>();
        (letters.text, letters.type, letters.style) = (text, type, style);
        return text;
    }

    /// <summary>Numbers and signs, which are the same in every language.</summary>
    public static TextElement Signs(this RectTransform area, float size, Color color, Alignment alignment)
    {
        var text = area.Text(size, color, alignment);
        text.Font = FontAsset.Body(FontScript.Latin);
        return text;
    }

    /// <summary>Shrinks the words, in the last step in several lines, so that they fit in every language.</summary>
    public static TextFit Fit(this TextElement text, float[] sizes, int lastLines = 1)
    {
        var fit = text.Object.Add<TextFit>();
        (fit.text, fit.sizes, fit.lastLines) = (text, sizes, lastLines);
        return fit;
    }

    /// <summary>Moves in real time, since menus pause the game.</summary>
    public static TInterpolator Tween(this Component holder, float secondsIn, float secondsOut, params Component[] driven)
    {
        var tween = holder.Object.Add<TInterpolator>();
        (tween.durationIn, tween.durationOut, tween.timeMode) = (secondsIn, secondsOut, AnimatorUpdateMode.Unscaled);
        tween.interpolationIn = new ExtendedCurve(QuenbyCore.Utility.Interpolation.QuadraticEaseOut);
        tween.interpolateeBehaviours = driven;
        return tween;
    }

    /// <summary>Fades a part in and out.</summary>
    public static TInterpolator Fade(this Component part, float secondsIn, float secondsOut)
    {
        var fade = part.Object.Add<CanvasGroupInterpolatee>();
        fade.canvasGroup = part.Get<CanvasGroup>() ?? part.Object.Add<CanvasGroup>();
        return part.Tween(secondsIn, secondsOut, fade);
    }

    private static TextElement Text(this RectTransform area, float size, Color color, Alignment alignment)
    {
        var text = area.Object.Add<TextElement>();
        (text.FontSize, text.Color, text.Alignment, text.Wrapping, text.TakesPointer) = (size, color, alignment, false, false);
        return text;
    }
}
