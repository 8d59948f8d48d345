using System;
using System.Collections.Generic;
using Engine;

namespace Vimbrel.Content;

/// <summary>Light and soft shadows as a painter lays them on: they lie in the colours of the card and cost nothing in play.</summary>
public sealed class PaintedLight(float daylight)
{
    private static readonly Color Shadow = new(0.46f, 0.44f, 0.64f);

    /// <summary>Lamps show the more the darker it is.</summary>
    private readonly float power = (1.2f - daylight) / 0.4f;

    private readonly List<(Vector3 At, float Reach, Color Color)> lamps = [];
    private readonly List<(Vector3 At, float Radius, float Strength)> shades = [];

    public void Lamp(Vector3 at, float reach, Color color, float strength = 1f) => lamps.Add((at, reach, color * (strength * power)));

    /// <summary>Darkens the ground around the foot of something.</summary>
    public void Shade(Vector3 at, float radius, float strength = 0.8f) => shades.Add((at, radius, strength));

    /// <summary>The colour of card at a place.</summary>
    public Color Fall(Vector3 place, Vector3 normal, Color color)
    {
        var light = new Color(daylight, daylight, daylight);
        if (normal.y > 0.6f)
        {
            foreach (var (at, radius, strength) in shades)
            {
                if (MathF.Abs(place.y - at.y) > 0.25f) continue;
                var away = new Vector2(place.x - at.x, place.z - at.z);
                // Most lie elsewhere.
                if (away.SqrLength < radius * radius)
                    light *= Color.Lerp(Color.White, Shadow, strength * Soft(1f - away.Length / radius));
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

    /// <summary>Too bright a colour turns paler, not flat.</summary>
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
