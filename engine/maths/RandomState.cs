/*
 * Carries the four state words that RandomSource saves and restores, compared by value.
 */
namespace Engine;

public readonly record struct RandomState(uint S0, uint S1, uint S2, uint S3);
