/// <summary>Direction of movement along a path.</summary>
public enum MovementDirection
{
    Back = -1,
    Forward = 1,
}
