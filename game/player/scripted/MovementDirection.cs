/// <summary>Along a way, or against it.</summary>
public enum MovementDirection
{
    Back = -1,
    Forward = 1,
}
