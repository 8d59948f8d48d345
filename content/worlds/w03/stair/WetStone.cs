using System;
using Engine;

namespace Vimbrel.Content.W03;

/// <summary>Builds the details of the old wet stair: gleaming edges, puddles, a balustrade and the wall below.</summary>
internal static class WetStone
{
    private static readonly Color Gleam = new(0.84f, 0.86f, 1f);

    /// <summary>Adds irregular highlights along the edges of the steps, as on worn wet stone.</summary>
    public static void Gleams(this Scenery stair, Vector3 foot, Vector3 top, float half, int steps)
    {
        var chance = Scenery.ChanceOf("Gleams", foot);
        var card = new Card { Fineness = 0.8f };
        float deep = (top.z - foot.z) / steps, rise = (top.y - foot.y) / steps;
        for (var i = 0; i < steps; i++)
            for (var x = -half + chance.Range(0.1f, 0.8f); x < half - 0.4f;)
            {
                var far = Math.Min(half - 0.1f, x + chance.Range(0.5f, 2.6f));
                card.Paint(Color.Lerp(stair.Palette.Path, Gleam, chance.Range(0.3f, 1f)))
                    .Box(new Vector3(x, (i + 0.5f) * rise, i * deep - 0.01f),
                        new Vector3(far, (i + 0.5f) * rise + 0.008f, i * deep + 0.045f));
                x = far + chance.Range(0.2f, 1.2f);
            }

        stair.Place("Gleams", card, foot);
    }

    public static void Puddle(this Scenery stair, Vector3 at, float radius, Color light)
    {
        const int corners = 22;
        var chance = Scenery.ChanceOf("Puddle", at);
        var card = new Card { Fineness = 0.6f };
        var phase = chance.Range(0f, 6f);
        var water = Color.Lerp(stair.Palette.Stone, new Color(0.52f, 0.72f, 0.92f), 0.45f);
        foreach (var (size, high, color) in ((float, float, Color)[])[(1f, 0.026f, Color.Lerp(water, Gleam, 0.6f)), (0.93f, 0.03f, water)])
            for (var i = 0; i < corners; i++) card.Paint(color).Side(Vector3.Up * high, On(i, size, high), On(i + 1, size, high));
        // The reflection of a light in the puddle, drawn in a few strokes.
        for (var i = 0; i < 4; i++)
        {
            var (wide, z) = (radius * (0.5f - 0.1f * i), radius * (0.3f - i * 0.2f));
            card.Paint(Color.Lerp(water, light, 0.8f - 0.14f * i)).Box(new Vector3(-wide + 0.1f * (i % 2), 0.03f, z),
                new Vector3(wide, 0.034f, z + 0.05f));
        }

        stair.Place("Puddle", card, at);

        Vector3 On(int i, float size, float high)
        {
            var angle = i % corners * MathF.Tau / corners;
            var (sin, cos) = MathF.SinCos(angle);
            var reach = radius * size * (0.84f + 0.12f * MathF.Sin(2f * angle + phase) + 0.07f * MathF.Sin(5f * angle));
            return new Vector3(sin * reach * 1.4f, high, cos * reach * 0.8f);
        }
    }

    /// <summary>Adds a balustrade: stone posts with a ball on top, and a rail between them.</summary>
    /// <param name="on">Function that returns the position on the stair for a distance along the z axis.</param>
    /// <param name="near">Start of the balustrade on the z axis.</param>
    /// <param name="far">End of the balustrade on the z axis.</param>
    public static void Balustrade(this Scenery stair, Func<float, Vector3> on, float near, float far)
    {
        const float gap = 2.6f;
        var p = stair.Palette;
        var stone = Color.Lerp(p.Stone, p.Path, 0.45f);
        var card = new Card { Fineness = 0.7f };
        for (var z = near; z <= far; z += gap)
        {
            var foot = on(z);
            card.At(foot.x, foot.y, foot.z).Paint(stone).Block(0f, -1.2f, 0f, 0.44f, 2.2f, 0.44f)
                .Paint(Color.Lerp(stone, Color.White, 0.25f)).Block(0f, 1f, 0f, 0.56f, 0.12f, 0.56f);
            card.Ball(foot + Vector3.Up * 1.34f, 0.24f, Color.Lerp(stone, Color.White, 0.15f), p.Stone);
            if (z + gap > far) break;
            var next = on(z + gap);
            card.Paint(Color.Lerp(stone, Color.White, 0.12f)).Beam(foot + Vector3.Up * 0.78f, next + Vector3.Up * 0.78f, 0.16f);
            for (var k = 1; k < 5; k++)
            {
                var at = Vector3.Lerp(foot, next, k / 5f);
                card.Paint(Color.Lerp(stone, p.Stone, 0.5f)).Beam(at + Vector3.Down * 0.3f, at + Vector3.Up * 0.76f, 0.1f);
            }
        }

        stair.Place("Balustrade", card.At(0f, 0f, 0f), Vector3.Zero);
    }

    /// <summary>Adds the wall below the lowest landing, with ivy and a drain from which a pair of eyes looks out.</summary>
    public static void Footing(this Scenery stair, float half, float front, float deep)
    {
        const float row = 0.52f;
        var p = stair.Palette;
        var chance = Scenery.ChanceOf("Footing", new Vector3(half, 0f, front));
        var card = new Card { Fineness = 0.6f }.Paint(Color.Lerp(p.Stone, p.Path, 0.5f))
            .Box(new Vector3(-half - 0.15f, -0.2f, front - 0.16f), new Vector3(half + 0.15f, 0.02f, front + 0.1f));
        for (var i = 0; i * row < deep - 0.2f; i++)
            for (var x = -half - i % 2 * 0.5f; x < half;)
            {
                var next = x + chance.Range(0.8f, 1.5f);
                float left = Math.Max(x, -half), right = Math.Min(next, half), low = -0.2f - (i + 1) * row;
                x = next;
                if (right - left < 0.15f) continue;
                card.Paint(Color.Lerp(Color.Lerp(p.Stone, p.Ground, 0.4f), p.Path, 0.4f * chance.Value * chance.Value))
                    .Box(new Vector3(left + 0.03f, low + 0.03f, front - chance.Range(0.03f, 0.09f)),
                        new Vector3(right - 0.03f, low + row, front));
            }

        // The drain: an arch of stones around a dark opening.
        var drain = new Vector3(2.9f, -1.75f, front - 0.1f);
        for (var i = 0; i < 9; i++)
        {
            var turn = Quaternion.Euler(0f, 0f, 90f - i * 22.5f);
            card.At(drain + turn * Vector3.Up * 0.78f + Vector3.Back * (0.01f * (1 + i % 2)), turn)
                .Paint(Color.Lerp(p.Path, p.Stone, i % 2 * 0.5f))
                .Cutout(0.1f, new(-0.15f, -0.12f), new(-0.2f, 0.16f), new(0.2f, 0.16f), new(0.15f, -0.12f));
        }

        card.At(drain, Quaternion.Identity).Paint(Color.Lerp(p.Sky[^1], Color.Black, 0.6f)).Cutout(0f, RoundCards.Disc(20, 0.68f));
        card.Paint(Color.Lerp(p.Roofs[1], Color.Black, 0.3f));
        for (var i = -2; i <= 2; i++) card.Block(i * 0.24f, -0.6f, -0.03f, 0.05f, 1.2f, 0.04f);
        card.At(0f, 0f, 0f);
        for (var i = 0; i < 60; i++)
        {
            // Ivy hangs down at the sides of the wall. Each leaf is slightly in front of the previous ones, which it overlaps.
            float x = (i % 2 == 0 ? -1f : 1f) * (half - 2.1f * MathF.Pow(chance.Value, 1.6f)),
                down = chance.Range(0f, 2.3f) * (MathF.Abs(x) / half);
            float size = chance.Range(0.1f, 0.2f);
            card.At(new Vector3(x, 0.04f - down, front - 0.2f - 0.001f * i), Quaternion.Euler(0f, 0f, chance.Range(-50f, 50f)))
                .Paint(Color.Lerp(p.Leaves, p.LeavesAccent, 0.3f * chance.Value))
                .Cutout(0.02f, new(0f, -size), new(-size, size * 0.2f), new(-size * 0.4f, size), new(size * 0.4f, size),
                    new(size, size * 0.2f));
        }

        stair.Place("Footing", card.At(0f, 0f, 0f), Vector3.Zero);
        stair.Eyes(drain + new Vector3(0f, 0.05f, 0.02f));
    }
}
