public enum PlayDirection
{
    Forward = 0,
    Reverse = 1,
    Stop = 2,
}
