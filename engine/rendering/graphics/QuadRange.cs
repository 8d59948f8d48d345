namespace Engine;

/// <summary>A stretch of the quads in a buffer.</summary>
internal readonly record struct QuadRange(int First, int Count);
