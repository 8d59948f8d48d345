using System;
using Engine;

/// <summary>Saves the image of its camera as a PNG file when the Q key is pressed, with 150 pixels per world unit.</summary>
public sealed class PixelPerfectScreenshot : Component
{
    /// <summary>
    /// Height of the saved image in pixels for an orthographic size of 1. This size is half the height of the visible area.
    /// </summary>
    private const float Pixels = 300f;

    public float sizeMultiplier = 1f;

    protected override void OnFrame()
    {
        if (!Keyboard.WentDown(Key.Q) || Get<Camera>() is not { } camera) return;
        var height = camera.OrthographicSize * Pixels * sizeMultiplier;
        var picture = CameraPictures.Take(camera, (int)MathF.Round(height / 9f * 16f), (int)MathF.Round(height));
        CameraPictures.Save(picture, "PixelPerfectScreen.png");
        picture.Destroy();
    }
}
