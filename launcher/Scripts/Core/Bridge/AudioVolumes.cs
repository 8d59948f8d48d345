namespace Quenby.Launcher;

/// <summary>How loud the player wants it, from 0 to 1.</summary>
public readonly record struct AudioVolumes(float Music, float Sfx);
