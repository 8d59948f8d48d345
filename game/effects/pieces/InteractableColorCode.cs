using Engine;

/// <summary>Colours an object to show to which other objects it belongs.</summary>
public sealed class InteractableColorCode : Component
{
    private static readonly Color32[] Known = [new(240, 82, 43, 255), new(51, 184, 148, 255), new(31, 130, 138, 255),
        new(255, 128, 28, 255)];

    /// <summary>Whether to use one of the standard colours instead of <see cref="colorCode"/>.</summary>
    public bool useDropDown = true;
    public ColorCodes colors;
    public Color32 colorCode;
    public Transform? model;

    public enum ColorCodes
    {
        Red = 0,
        Green = 1,
        Blue = 2,
        Orange = 3,
    }

    protected override void OnStart()
    {
        if (useDropDown) colorCode = Known[(int)colors];
        if (model.OrNull()?.Get<Renderer>()?.Material is { } material) material.Color = colorCode;
    }
}
