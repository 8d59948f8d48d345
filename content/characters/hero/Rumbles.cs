using System;
using Engine;
using static QuenbyCore.Utility.ExtendedCurve;

namespace Vimbrel.Content;

/// <summary>
/// Gamepad vibrations. A gamepad has a slow and a fast motor, which both need about 40 ms to start. Short vibrations therefore begin at
/// full strength.
/// </summary>
public static class Rumbles
{
    private static Vibration?[] made = [];

    static Rumbles() => CleanStart.Register(static () => made = []);

    /// <summary>Vibration for a hit with the sword.</summary>
    public static Vibration Blow => Get(0);

    /// <summary>Vibration while the sword is drawn back and comes down in the third attack of a combo.</summary>
    public static Vibration LastBlow => Get(1);

    public static Vibration Spin => Get(2);
    public static Vibration Dart => Get(3);
    public static Vibration Hurt => Get(4);

    /// <summary>Vibration that grows while the sword is being charged.</summary>
    public static Vibration Charge => Get(5);

    /// <summary>Vibration when the hero touches an object to use it.</summary>
    public static Vibration Touch => Get(6);

    /// <summary>Vibration when a heavy object lands nearby.</summary>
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
