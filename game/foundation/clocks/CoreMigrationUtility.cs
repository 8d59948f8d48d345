/*
 * Maps a stored UpdateMode to its Clock; Normal and undefined numbers, such as 7, give
 * Clock.Normal.
 */
using QuenbyCore.Utility;

public static class CoreMigrationUtility
{
    public static Clock UpdateModeToClock(UpdateMode mode) => mode switch
    {
        UpdateMode.Physics => Clock.FixedTime,
        UpdateMode.SmoothTime => Clock.SmoothTime,
        UpdateMode.UnscaledTime => Clock.UnscaledTime,
        _ => Clock.Normal,
    };
}
