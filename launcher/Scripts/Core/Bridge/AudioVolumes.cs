namespace Quenby.Launcher;

/// <summary>From 0 to 1.</summary>
public readonly record struct AudioVolumes(float Music, float Sfx);
