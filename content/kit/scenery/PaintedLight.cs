using System;
using System.Collections.Generic;
using Engine;

namespace Vimbrel.Content;

/// <summary>Light and soft shadows that are baked into the vertex colours of card, so that they cost nothing at run time.</summary>
public sealed class PaintedLight(float daylight)
{
    private static readonly Color Shadow = new(0.46f, 0.44f, 0.64f);

    /// <summary>Strength of lamps, which increases as the daylight decreases.</summary>
    private readonly float power = (1.2f - daylight) / 0.4f;

    private readonly List<(Vector3 At, float Reach, Color Color)> lamps = [];
    private readonly List<(Vector3 At, float Radius, float Strength)> shades = [];
    private readonly List<(Vector3 Foot, float Height, float Radius, float Trunk)> tall = [];
    private readonly List<(Vector3 From, Vector3 To, float Half, Color Tone)> bands = [];

    /// <summary>Direction of long shadows from a low sun, as the horizontal offset per metre of height; zero for none.</summary>
    public Vector3 Shadows { get; set; }

    public void Lamp(Vector3 at, float reach, Color color, float strength = 1f) => lamps.Add((at, reach, color * (strength * power)));

    /// <summary>Darkens the ground around the base of an object.</summary>
    public void Shade(Vector3 at, float radius, float strength = 0.8f) => shades.Add((at, radius, strength));

    /// <summary>
    /// Adds a tall object that casts a long shadow. The radius is that of its upper part; the base is narrower by the factor
    /// <paramref name="trunk"/>.
    /// </summary>
    public void Tall(Vector3 foot, float height, float radius, float trunk = 0.25f) => tall.Add((foot, height, radius, trunk));

    /// <summary>Adds a long band of light on the ground, or the shadow of a distant object.</summary>
    public void Band(Vector3 from, Vector3 to, float width, Color tone) => bands.Add((from, to, width / 2f, tone));

    /// <summary>Returns the lit colour of card at a position.</summary>
    public Color Fall(Vector3 place, Vector3 normal, Color color)
    {
        var light = new Color(daylight, daylight, daylight);
        if (normal.y > 0.6f)
        {
            if (Shadows != default) light *= Color.Lerp(Color.White, Shadow, 0.62f * Shadowed(place));
            foreach (var (at, radius, strength) in shades)
            {
                if (MathF.Abs(place.y - at.y) > 0.25f) continue;
                var away = new Vector2(place.x - at.x, place.z - at.z);
                // The squared distance is checked first for speed, because most positions are outside the shadow.
                if (away.SqrLength < radius * radius)
                    light *= Color.Lerp(Color.White, Shadow, strength * Soft(1f - away.Length / radius));
            }

            foreach (var (from, to, half, tone) in bands)
            {
                Vector3 way = to - from, here = place - from;
                var along = Math.Clamp((here.x * way.x + here.z * way.z) / (way.x * way.x + way.z * way.z), 0f, 1f);
                var away = new Vector2(here.x - way.x * along, here.z - way.z * along).Length;
                if (away < half) light *= Color.Lerp(Color.White, tone, Soft(1f - away / half));
            }
        }

        foreach (var (at, reach, shed) in lamps)
        {
            var way = at - place;
            if (way.SqrLength > reach * reach) continue;
            var near = 1f - way.Length / reach;
            if (near > 0f) light += shed * (near * near * (0.45f + 0.55f * Math.Max(0f, Vector3.Dot(way.Normalized, normal))));
        }

        return Fit(color * light);
    }

    /// <summary>Returns how dark the long shadows are at a position, 0 to 1. Overlapping shadows don't add up.</summary>
    private float Shadowed(Vector3 place)
    {
        var deepest = 0f;
        foreach (var (foot, height, radius, trunk) in tall)
        {
            if (MathF.Abs(place.y - foot.y) > 0.25f) continue;
            Vector2 way = new Vector2(Shadows.x, Shadows.z) * height, from = new(place.x - foot.x, place.z - foot.z);
            var along = Math.Clamp((from.x * way.x + from.y * way.y) / way.SqrLength, 0f, 1f);
            var wide = radius * (trunk + (1f - trunk) * Math.Clamp(along * 2.2f - 0.7f, 0f, 1f));
            var away = (from - way * along).SqrLength;
            if (away < wide * wide) deepest = Math.Max(deepest, Math.Clamp((wide - MathF.Sqrt(away)) / 0.45f, 0f, 1f));
        }

        return deepest;
    }

    /// <summary>Makes colours that are too bright paler, so that their details aren't lost.</summary>
    private static Color Fit(Color color)
    {
        var over = Math.Max(0f, Math.Max(color.r, Math.Max(color.g, color.b)) - 1f);
        return new Color(Math.Min(1f, color.r + over * 0.25f), Math.Min(1f, color.g + over * 0.25f), Math.Min(1f, color.b + over * 0.25f));
    }

    private static float Soft(float near)
    {
        near = Math.Clamp(near * 1.4f, 0f, 1f);
        return near * near * (3f - 2f * near);
    }
}
