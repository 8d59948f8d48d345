using Engine;

/// <summary>Waits until the backdrop lives again, and then for as long as it had been on its way.</summary>
public readonly record struct ParkedObject(Transform obj, float parkedTime, FrumstrumEdge edge, float z);
