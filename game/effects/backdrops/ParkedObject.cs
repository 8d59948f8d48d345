using Engine;

/// <summary>
/// An object that has left the backdrop and waits until the level lets it reappear. The time intervals between waiting objects stay the
/// same as when they left.
/// </summary>
public readonly record struct ParkedObject(Transform obj, float parkedTime, FrumstrumEdge edge, float z);
