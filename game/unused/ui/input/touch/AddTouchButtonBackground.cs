/*
 * Waits until the touch button has an image, then creates a background once and copies the image's
 * size and colour to it in each frame.
 */
using Engine;

/// <summary>Adds a second image behind a touch button, with its size and opacity.</summary>
public sealed class AddTouchButtonBackground : Component
{
    public Sprite? backgroundSprite;

    private TouchButtonControlNonAlloc? button;
    private Image? background;

    protected override void OnStart() => button = Get<TouchButtonControlNonAlloc>();

    protected override void OnFrame()
    {
        if (button?.Button.Image is not { IsDestroyed: false } front) return;
        // Created here and not in OnStart, because it needs the button's image. If the background
        // is destroyed, the next frame creates another.
        if (!background.Exists())
        {
            background = new SceneObject("Background", typeof(RectTransform)).Add<Image>();
            background.Transform.SetParent(Transform, keepWorldPlacement: false);
            // First among the siblings, so that it is drawn behind the button's other children.
            background.Transform.SiblingIndex = 0;
            (background.Sprite, background.TakesPointer) = (backgroundSprite, false);
        }

        if (background.Area.SizeDelta != front.Area.SizeDelta) background.Area.SizeDelta = front.Area.SizeDelta;
        // Copies the whole colour, so the background takes over the tint as well as the opacity.
        if (background.Color != front.Color) background.Color = front.Color;
    }
}
