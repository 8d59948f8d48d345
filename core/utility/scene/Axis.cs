namespace QuenbyCore;

/// <summary>An axis in world space or in an object's local space.</summary>
public enum Axis
{
    LocalXAxis = 0,
    LocalYAxis = 1,
    LocalZAxis = 2,
    WorldXAxis = 3,
    WorldYAxis = 4,
    WorldZAxis = 5,
}
