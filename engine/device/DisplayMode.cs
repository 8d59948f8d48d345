namespace Engine;

/// <summary>A resolution in pixels and refresh rate in hertz that a display supports.</summary>
public readonly record struct DisplayMode(int Width, int Height, float RefreshRate);
