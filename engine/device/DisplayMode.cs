namespace Engine;

/// <summary>A size in pixels and a refresh rate in hertz that a display can show.</summary>
public readonly record struct DisplayMode(int Width, int Height, float RefreshRate);
