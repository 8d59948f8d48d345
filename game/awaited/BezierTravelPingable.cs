public static class BezierTravelPingable
{
    public const bool movingOnPlatformInW03_L03 = false;
}
