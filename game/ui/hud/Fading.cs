using QuenbyCore.Utility;

/// <summary>Moves values of the HUD between 0 and 1 in a given time.</summary>
internal static class Fading
{
    /// <summary>
    /// Moves a value towards its target. With a duration of 0, the value reaches the target at once, even while the game is paused.
    /// </summary>
    public static float Step(float value, float target, float duration, float delta) =>
        duration > 0f ? MathUtility.MoveTowards(value, target, delta / duration) : target;
}
