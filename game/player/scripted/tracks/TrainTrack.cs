using Engine;

/// <summary>Marks what belongs to the tracks.</summary>
public sealed class TrainTrack : Component;
