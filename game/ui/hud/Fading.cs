using QuenbyCore.Utility;

/// <summary>Values of the display that go from 0 to 1 and back in an authored time.</summary>
internal static class Fading
{
    /// <summary>Without a duration the way is done at once, also while time stands still.</summary>
    public static float Step(float value, float target, float duration, float delta) =>
        duration > 0f ? MathUtility.MoveTowards(value, target, delta / duration) : target;
}
