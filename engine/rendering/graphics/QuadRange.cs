/*
 * Pairs a start index with a count in one immutable value.
 */
namespace Engine;

internal readonly record struct QuadRange(int First, int Count);
