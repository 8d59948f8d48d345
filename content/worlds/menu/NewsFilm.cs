/*
 * Add builds all objects of the player and wires their images, fitters and tweens into the
 * VideoViewer that it returns; playing those tweens is left to the viewer. The background, the
 * film and the buttons start invisible, and so does the spinner. They are separate children of one
 * object, so each can appear without the others, for example the spinner while there is no picture
 * yet.
 */
using Engine;

namespace Vimbrel.Content.Menu;

using Quenby.Launcher;
using static MenuParts;
using static PaperPicture;
using ControlType = Quenby.Launcher.VideoControl.ControlType;

/// <summary>Builds the player for news videos: a dark background, a frame, and a few buttons below.</summary>
internal static class NewsFilm
{
    private const float Button = 88f, BarHeight = 130f;

    public static VideoViewer Add(RectTransform screen)
    {
        var house = Area(screen, "Film");
        var viewer = house.Object.Add<VideoViewer>();
        var dark = Area(house, "Dark");
        dark.Picture(null, takesPointer: true).Color = Color.Lerp(Ink, Color.Black, 0.7f);
        viewer._backgroundInterpolator = dark.FadeIn(0.25f);

        var place = Area(house, "Place");
        place.SetAnchors(Vector2.Zero, Vector2.One, new Vector2(120f, BarHeight + 30f), new Vector2(-120f, -60f));
        viewer._image = NewsCards.Photo(place, AspectMode.FitInParent);
        viewer._aspectRatioFitter = viewer._image.Get<AspectRatioFitter>();
        // The frame and the pause shade are children of the picture, so they follow the size that
        // the fitter gives it and fade together with it.
        var film = (RectTransform)viewer._image.Transform;
        viewer._frameInterpolator = film.FadeIn(0.25f);
        var frame = Area(film, "Frame");
        frame.Fill(-34f);
        var wood = frame.Picture(null);
        (wood.Sprite, wood.Kind) = (NewsPictures.Get("Frame"), ImageKind.Sliced);
        var pause = Area(film, "Pause");
        pause.Picture(null).Color = Ink.WithAlpha(0.5f);
        viewer._pauseDarkenInterpolator = pause.FadeIn(0.15f);

        var wheel = Area(house, "Wheel").At(0.5f, 0.5f, 140f, 140f);
        viewer._spinner = wheel.Object.Add<Spinner>();
        (viewer._spinner._image, viewer._spinner._speed) = (wheel.Picture("Items/GEAR_MEDIUM"), -120f);
        // The wheel has no fade tween like the other parts, so it is hidden through the alpha of
        // its colour.
        viewer._spinner._image.Color = Color.White.WithAlpha(0f);

        // The width allows for four buttons: (88 + 26) * 4 = 456, while four buttons with three
        // gaps take 4 * 88 + 3 * 26 = 430. A fifth button needs a larger factor.
        var bar = Area(house, "Buttons").At(0.5f, 0f, (Button + 26f) * 4f, BarHeight, new Vector2(0f, 10f));
        // The buttons don't react while they are invisible.
        viewer._controlsInterpolator = bar.FadeIn(0.15f, controlsInteraction: true);
        var line = bar.Object.Add<HorizontalLayoutGroup>();
        line.Spacing = 26f;
        line.ChildAlignment = Alignment.Center;
        line.Stretch = false;
        AddButton(bar, "Play", ControlType.Pause, ControlType.Play);
        AddButton(bar, "Sound", ControlType.Unmute, ControlType.Mute);
        AddButton(bar, "Elsewhere", ControlType.Youtube);
        AddButton(bar, "Close", ControlType.Minimize);
        return viewer;
    }

    private static void AddButton(RectTransform bar, string name, params ControlType[] types)
    {
        var button = Area(bar, name);
        var size = button.Object.Add<LayoutElement>();
        (size.PreferredWidth, size.PreferredHeight) = (Button, Button);
        button.Picture("Menu/Button", takesPointer: true);
        var control = button.Object.Add<VideoControl>();
        // A button with two types serves two opposite commands, such as Play and Pause, so both
        // belong to the same control.
        control._controls.AddRange(types);
        var chosen = Area(button, "Highlight");
        chosen.Picture("Menu/ButtonSelected");
        control._colorInterpolator = chosen.FadeIn(0.08f);
        var sign = Area(button, "Sign");
        sign.Fill(16f);
        control._image = NewsCards.Photo(sign, AspectMode.FitInParent);
        // Photo leaves its image transparent for content that arrives later. A sign has no fade of
        // its own, so it is made opaque here.
        control._image.Color = Color.White;
        control._aspectRatioFitter = control._image.Get<AspectRatioFitter>();
        var hint = Area(button, "Hint").At(0.5f, 1f, 320f, 40f, new Vector2(0f, 44f));
        var box = control._hoverBox = hint.Object.Add<HoverBox>();
        (box._text, box._interpolator) = (hint.News(30f, Alignment.Center), hint.FadeIn(0.12f));
        box._text.Color = Cream;
    }
}
