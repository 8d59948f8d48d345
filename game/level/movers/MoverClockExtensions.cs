using Engine;
using QuenbyCore.Utility;

internal static class MoverClockExtensions
{
    /// <summary>
    /// Gets the time by which a moving object advances in this update. Returns false during a pause, when the clock reports a tiny time
    /// step instead of 0 and objects would keep moving slowly.
    /// </summary>
    public static bool TryGetStep(this Clock clock, out float delta)
    {
        delta = clock.GetDeltaTime();
        return clock != Clock.Normal || Time.Delta > 0f;
    }
}
