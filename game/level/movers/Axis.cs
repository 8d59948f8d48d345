/// <summary>An axis, of the world or of an object: whoever has one says which.</summary>
public enum Axis
{
    XAxis = 0,
    YAxis = 1,
    ZAxis = 2,
}
