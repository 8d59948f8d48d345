/*
 * Publishes the element's screen rectangle every frame as fractions of the display size.
 */
using Engine;

/// <summary>Tells all shaders which area of the screen a UI element covers.</summary>
public sealed class UIScreenSpaceMask : Component
{
    private readonly Vector3[] worldCorners = new Vector3[4];
    private RectTransform? rect;

    protected override void OnStart() => rect = Transform as RectTransform;

    protected override void OnFrame()
    {
        if (rect is null || Display.Width <= 0 || Display.Height <= 0) return;
        rect.GetWorldCorners(worldCorners);
        Vector3 low = worldCorners[0], high = worldCorners[2];
        float width = Display.Width, height = Display.Height;
        // Corners (480, 270) and (1440, 810) on a 1920x1080 display give position (0.25, 0.25) and
        // size (0.5, 0.5).
        ShaderGlobals.SetVector("_MASKCOORDS",
            new Vector4(low.x / width, low.y / height, (high.x - low.x) / width, (high.y - low.y) / height));
    }
}
