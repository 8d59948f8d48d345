namespace Engine;

public enum ScreenUnit
{
    /// <summary>Percent of the screen's height, for both axes.</summary>
    Percent,
    Pixels,
}
