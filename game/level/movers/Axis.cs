/// <summary>An axis of the world or of an object, depending on the component that uses it.</summary>
public enum Axis
{
    XAxis = 0,
    YAxis = 1,
    ZAxis = 2,
}
