using Engine;

/// <summary>Marks the camera that renders the areas lit by characters made of light.</summary>
public sealed class LightCasterCamera : Component;
