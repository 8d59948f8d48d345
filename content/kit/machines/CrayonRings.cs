using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Adds crayon drawings that mark jump points.</summary>
internal static class CrayonRings
{
    internal static readonly Color Chalk = new(0.93f, 0.92f, 0.88f);

    /// <summary>
    /// Draws a white crayon ring on the ground to mark a jump point, and optionally an arrow in the direction of the jump.
    /// </summary>
    public static void CrayonRing(this Scenery scenery, Vector3 at, float radius, Vector3 leads = default)
    {
        var card = new Card { Fineness = 0.4f }.Paint(Chalk);
        var chance = Scenery.ChanceOf("CrayonRing", at);
        const int strokes = 18;
        for (var i = 0; i < strokes; i++)
        {
            float a = i * MathF.Tau / strokes, b = a + MathF.Tau / strokes * 1.1f, near = radius * chance.Range(0.92f, 0.97f),
                far = radius * chance.Range(1.05f, 1.12f);
            Vector3 P(float angle, float away) => new(MathF.Sin(angle) * away, 0.012f, MathF.Cos(angle) * away);
            card.Side(P(a, near), P(a, far), P(b, far), P(b, near));
        }

        if (leads != default)
        {
            leads = leads.Normalized;
            var aside = Vector3.Cross(Vector3.Up, leads);
            // The arrow grows with the ring.
            var size = radius / 0.45f;
            Vector3 On(float far, float right) => leads * (radius + far * size) + aside * right * size + Vector3.Up * 0.012f;
            foreach (var far in (float[])[0.14f, 0.3f])
                card.Side(On(far, -0.05f), On(far + 0.1f, -0.05f), On(far + 0.1f, 0.05f), On(far, 0.05f));
            card.Side(On(0.44f, -0.22f), On(0.72f, 0f), On(0.44f, 0.22f));
        }

        scenery.Place("Crayon ring", card, at + Vector3.Up * 0.03f);
    }
}
