/*
 * Adds no data or behaviour of its own to Component.
 */
using Engine;

public sealed class TrainTrack : Component;
