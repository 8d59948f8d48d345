using Engine;

/// <summary>Writes what its camera sees into a PNG file at A, with all that is see-through. It has to draw into a texture.</summary>
public sealed class CaptureScreenShotWithAlpha : Component
{
    protected override void OnFrame()
    {
        if (!Keyboard.WentDown(Key.A) || Get<Camera>() is not { Target: { } target } camera) return;
        camera.Render();
        CameraPictures.Save(target, "SavedScreen.png");
    }
}
