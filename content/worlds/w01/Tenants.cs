using System;
using Engine;

namespace Vimbrel.Content.W01;

/// <summary>Adds a worm with a suitcase, who looks for a new home in every room of the meadow.</summary>
internal static class Tenants
{
    private const int Rings = 5;

    /// <summary>Adds the worm. When triggered, he comes out of the ground, says what he thinks of the room and leaves.</summary>
    /// <param name="way">The distance and direction in which the worm leaves.</param>
    /// <param name="line">Text id of what the worm says.</param>
    /// <param name="after">Seconds until the worm appears.</param>
    public static Order[] Worm(this Scenery scenery, Vector3 at, Vector3 way, string line, float after = 0f)
    {
        const float hidden = 0.9f, speaks = 2.4f;
        var palette = scenery.Palette;
        var card = new Card { Fineness = 0.35f };
        for (var i = 0; i < Rings; i++)
        {
            var height = 0.16f + (i == Rings - 1 ? 0.24f : 0.05f * MathF.Abs(MathF.Sin(i * 1.6f)));
            card.Ball(new Vector3((i - Rings + 1) * 0.17f, height, 0f), 0.14f, i % 2 == 0 ? Worms.Skin : Worms.Pale,
                i % 2 == 0 ? Worms.Skin : Worms.Pale, 1f);
        }

        card.Paint(new Color(0.16f, 0.10f, 0.24f)).Block(0.03f, 0.42f, -0.13f, 0.035f, 0.05f, 0.03f)
            .Block(0.1f, 0.42f, -0.11f, 0.035f, 0.05f, 0.03f);
        card.Paint(palette.Wood).Block(-0.28f, 0.02f, -0.24f, 0.3f, 0.2f, 0.09f).Paint(palette.Gold)
            .Block(-0.28f, 0.22f, -0.24f, 0.1f, 0.04f, 0.04f);
        var holder = new SceneObject($"Worm {line}") { Transform = { Position = at } };
        var worm = scenery.Place($"Worm {line} himself", card, Vector3.Down * hidden, 0f, holder.Transform);
        var up = new Moving(worm, Vector3.Up * hidden, there: 0.5f);
        var leaves = new Moving(holder, way, there: way.Length / 1.3f).Ease(QuenbyCore.Utility.Interpolation.Linear);
        var gone = worm.Add<RendererPingable>();
        gone.active = true;
        leaves.Opened.Then(Order.Switch(gone, false));
        return [up.Open.After(after), holder.Says(line).After(after + 0.5f), leaves.Open.After(after + speaks)];
    }
}
