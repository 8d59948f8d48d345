using Engine;

/// <summary>
/// An object that has left the backdrop and waits until the level lets it continue. Waiting objects reappear at the intervals at which they
/// left.
/// </summary>
public readonly record struct ParkedObject(Transform obj, float parkedTime, FrumstrumEdge edge, float z);
