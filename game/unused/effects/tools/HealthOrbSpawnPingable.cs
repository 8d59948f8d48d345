using Engine;

/// <summary>A mark that some levels carry; it does nothing.</summary>
public sealed class HealthOrbSpawnPingable : Component;
