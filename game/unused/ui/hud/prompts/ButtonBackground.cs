using Engine;

/// <summary>Gives a background image the colour of the button in front of it.</summary>
public sealed class ButtonBackground : Component
{
    public Image button = null!;

    private Image? background;

    protected override void OnCreated() => background = Get<Image>();

    protected override void OnFrame()
    {
        if (background.Exists() && button.Exists()) background.Color = button.Color;
    }
}
