namespace Engine;

/// <summary>A range of quads in a buffer.</summary>
internal readonly record struct QuadRange(int First, int Count);
