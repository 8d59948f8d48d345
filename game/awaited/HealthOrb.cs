using Engine;

public sealed class HealthOrb : Component;
