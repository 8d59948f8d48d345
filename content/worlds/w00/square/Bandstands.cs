using System;
using Engine;

namespace Vimbrel.Content.W00;

/// <summary>Builds a bandstand: a round stage with a shell of card behind it, and three musicians.</summary>
public static class Bandstands
{
    private static readonly Color Skin = new(0.98f, 0.80f, 0.66f), Hair = new(0.36f, 0.22f, 0.24f), Ink = new(0.16f, 0.12f, 0.26f);

    /// <summary>Adds the bandstand, the source of the level's music, with musicians who move in time with it.</summary>
    public static (Band Band, SceneObject[] Players) Bandstand(this Scenery scenery, Vector3 at, Music music)
    {
        var palette = scenery.Palette;
        var card = new Card { Fineness = 0.5f }
            .Paint(palette.Cloth).Cone(12, 1.55f, 1.5f, 0f, 0.22f)
            .Paint(palette.Gold).Cone(12, 1.58f, 1.58f, 0.2f, 0.27f)
            .Paint(palette.Wood).Cone(12, 1.45f, 1.45f, 0.26f, 0.29f);
        Shell(card, palette);
        var stand = scenery.Place("Bandstand", card, at);
        scenery.Solid(stand, new Vector3(-1.3f, 0f, -1.3f), new Vector3(1.3f, 0.3f, 1.3f));
        scenery.Light.Shade(at, 2.3f);
        scenery.Light.Lamp(at + new Vector3(0f, 1.6f, -0.9f), 3.2f, palette.Lamp, 1f);

        var band = Moods.Begin(music.MakeBand(stand, plays: false), "Square", []);
        band.rests = [Stem.Drums, Stem.Colour, Stem.Drums, Stem.Melody];
        var lamps = stand.Add<GlowingOnTheBeat>();
        (lamps.music, lamps.lit) = (band, scenery.Lit);
        var first = Player(scenery, stand, new Vector3(-0.80f, 0.28f, 0.05f), 14f, palette.Roofs[1], band, 0);
        (first.notes, first.notesPerSecond) = (Notes(scenery, at + new Vector3(0f, 1.5f, 0.2f)), 1.8f);
        Horn(scenery, first);
        var second = Player(scenery, stand, new Vector3(0.02f, 0.28f, 0.42f), 0f, palette.Roofs[2], band, 1);
        Drum(scenery, second);
        var third = Player(scenery, stand, new Vector3(0.84f, 0.28f, 0.0f), -16f, palette.Roofs[3], band, 2);
        Fiddle(scenery, third);
        // Hitting the bandstand triggers a drum roll.
        var drum = new SceneObject("Drum skin") { Transform = { Position = at + new Vector3(0f, 0.7f, -1f) } };
        scenery.Strikeable(drum, default, new Vector3(2.4f, 1.4f, 1.2f), StrikeEffect2.ParticleDust)
            .Struck.Then(drum.Voice("DrumRoll").Play);
        return (band, [first.Object, second.Object, third.Object]);
    }

    /// <summary>Adds the shell of card behind the musicians, whose ribs spread like a fan.</summary>
    private static void Shell(Card card, Palette palette)
    {
        const int ribs = 9;
        const float radius = 1.5f, high = 2.05f;
        Vector2 Tip(float rib, float reach) =>
            new(-MathF.Cos(rib * MathF.PI / ribs) * radius * reach, MathF.Sin(rib * MathF.PI / ribs) * high * reach);
        card.At(new Vector3(0f, 0.25f, 0.95f), Quaternion.Euler(-6f, 0f, 0f));
        for (var i = 0; i < ribs; i++)
        {
            card.Paint(palette.Gold).Cutout(0.05f, default, Tip(i + 0.04f, 1f), Tip(i + 0.5f, 1.07f), Tip(i + 0.96f, 1f));
            card.Paint(i % 2 == 0 ? palette.Cloth : Color.Lerp(palette.Path, Color.White, 0.55f))
                .At(new Vector3(0f, 0.25f, 0.90f), Quaternion.Euler(-6f, 0f, 0f))
                .Cutout(0.05f, default, Tip(i + 0.06f, 0.92f), Tip(i + 0.5f, 0.99f), Tip(i + 0.94f, 0.92f));
            card.At(new Vector3(0f, 0.25f, 0.95f), Quaternion.Euler(-6f, 0f, 0f));
        }

        card.At(0f, 0f, 0f);
    }

    private static Musician Player(Scenery scenery, SceneObject stand, Vector3 at, float degrees, Color coat, Band band, int beat)
    {
        var palette = scenery.Palette;
        var card = new Card { Fineness = 0.5f }
            .Paint(coat).Cone(8, 0.33f, 0.17f, 0f, 0.60f, 22.5f).Paint(palette.Gold).Cone(8, 0.345f, 0.335f, 0f, 0.05f, 22.5f)
            .Paint(Skin).Cone(8, 0.15f, 0.22f, 0.58f, 0.76f, 22.5f).Cone(8, 0.22f, 0.17f, 0.76f, 1.00f, 22.5f)
            .Paint(Color.Lerp(Skin, palette.Cloth, 0.45f)).Block(0f, 0.76f, -0.22f, 0.07f, 0.07f, 0.08f)
            .Paint(palette.Cloth).Cone(8, 0.25f, 0.24f, 0.96f, 1.00f, 22.5f).Cone(8, 0.16f, 0.19f, 1.00f, 1.20f, 22.5f).Paint(palette.Gold)
            .Cone(8, 0.175f, 0.18f, 1.01f, 1.06f, 22.5f);
        foreach (var side in (float[])[-1f, 1f])
        {
            card.Paint(Ink).Block(side * 0.085f, 0.82f, -0.205f, 0.045f, 0.07f, 0.03f);
            card.Paint(Hair).At(side * 0.01f, 0.70f, -0.235f)
                .Cutout(0.03f, new(0f, 0f), new(0f, 0.06f), new(side * 0.13f, 0.01f), new(side * 0.12f, -0.03f)).At(0f, 0f, 0f);
        }

        var musician = scenery.Place("Musician", card, at, degrees, stand.Transform).Add<Musician>();
        (musician.music, musician.beat) = (band, beat);
        return musician;
    }

    /// <summary>Adds the horn. The musician raises it on the first beat of each bar.</summary>
    private static void Horn(Scenery scenery, Musician player)
    {
        var palette = scenery.Palette;
        var card = new Card { Fineness = 0.5f };
        Arms(card, palette.Roofs[1], new Vector3(0.18f, -0.24f, 0.14f), new Vector3(0.04f, -0.02f, -0.14f),
            new Vector3(-0.18f, -0.24f, 0.14f), new Vector3(-0.10f, -0.02f, -0.22f));
        card.Paint(palette.Gold).Beam(new Vector3(0f, 0.02f, -0.02f), new Vector3(-0.10f, 0.02f, -0.34f), 0.05f)
            .Beam(new Vector3(0.02f, -0.06f, -0.10f), new Vector3(-0.08f, -0.06f, -0.30f), 0.05f);
        card.At(new Vector3(-0.09f, 0.02f, -0.32f), Quaternion.FromTo(Vector3.Up, new Vector3(-0.42f, 0.16f, -0.50f)))
            .Cone(8, 0.04f, 0.08f, 0f, 0.18f).Cone(8, 0.08f, 0.21f, 0.18f, 0.32f).Paint(palette.Wood).Cone(8, 0.10f, 0.15f, 0.315f, 0.326f);
        Hold(scenery, player, card, new Vector3(0f, 0.70f, -0.16f), new Vector3(-16f, 0f, 0f));
    }

    private static void Drum(Scenery scenery, Musician player)
    {
        var palette = scenery.Palette;
        scenery.Place("Drum", new Card { Fineness = 0.5f }
            .Paint(palette.Cloth).Cone(12, 0.27f, 0.27f, 0f, 0.36f).Paint(palette.Gold).Cone(12, 0.285f, 0.285f, 0f, 0.05f)
            .Cone(12, 0.285f, 0.285f, 0.33f, 0.39f).Paint(Color.Lerp(palette.Path, Color.White, 0.6f)).Cone(12, 0.25f, 0.25f, 0.38f, 0.40f),
                new Vector3(0f, 0f, -0.50f), 0f, player.Transform);
        var card = new Card { Fineness = 0.5f };
        Arms(card, palette.Roofs[2], new Vector3(0.18f, 0f, 0.02f), new Vector3(0.17f, 0.02f, -0.24f), new Vector3(-0.18f, 0f, 0.02f),
            new Vector3(-0.17f, 0.02f, -0.24f));
        foreach (var side in (float[])[-1f, 1f])
            card.Paint(palette.Wood).Beam(new Vector3(side * 0.17f, 0.02f, -0.22f), new Vector3(side * 0.07f, 0f, -0.50f), 0.035f)
                .Paint(palette.Gold).Block(side * 0.07f, -0.03f, -0.50f, 0.07f, 0.07f, 0.07f);
        Hold(scenery, player, card, new Vector3(0f, 0.46f, 0f), new Vector3(-34f, 0f, 0f));
    }

    /// <summary>Adds the fiddle, with a bow that moves back and forth.</summary>
    private static void Fiddle(Scenery scenery, Musician player)
    {
        var palette = scenery.Palette;
        var body = Quaternion.Euler(38f, 0f, -58f);
        scenery.Place("Fiddle", new Card { Fineness = 0.5f }
            .Paint(palette.LeavesAccent).At(new Vector3(0.05f, 0.50f, -0.24f), body)
            .Cutout(0.07f, new(-0.13f, -0.02f), new(-0.15f, 0.10f), new(-0.09f, 0.18f), new(0.09f, 0.18f), new(0.15f, 0.10f),
                new(0.13f, -0.02f)).Cutout(0.07f, new(-0.09f, 0.16f), new(-0.12f, 0.28f), new(-0.05f, 0.36f), new(0.05f, 0.36f),
                new(0.12f, 0.28f), new(0.09f, 0.16f))
            .Paint(Hair).Block(0f, 0.14f, 0f, 0.045f, 0.56f, 0.05f).Paint(palette.Gold).Block(0f, 0.68f, 0f, 0.08f, 0.08f, 0.06f), default,
                0f, player.Transform);
        var card = new Card { Fineness = 0.5f };
        Arms(card, palette.Roofs[3], new Vector3(-0.18f, 0f, 0.02f), new Vector3(-0.22f, 0.05f, -0.26f));
        card.Paint(palette.Path).Beam(new Vector3(-0.26f, 0.03f, -0.30f), new Vector3(0.34f, 0.20f, -0.34f), 0.03f);
        Hold(scenery, player, card, new Vector3(0f, 0.46f, 0f), new Vector3(0f, 26f, 0f));
        player.saws = true;
    }

    private static void Arms(Card card, Color sleeve, params ReadOnlySpan<Vector3> shouldersAndHands)
    {
        for (var i = 0; i + 1 < shouldersAndHands.Length; i += 2)
            card.Paint(Skin).Block(shouldersAndHands[i + 1].x, shouldersAndHands[i + 1].y - 0.05f, shouldersAndHands[i + 1].z, 0.10f, 0.10f,
                0.10f).Paint(Color.Lerp(sleeve, Color.White, 0.15f)).Beam(shouldersAndHands[i], shouldersAndHands[i + 1], 0.09f);
    }

    private static void Hold(Scenery scenery, Musician player, Card card, Vector3 at, Vector3 swing) =>
        (player.hands, player.swing) = (scenery.Place("Hands", card, at, 0f, player.Transform).Transform, swing);

    /// <summary>Creates particles in the shape of musical notes, which rise from the bandstand.</summary>
    private static ParticleSystem Notes(Scenery scenery, Vector3 at)
    {
        var notes = new SceneObject("Notes").Add<ParticleSystem>();
        notes.Transform.Position = at;
        notes.Transform.Rotation = Quaternion.Euler(-90f, 0f, 0f);
        notes.Shape = ParticleShape.Cone(22f, 0.7f);
        notes.MaxParticles = 12;
        notes.EmissionRate = 0f;
        notes.StartLifetime = 3.4f;
        notes.StartSpeed = 0.55f;
        notes.StartSize = new ParticleNumber(0.40f, 0.52f);
        (notes.StartRotation, notes.AngularVelocity) = (new ParticleNumber(-14f, 14f), new ParticleNumber(-10f, 10f));
        notes.SizeOverLifetime = new Curve(new CurveKey(0f, 0f), new CurveKey(0.12f, 1f), new CurveKey(0.8f, 0.9f), new CurveKey(1f, 0f));
        notes.StartColor = new ParticleColor(scenery.Palette.Gold, Color.Lerp(scenery.Palette.Path, Color.White, 0.6f));
        notes.Renderer.SharedMaterial = CutPaper.Material("Note", static (x, y) =>
        {
            // Signed distances to the head, the stem and the flag of the musical note.
            float headX = (x + 0.22f) / 0.36f, headY = (y + 0.6f - 0.25f * (x + 0.22f)) / 0.27f;
            var head = 0.3f * (1f - MathF.Sqrt(headX * headX + headY * headY));
            var stem = Math.Min(0.075f - MathF.Abs(x - 0.08f), Math.Min(y + 0.6f, 0.85f - y));
            var flag = Math.Min(Math.Min(x - 0.02f, 0.55f - x), 0.16f - MathF.Abs(y - 0.70f + 0.75f * x));
            return Math.Max(head, Math.Max(stem, flag));
        });
        return notes;
    }
}
