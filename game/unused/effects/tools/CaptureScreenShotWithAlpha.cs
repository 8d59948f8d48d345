using Engine;

/// <summary>
/// Saves the image of its camera, including transparency, as a PNG file when the A key is pressed. The camera must render into a texture.
/// </summary>
public sealed class CaptureScreenShotWithAlpha : Component
{
    protected override void OnFrame()
    {
        if (!Keyboard.WentDown(Key.A) || Get<Camera>() is not { Target: { } target } camera) return;
        camera.Render();
        CameraPictures.Save(target, "SavedScreen.png");
    }
}
