using System;
using Engine;
using static QuenbyCore.Utility.ExtendedCurve;

namespace Vimbrel.Content;

/// <summary>
/// What the player's hands feel. A gamepad has a low motor, which rolls, and a high one, which ticks; both need some 40 milliseconds
/// to get going, so that what is short begins at its full strength.
/// </summary>
public static class Rumbles
{
    private static Vibration?[] made = [];

    static Rumbles() => CleanStart.Register(static () => made = []);

    /// <summary>The blade meets somebody.</summary>
    public static Vibration Blow => Get(0);

    /// <summary>The third blow is drawn back, and comes down.</summary>
    public static Vibration LastBlow => Get(1);

    public static Vibration Spin => Get(2);
    public static Vibration Dart => Get(3);
    public static Vibration Hurt => Get(4);

    /// <summary>It grows with the blade's charge.</summary>
    public static Vibration Charge => Get(5);

    /// <summary>A hand is laid on something.</summary>
    public static Vibration Touch => Get(6);

    /// <summary>Something heavy comes down nearby.</summary>
    public static Vibration Thud => Get(7);

    private static Vibration Get(int index)
    {
        if (made.Length == 0)
            made =
            [
                Make(nameof(Blow), [(0f, 0.2f), (1f, 0.2f)], [(0f, 0.7f), (1f, 0.7f)]),
                Make(nameof(LastBlow), [(0f, 0f), (0.73f, 1f), (1f, 0f)], [(0f, 0f), (0.73f, 0.3f), (1f, 0f)]),
                Make(nameof(Spin), [(0f, 0.5f), (1f, 0.5f)], [(0f, 0f), (1f, 0f)]),
                Make(nameof(Dart), [(0f, 0f), (1f, 0f)], [(0f, 0.25f), (1f, 0.25f)]),
                Make(nameof(Hurt), [(0f, 1f), (0.7f, 0.8f), (1f, 0f)], [(0f, 0.3f), (1f, 0f)]),
                Make(nameof(Charge), [(0f, 0f), (0.5f, 0f), (0.94f, 0.25f), (0.95f, 0.5f), (1f, 0.1f)],
                    [(0f, 0f), (0.94f, 0.1f), (0.95f, 0.6f), (1f, 0.1f)]),
                Make(nameof(Touch), [(0f, 0.3f), (1f, 0f)], [(0f, 0.3f), (1f, 0f)]),
                Make(nameof(Thud), [(0f, 0.8f), (0.4f, 0.5f), (1f, 0f)], [(0f, 0.3f), (0.3f, 0f), (1f, 0f)]),
            ];
        return made[index]!;
    }

    private static Vibration Make(string name, (float, float)[] low, (float, float)[] high)
    {
        var rumble = Vibration.CreateVibration();
        (rumble.Name, rumble.useMobileVibration) = ($"Rumble {name}", true);
        (rumble.amplitudeLow, rumble.amplitudeHigh) = (Curve(low), Curve(high));
        rumble.MobileVibrationType = name is nameof(Dart) or nameof(Touch) ? HapticPulse.LightImpact : HapticPulse.MediumImpact;
        return rumble;
    }

    private static ExtendedCurve Curve((float Time, float Value)[] points) =>
        new(new Curve(Array.ConvertAll(points, static point => new CurveKey(point.Time, point.Value))), AnimationCurveSettings.StretchTime);
}
