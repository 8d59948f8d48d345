using Engine;

/// <summary>Marks an object as part of the tracks.</summary>
public sealed class TrainTrack : Component;
