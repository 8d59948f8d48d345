using Engine;

/// <summary>Has no function. Still referenced by some levels.</summary>
public sealed class HealthOrbSpawnPingable : Component;
