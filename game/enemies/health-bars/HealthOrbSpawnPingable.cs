using Engine;

/// <summary>Some levels carry it; it does nothing.</summary>
public sealed class HealthOrbSpawnPingable : Component;
