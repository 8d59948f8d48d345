using Engine;

namespace QuenbyCore.Utility;

/// <summary>Blends, smooths and compares colours in a colour space. Hues take the shorter direction around the colour wheel.</summary>
public static partial class ColorUtility
{
    /// <summary>Colours closer than this distance count as equal.</summary>
    private const float NoDistance = 0.00001f;

    public static Color Lerp(ColorSpace colorSpace, Color a, Color b, float t)
    {
        Vector4 from = ColorToColorSpace(colorSpace, a), to = ColorToColorSpace(colorSpace, b);
        return ColorSpaceToColor(colorSpace, HasHue(colorSpace) ? LerpHxxa(from, to, t) : LerpXxxa(from, to, t));
    }

    /// <summary>Blends two colours whose first component is a hue.</summary>
    public static Vector4 LerpHxxa(Vector4 a, Vector4 b, float t) => Lerp(a, DifferenceHxxa(a, b), HALF_360, t);

    public static Vector4 LerpXxxa(Vector4 a, Vector4 b, float t) => Lerp(a, b - a, 1f, t);

    public static Color SmoothDamp(ColorSpace colorSpace, Color current, Color target, ref Vector2 currentVelocity, float smoothTime,
        float maxSpeed, float deltaTime)
    {
        Vector4 from = ColorToColorSpace(colorSpace, current), to = ColorToColorSpace(colorSpace, target);
        return ColorSpaceToColor(colorSpace, HasHue(colorSpace)
            ? SmoothDampHxxa(from, to, ref currentVelocity, smoothTime, maxSpeed, deltaTime)
            : SmoothDampXxxa(from, to, ref currentVelocity, smoothTime, maxSpeed, deltaTime));
    }

    public static Color SmoothDamp(ColorSpace colorSpace, Color current, Color target, ref Vector2 currentVelocity, float smoothTime,
        float maxSpeed, Clock updateMode) =>
        SmoothDamp(colorSpace, current, target, ref currentVelocity, smoothTime, maxSpeed, updateMode.GetDeltaTime());

    /// <summary>
    /// Moves a colour smoothly towards a target colour. The first component is a hue, which changes in the shorter direction around the
    /// colour circle.
    /// </summary>
    public static Vector4 SmoothDampHxxa(Vector4 current, Vector4 target, ref Vector2 currentVelocity, float smoothTime, float maxSpeed,
        float deltaTime) =>
        SmoothDamp(current, DifferenceHxxa(current, target), HALF_360, ref currentVelocity, smoothTime, maxSpeed, deltaTime);

    public static Vector4 SmoothDampXxxa(Vector4 current, Vector4 target, ref Vector2 currentVelocity, float smoothTime, float maxSpeed,
        float deltaTime) =>
        SmoothDamp(current, target - current, 1f, ref currentVelocity, smoothTime, maxSpeed, deltaTime);

    /// <summary>Returns the difference between two colours, from 0 to 1.</summary>
    public static float Distance(ColorSpace colorSpace, Color a, Color b)
    {
        Vector4 from = ColorToColorSpace(colorSpace, a), to = ColorToColorSpace(colorSpace, b);
        return (HasHue(colorSpace) ? DifferenceHxxa(from, to) : to - from).Length / 2f;
    }

    /// <summary>Returns the difference from a to b for colours whose first component is a hue in degrees.</summary>
    public static Vector3 DistanceHxx(Vector3 a, Vector3 b) => new(MathUtility.SignedDeltaAngle(a.x, b.x), b.y - a.y, b.z - a.z);

    private static bool HasHue(ColorSpace colorSpace) => colorSpace is ColorSpace.Hsva or ColorSpace.Hsla;

    // A hue difference of 180 degrees counts as much as the full range of another component.
    private static Vector4 DifferenceHxxa(Vector4 a, Vector4 b) => (b - a) with { x = MathUtility.SignedDeltaAngle(a.x, b.x) / HALF_360 };

    private static Vector4 Lerp(Vector4 start, Vector4 difference, float hueScale, float t)
    {
        if (((Vector3)difference).Length <= NoDistance) return start with { w = start.w + difference.w * t };
        difference.x *= hueScale;
        return start + difference * t;
    }

    private static Vector4 SmoothDamp(Vector4 current, Vector4 difference, float hueScale, ref Vector2 velocity, float smoothTime,
        float maxSpeed, float deltaTime)
    {
        // Colour and opacity are smoothed separately.
        Vector3 way = difference;
        var before = new Vector2(way.Length, -difference.w);
        var passed = before - Vector2Utility.SmoothDamp(before, Vector2Utility.zero, ref velocity, smoothTime, maxSpeed, deltaTime);
        var step = way.Normalized * passed.x;
        return current + new Vector4(step.x * hueScale, step.y, step.z, -passed.y);
    }
}
