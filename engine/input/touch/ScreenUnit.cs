namespace Engine;

public enum ScreenUnit
{
    /// <summary>Hundredths of the screen's height, on both axes.</summary>
    Percent,
    Pixels,
}
