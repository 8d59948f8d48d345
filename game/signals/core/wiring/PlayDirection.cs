/// <summary>The direction of a movement, or Stop to end it. Saves store the numeric values.</summary>
public enum PlayDirection
{
    Forward = 0,
    Reverse = 1,
    Stop = 2,
}
