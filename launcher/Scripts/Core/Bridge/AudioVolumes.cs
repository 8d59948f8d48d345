namespace Quenby.Launcher;

/// <summary>The player's volume settings, from 0 to 1.</summary>
public readonly record struct AudioVolumes(float Music, float Sfx);
