using System;
using Engine;

/// <summary>Writes what its camera sees into a PNG file at Q, each unit of the level 150 pixels large.</summary>
public sealed class PixelPerfectScreenshot : Component
{
    /// <summary>For each unit of the camera's size, which is half its picture's height.</summary>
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
