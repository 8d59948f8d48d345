namespace QuenbyCore;

/// <summary>An axis of the world, or of the frame in which an object lies.</summary>
public enum Axis
{
    LocalXAxis = 0,
    LocalYAxis = 1,
    LocalZAxis = 2,
    WorldXAxis = 3,
    WorldYAxis = 4,
    WorldZAxis = 5,
}
