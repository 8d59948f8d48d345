/*
 * Renders the main camera into a separate texture, enlarged by the room's multiplier, after hiding
 * what the room's settings exclude; without such settings, or if they include the UI, it takes the
 * screen as it is.
 */
using Engine;
using Vimbrel.Tests.Kit;

/// <summary>Takes an image for pages about the game, with the settings of the room's <see cref="ScreenshotCreator"/>.</summary>
internal static class Photograph
{
    public static Picture Take()
    {
        if (Camera.Main is not { } camera || camera.Get<ScreenshotCreator>() is not { } wish || wish.showUI) return Picture.OfScreen();
        Show("Front volume", wish.showVignette);
        Show("Air", wish.showForeground);
        var picture = new RenderTexture(camera.PixelWidth * wish.resolutionMultiplier, camera.PixelHeight * wish.resolutionMultiplier,
            format: TextureFormat.RgbaHalf);
        var usual = camera.Target;
        camera.Target = picture;
        camera.Render();
        var taken = Picture.Of(picture);
        // The camera gets its usual target back before the texture is destroyed, so it never
        // points at a destroyed one.
        camera.Target = usual;
        picture.Destroy();
        return taken;
    }

    private static void Show(string name, bool isShown)
    {
        // Only switches objects off; one that is missing or wanted is left as it is.
        if (!isShown) SceneObject.Find(name)?.SetActive(false);
    }
}
