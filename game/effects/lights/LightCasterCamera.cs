using Engine;

/// <summary>Marks the camera that draws the light's mask.</summary>
public sealed class LightCasterCamera : Component;
