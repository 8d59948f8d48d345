using Engine;
using QuenbyCore.Utility;

internal static class MoverClockExtensions
{
    /// <summary>
    /// The time that a mover advances by now. There is none while the game stands still: the clock itself never answers
    /// nothing, and things would creep on through the pause.
    /// </summary>
    public static bool TryGetStep(this Clock clock, out float delta)
    {
        delta = clock.GetDeltaTime();
        return clock != Clock.Normal || Time.Delta > 0f;
    }
}
