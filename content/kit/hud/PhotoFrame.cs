using Engine;
using static Vimbrel.Content.MenuParts;
using static Vimbrel.Content.PaperPicture;

namespace Vimbrel.Content;

/// <summary>
/// Builds the photo mode: a frame with a shutter button, then a preview of the photo, which the player can share, take again or discard.
/// </summary>
internal static class PhotoFrame
{
    private const float SignSize = 130f, Edge = 40f;

    public static void Add(RectTransform safe)
    {
        var area = Area(safe, "Photo mode");
        var booth = area.Object.Add<PhotoBooth>();
        booth.camera = area.Object.Add<ScreenshotCamera>();

        var blur = Area(area, "Blur");
        // The blurred image also covers the area outside the safe zone.
        blur.Fill(-300f);
        blur.Picture(null).Material = new Material("Interface/Blur") { Name = "Blurred stage" };
        booth.backgroundBlurInterpolator = Fade(blur);

        var frame = Area(area, "Frame");
        foreach (var (x, y) in ((float, float)[])[(0f, 0f), (0f, 1f), (1f, 0f), (1f, 1f)])
        {
            var corner = Area(frame, "Corner").At(x, y, 120f, 120f, new Vector2(x == 0f ? 180f : -180f, y == 0f ? 120f : -120f));
            Area(corner, "Across").At(x, y, 120f, 8f).Picture(null).Color = Cream;
            Area(corner, "Up").At(x, y, 8f, 120f).Picture(null).Color = Cream;
        }

        Sign(frame, "PhotoBooth", 0.5f, 0f, new Vector2(0f, Edge), booth, nameof(PhotoBooth.TakeScreenShot));
        Sign(frame, "Close", 1f, 1f, new Vector2(-Edge, -Edge), booth, nameof(PhotoBooth.CloseBooth));
        booth.cameraInterpolator = Fade(frame);
        booth.ambienceLoop = MenuSounds.Source(booth, "Looks through", Sounds.Of("MenuLoop"));
        booth.ambienceLoop.Loop = true;
        booth.shutterSound = MenuSounds.Source(booth, "Shutter", Sounds.Of("PhotoClick"));

        var share = Area(area, "Picture");
        booth.screenShotContainer = Area(share, "Preview").At(0.5f, 0.5f, 1050f, 590f, new Vector2(0f, 60f));
        var rim = Area(booth.screenShotContainer, "Rim");
        rim.Fill(-18f);
        rim.Picture(null).Color = Color.White;
        booth.previewImage = Area(booth.screenShotContainer, "Taken").Object.Add<RawImage>();
        Sign(share, "Accept", 0.5f, 0f, new Vector2(-SignSize, Edge), booth, nameof(PhotoBooth.ShareScreeShot));
        Sign(share, "PhotoBooth", 0.5f, 0f, new Vector2(SignSize, Edge), booth, nameof(PhotoBooth.ReturnToCamera));
        Sign(share, "Close", 1f, 1f, new Vector2(-Edge, -Edge), booth, nameof(PhotoBooth.CloseBooth));
        booth.sharemenuInterpolator = Fade(share);
    }

    /// <summary>Adds a fade animation to an element of the photo mode. While the element is hidden, it ignores taps.</summary>
    private static TInterpolator Fade(RectTransform part)
    {
        var fade = part.Fade(LevelDisplay.Quick, LevelDisplay.Quick);
        part.Get<CanvasGroupInterpolatee>()!.alphaControlsInteraction = true;
        return fade;
    }

    private static void Sign(RectTransform parent, string picture, float x, float y, Vector2 offset, PhotoBooth booth, string operation)
    {
        var sign = Area(parent, picture).At(x, y, SignSize, SignSize, offset);
        sign.Picture($"Touch/{picture}", takesPointer: true);
        sign.Object.Add<Button>().Wired.Add(booth, operation);
    }
}
