using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Adds damaged patches to floors.</summary>
public static class TornPatches
{
    /// <summary>Adds a patch where the upper sheet of a floor is torn away, so that the corrugated card below it is visible.</summary>
    public static void TornPatch(this Scenery scenery, Vector3 at, float radius, Color color)
    {
        const int corners = 22;
        const float wave = 0.2f, flat = 0.62f;
        var chance = Scenery.ChanceOf("Torn patch", at);
        Span<Vector3> rim = stackalloc Vector3[corners], hole = stackalloc Vector3[corners];
        for (var i = 0; i < corners; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / corners);
            var reach = radius * chance.Range(0.78f, 1.08f);
            rim[i] = new Vector3(sin * reach, 0.01f, cos * reach * flat);
            hole[i] = rim[i] * (1f - chance.Range(0.06f, 0.08f + 0.1f / radius)) + Vector3.Up * 0.008f;
        }

        var card = new Card { Fineness = 0.5f };
        for (var i = 0; i < corners; i++)
            card.Paint(new Color(1f, 0.96f, 0.88f)).Side(Vector3.Up * 0.01f, rim[i], rim[(i + 1) % corners]).Paint(color)
                .Side(Vector3.Up * 0.018f, hole[i], hole[(i + 1) % corners]);
        card.Paint(Color.Lerp(color, scenery.Palette.Path, 0.36f));
        for (var z = -radius * flat * 0.72f; z < radius * flat * 0.66f; z += wave)
        {
            // The x positions at which the current ridge of the corrugated card meets the left and the right edge of the hole.
            float left = 0f, right = 0f;
            for (var i = 0; i < corners; i++)
            {
                Vector3 a = hole[i], b = hole[(i + 1) % corners];
                if (a.z < z == b.z < z) continue;
                var x = a.x + (b.x - a.x) * (z - a.z) / (b.z - a.z);
                (left, right) = (Math.Min(left, x), Math.Max(right, x));
            }

            if (right - left > 0.3f) card.Box(new Vector3(left + 0.1f, 0.018f, z), new Vector3(right - 0.1f, 0.04f, z + wave * 0.45f));
        }

        scenery.Place("Torn patch", card, at);
    }
}
