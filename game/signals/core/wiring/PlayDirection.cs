/// <summary>Where a ping sends a mover. Saves hold the numbers.</summary>
public enum PlayDirection
{
    Forward = 0,
    Reverse = 1,
    Stop = 2,
}
