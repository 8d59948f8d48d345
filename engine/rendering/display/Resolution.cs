namespace Engine;

/// <summary>A size of the screen in pixels, and how often a second it shows a new picture.</summary>
public readonly record struct Resolution(int Width, int Height, int RefreshRate);
