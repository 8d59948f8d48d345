using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Camera shakes. Each swing is weaker than the previous one, and lasts long enough to be visible at 30 frames per second.
/// </summary>
internal static class Shakes
{
    private const float Swing = 0.055f;

    /// <summary>Camera shake when the hero is hit.</summary>
    public static CameraShake Hit => Make(0.12f, 0.25f);

    public static CameraShake Spin => Make(0.08f, 0.2f);

    /// <summary>Camera shake when the sword hits a hard object.</summary>
    public static CameraShake Small => Make(0.04f, 0.1f);

    private static CameraShake Make(float width, float seconds) => new()
    {
        xCurve = Curve(width, seconds), yCurve = Curve(width * -0.55f, seconds)
    };

    private static Curve Curve(float width, float seconds)
    {
        var curve = new Curve();
        curve.AddKey(new CurveKey(0f, 0f));
        for (var (time, side) = (Swing * 0.5f, 1f); time < seconds - Swing * 0.5f; time += Swing, side = -side)
            curve.AddKey(new CurveKey(time, side * width * (1f - time / seconds)));
        curve.AddKey(new CurveKey(seconds, 0f));
        return curve;
    }
}
