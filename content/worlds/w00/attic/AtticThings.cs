using System;
using Engine;

namespace Vimbrel.Content.W00;

/// <summary>Builds the attic's large props. The hero is as small as a thumb next to them.</summary>
internal static class AtticThings
{
    /// <summary>Colour of the corrugated card of the box in which the game starts.</summary>
    private static readonly Color Carton = new(0.72f, 0.56f, 0.40f);
    private static readonly Color Tape = new(0.86f, 0.78f, 0.60f);
    private static readonly Color Chalk = CrayonRings.Chalk;

    /// <summary>Adds a floor of long boards in different browns, with gaps and nails.</summary>
    public static void Boards(this Scenery attic, Vector3 low, Vector3 high, float width = 1.3f)
    {
        var card = new Card { Fineness = 0.5f };
        // A layer of dust below the boards hides the sky between them.
        card.Paint(Color.Lerp(attic.Palette.Wood, Color.Black, 0.5f))
            .Side(new(low.x, -0.02f, low.z), new(low.x, -0.02f, high.z), new(high.x, -0.02f, high.z), new(high.x, -0.02f, low.z));
        var chance = Scenery.ChanceOf("Boards", low);
        var row = 0;
        for (var z = low.z; z < high.z - 0.05f; z += width, row++)
        {
            var far = Math.Min(z + width, high.z);
            for (var x = low.x - chance.Range(0f, 4f); x < high.x;)
            {
                var next = x + chance.Range(4.5f, 8f);
                float left = Math.Max(x, low.x), right = Math.Min(next, high.x);
                x = next;
                if (right - left < 0.1f) continue;
                card.Paint(Color.Lerp(attic.Palette.Path, attic.Palette.Wood, chance.Value * 0.55f))
                    .Box(new Vector3(left + 0.02f, 0f, z + 0.02f), new Vector3(right - 0.02f, 0.03f, far - 0.02f));
                card.Paint(attic.Palette.Stone);
                foreach (var nail in (float[])[left + 0.16f, right - 0.16f])
                    if (right - left > 1f)
                        card.Block(nail, 0.03f, z + width * 0.28f, 0.05f, 0.012f, 0.05f)
                            .Block(nail, 0.03f, Math.Min(z + width * 0.72f, far - 0.1f), 0.05f, 0.012f, 0.05f);
            }
        }

        attic.Place("Boards", card, new Vector3(0f, high.y, 0f));
    }

    /// <summary>Adds a wall of the cardboard box, with corrugated edges and taped corners.</summary>
    public static SceneObject CartonWall(this Scenery attic, string name, Vector3 from, Vector3 to, float height)
    {
        var way = to - from;
        var length = way.Length;
        var card = new Card { Fineness = 0.6f }.Paint(Carton).Box(new Vector3(-0.09f, 0f, 0f), new Vector3(0.09f, height, length));
        var waves = (int)(length / 0.16f);
        for (var i = 0; i < waves; i++)
        {
            var z = (i + 0.5f) * length / waves;
            card.Paint(Color.Lerp(Carton, i % 2 == 0 ? Color.White : Color.Black, 0.18f))
                .Box(new Vector3(-0.08f, height, z - 0.05f), new Vector3(0.08f, height + 0.02f, z + 0.05f));
        }

        card.Paint(Tape).Box(new Vector3(-0.1f, height * 0.25f, -0.01f), new Vector3(0.1f, height * 0.25f + 0.3f, Math.Min(0.9f, length)));
        var wall = attic.Place(name, card, from, MathF.Atan2(way.x, way.z) * 180f / MathF.PI);
        attic.Solid(wall, new Vector3(-0.1f, 0f, 0f), new Vector3(0.1f, height, length));
        return wall;
    }

    /// <summary>Adds the bottom of the cardboard box in which the game starts: four flaps with tape over the seam.</summary>
    public static void BoxBottom(this Scenery attic, Vector3 low, Vector3 high)
    {
        var seam = (low.z + high.z) / 2f;
        var card = new Card { Fineness = 0.6f }.Paint(Color.Lerp(Carton, Color.Black, 0.12f))
            .Box(low, new Vector3(high.x, 0.045f, seam - 0.02f)).Paint(Color.Lerp(Carton, Color.Black, 0.06f))
            .Box(new Vector3(low.x, 0f, seam + 0.02f), high with { y = 0.045f });
        card.Paint(Tape).Box(new Vector3(low.x, 0.04f, seam - 0.26f), new Vector3(high.x, 0.052f, seam + 0.26f));
        // A printed arrow that shows which side of the box is up.
        card.Paint(Color.Lerp(Carton, Color.Black, 0.5f)).Box(new Vector3(1f, 0.045f, 2.3f), new Vector3(1.1f, 0.05f, 3.3f))
            .Side(new(0.75f, 0.05f, 3.2f), new(1.05f, 0.05f, 3.65f), new(1.35f, 0.05f, 3.2f));
        attic.Place("Bottom of the box", card, default);
    }

    /// <summary>
    /// Adds the feet of a person who walks past the attic door and stops once. Returns the orders that start the movement.
    /// </summary>
    public static Order[] SomebodyPasses(this Scenery attic, Vector3 door)
    {
        var feet = new SceneObject("Somebody behind the door") { Transform = { Position = door + new Vector3(-3.2f, 0f, 0f) } };
        foreach (var side in (float[])[-0.2f, 0.2f])
        {
            var foot = attic.Place(side < 0f ? "Left foot" : "Right foot",
                new Card { Fineness = 0.5f }.Paint(new Color(0.12f, 0.08f, 0.1f)).Block(0f, 0.02f, -0.02f, 0.34f, 0.2f, 0.04f),
                new Vector3(side, 0f, 0f), 0f, feet.Transform);
            var shade = new SceneObject("Where it falls");
            shade.Transform.SetParent(foot.Transform, keepWorldPlacement: false);
            shade.Transform.LocalPosition = new Vector3(0f, 0f, -1f);
            Cast.Shade(shade, 1.1f);
        }

        var leaves = new SceneObject("Goes on") { Transform = { Position = feet.Transform.Position } };
        feet.Transform.SetParent(leaves.Transform);
        var comes = new Moving(feet, Vector3.Right * 3.4f, there: 2.2f);
        var goes = new Moving(leaves, Vector3.Right * 3f, there: 2f);
        return [comes.Open.After(2.5f), feet.Voice("StepsPass").Play.After(2.6f), goes.Open.After(7.5f)];
    }

    /// <summary>Adds a cobweb to the card mesh. It stands upright above the mesh's current position.</summary>
    public static Card Cobweb(this Card card, Vector2 size)
    {
        card.Paint(new Color(0.86f, 0.88f, 0.96f));
        Vector3 On(int spoke, int ring)
        {
            var (sin, cos) = MathF.SinCos(spoke * MathF.PI / 4f);
            return new Vector3(cos * ring * size.x / 6f, size.y * (0.5f + sin * ring / 6f), 0f);
        }

        for (var spoke = 0; spoke < 8; spoke++)
        {
            card.Beam(On(spoke, 0), On(spoke, 3), 0.02f);
            for (var ring = 1; ring <= 3; ring++) card.Beam(On(spoke, ring), On(spoke + 1, ring), 0.02f);
        }

        return card;
    }

    /// <summary>Adds a cobweb that blocks the hero until he can attack.</summary>
    public static void Cobweb(this Scenery attic, Vector3 at, float width)
    {
        var web = attic.Place("Cobweb", new Card { Fineness = 0.5f }.Cobweb(new Vector2(width, 1.5f)), at, 90f);
        var holds = new SceneObject("Sticky") { Transform = { Position = at } };
        Barriers.Shut(holds, new Vector3(0f, 0.75f, 0f), new Vector3(0.2f, 1.5f, width));
        holds.Add<PlayerAttackDependableCollider>();
        var torn = new Moving(web, Vector3.Down * 0.7f, new Vector3(0f, 0f, 80f), 0.5f);
        attic.Strikeable(new SceneObject("Threads") { Transform = { Position = at } }, Vector3.Up * 0.75f, new Vector3(0.8f, 1.5f, width),
            StrikeEffect2.ParticleDust).Once().Struck.Opens(torn).Then(web.Voice("HitWeb").Play);
    }

    /// <summary>Adds the attic door, taller than the screen, with lamplight shining through the gap below it.</summary>
    public static void AtticDoor(this Scenery attic, Vector3 at, float width)
    {
        var half = width / 2f;
        var (dark, panel) = (Color.Lerp(attic.Palette.Wood, Color.Black, 0.25f), attic.Palette.Wood);
        var card = new Card { Fineness = 0.7f }.Paint(panel).Box(new Vector3(-half, 0.24f, 0f), new Vector3(half, 16f, 0.2f));
        foreach (var x in (float[])[-half * 0.5f, half * 0.5f])
        {
            card.Paint(dark).Box(new Vector3(x - half * 0.36f, 1.1f, -0.04f), new Vector3(x + half * 0.36f, 6f, 0f));
            card.Paint(Color.Lerp(panel, attic.Palette.Path, 0.2f))
                .Box(new Vector3(x - half * 0.28f, 1.4f, -0.09f), new Vector3(x + half * 0.28f, 5.7f, -0.04f));
        }

        foreach (var side in (float[])[-1f, 1f])
            card.Paint(Color.Lerp(attic.Palette.Stone, panel, 0.4f))
                .Box(new Vector3(side * half, 0f, -0.25f), new Vector3(side * (half + 0.7f), 16f, 0.2f));
        card.Shine(new Color(1f, 0.82f, 0.42f)).Box(new Vector3(-half, 0.02f, 0.05f), new Vector3(half, 0.2f, 0.1f));
        attic.Place("Attic door", card, at);

        for (var i = 0; i < 5; i++)
            attic.Light.Lamp(at + new Vector3(-half + width * (i + 0.5f) / 5f, 0.25f, -0.5f), 5.2f, new Color(1f, 0.74f, 0.36f), 0.55f);
    }

    /// <summary>Adds the slanting wall of the roof, with rafters in front of dark blue planks.</summary>
    public static void Rafters(this Scenery attic, Vector3 from, float length, float height)
    {
        var card = new Card { Fineness = 1.2f };
        var (plank, beam) = (Color.Lerp(attic.Palette.Walls[0], attic.Palette.Stone, 0.5f), attic.Palette.Wood);
        var rows = (int)(height / 0.8f);
        for (var i = 0; i < rows; i++)
            card.Paint(Color.Lerp(plank, Color.Black, 0.05f * (i % 3)))
                .Box(new Vector3(0f, i * 0.8f, 0.1f), new Vector3(length, i * 0.8f + 0.77f, 0.2f));
        for (var x = 0.9f; x < length; x += 3.4f)
            card.Paint(beam).Box(new Vector3(x - 0.2f, 0f, -0.22f), new Vector3(x + 0.2f, height, 0.1f));
        attic.Place("Rafters", card, from);
    }

    /// <summary>Adds a round window with the moon, whose light falls on everything in front of it.</summary>
    public static void RoundWindow(this Scenery attic, Vector3 at, float radius)
    {
        var card = new Card { Fineness = 0.8f }.Paint(attic.Palette.Wood);
        Vector2[] Ring(float size, int corners = 20)
        {
            var ring = new Vector2[corners];
            for (var i = 0; i < corners; i++)
                ring[i] = new Vector2(MathF.Sin(i * MathF.Tau / corners), MathF.Cos(i * MathF.Tau / corners)) * size;
            return ring;
        }

        card.Cutout(0.2f, Ring(radius * 1.18f));
        card.Paint(new Color(0.36f, 0.58f, 1f)).At(0f, 0f, -0.03f).Cutout(0.02f, Ring(radius));
        card.Shine(new Color(0.97f, 0.96f, 0.86f)).At(radius * 0.24f, radius * 0.16f, -0.06f).Cutout(0.02f, Ring(radius * 0.5f));
        card.Paint(attic.Palette.Wood).At(0f, 0f, -0.12f)
            .Cutout(0.08f, new(-0.07f, -radius), new(-0.07f, radius), new(0.07f, radius), new(0.07f, -radius));
        card.Cutout(0.08f, new(-radius, -0.07f), new(-radius, 0.07f), new(radius, 0.07f), new(radius, -0.07f));
        attic.Place("Round window", card, at);
    }

    /// <summary>Adds an old trunk. The hero can walk on its lid.</summary>
    public static void Trunk(this Scenery attic, Vector3 low, Vector3 high)
    {
        var (leather, tin) = (Color.Lerp(attic.Palette.Cloth, attic.Palette.Wood, 0.62f), attic.Palette.Gold);
        attic.Floor("Trunk", low, high, leather);
        Vector3 size = high - low, middle = (low + high) * 0.5f;
        var card = new Card { Fineness = 0.5f };
        var chance = Scenery.ChanceOf("Trunk", low);
        for (var i = 0; i < 4; i++)
        {
            var x = low.x + size.x * (i + 0.5f) / 4f;
            card.Paint(Color.Lerp(leather, Color.White, 0.06f + 0.05f * chance.Value))
                .Box(new Vector3(x - size.x / 8f + 0.05f, 0f, low.z + 0.12f), new Vector3(x + size.x / 8f - 0.05f, 0.03f, high.z - 0.12f));
        }

        // Straps over the lid and the front of the trunk, and metal corners.
        foreach (var share in (float[])[0.22f, 0.78f])
        {
            var x = low.x + size.x * share;
            card.Paint(attic.Palette.Wood).Box(new Vector3(x - 0.28f, 0.03f, low.z - 0.04f), new Vector3(x + 0.28f, 0.08f, high.z))
                .Box(new Vector3(x - 0.28f, -size.y, low.z - 0.09f), new Vector3(x + 0.28f, 0.08f, low.z - 0.02f));
            card.Paint(tin).Box(new Vector3(x - 0.36f, -0.9f, low.z - 0.16f), new Vector3(x + 0.36f, -0.4f, low.z - 0.08f));
        }

        foreach (var x in (float[])[low.x + 0.22f, high.x - 0.22f])
            foreach (var z in (float[])[low.z + 0.22f, high.z - 0.22f]) card.Paint(tin).Block(x, 0f, z, 0.5f, 0.07f, 0.5f);
        attic.Place("Trunk lid", card, middle with { x = 0f, y = high.y, z = 0f });
    }

    /// <summary>Adds a row of crayons that marks the edge of the level.</summary>
    public static void CrayonFence(this Scenery attic, Vector3 from, float length)
    {
        const float one = 4.3f, thick = 0.17f;
        Color[] colors = [attic.Palette.Cloth, attic.Palette.Leaves, attic.Palette.Gold, attic.Palette.Foam];
        var chance = Scenery.ChanceOf("CrayonFence", from);
        for (var i = 0; i * one < length; i++)
        {
            var color = colors[i % colors.Length];
            var card = new Card { Fineness = 0.4f }.At(default, Quaternion.Euler(0f, 0f, -90f)).Paint(color)
                .Cone(8, thick * 0.3f, thick * 0.9f, 0f, 0.34f).Paint(Color.Lerp(color, Chalk, 0.25f)).Cone(8, thick, thick, 0.34f, 3.9f)
                .Paint(Color.Lerp(color, Color.Black, 0.35f)).Cone(8, thick * 1.02f, thick * 1.02f, 0.6f, 0.78f)
                .Cone(8, thick * 1.02f, thick * 1.02f, 3.5f, 3.68f);
            attic.Place($"Crayon {i + 1}", card, from + new Vector3(i * one, thick, chance.Range(-0.1f, 0.1f)), chance.Range(-3f, 3f));
        }
    }

    /// <summary>Draws a dashed square in crayon, which marks where an object has to be moved.</summary>
    public static void CrayonSquare(this Scenery attic, Vector3 low, Vector3 high)
    {
        var card = new Card { Fineness = 0.4f }.Paint(Chalk);
        void Dashes(Vector3 from, Vector3 to)
        {
            var way = to - from;
            var count = Math.Max(2, (int)(way.Length / 0.42f));
            var aside = Vector3.Cross(Vector3.Up, way.Normalized) * 0.045f;
            for (var i = 0; i < count; i++)
            {
                Vector3 a = from + way * (i / (float)count), b = from + way * ((i + 0.6f) / count);
                card.Side(a - aside, b - aside, b + aside, a + aside);
            }
        }

        float y = 0.042f;
        Vector3 a = new(low.x, y, low.z), b = new(low.x, y, high.z), c = new(high.x, y, high.z), d = new(high.x, y, low.z);
        Dashes(a, b);
        Dashes(b, c);
        Dashes(c, d);
        Dashes(d, a);
        attic.Place("Crayon square", card, new Vector3(0f, high.y, 0f));
    }

    /// <summary>Adds the album with sixteen empty picture frames. A red thread hangs out.</summary>
    public static void EmptyAlbum(this Scenery attic, Vector3 at, float degrees)
    {
        var card = new Card { Fineness = 0.5f }.Paint(Color.Lerp(attic.Palette.Cloth, attic.Palette.Wood, 0.4f))
            .Block(0f, 0f, 0f, 4.4f, 0.14f, 2.7f);
        foreach (var side in (float[])[-1f, 1f])
        {
            card.Paint(Color.Lerp(attic.Palette.Path, Color.White, 0.35f)).Block(side * 1.06f, 0.14f, 0f, 2.05f, 0.12f, 2.45f);
            for (var i = 0; i < 8; i++)
            {
                float x = side * 1.06f + (i % 2 - 0.5f) * 0.92f, z = (i / 2 - 1.5f) * 0.58f;
                card.Paint(Color.Lerp(attic.Palette.Path, Color.White, 0.7f)).Block(x, 0.26f, z, 0.68f, 0.008f, 0.42f);
            }
        }

        card.Paint(new Color(0.86f, 0.16f, 0.16f));
        for (var i = 0; i < 7; i++)
            card.Beam(new Vector3(2.1f + i * 0.22f, 0.22f - i * 0.03f, -0.4f - MathF.Sin(i * 1.3f) * 0.12f),
                new Vector3(2.32f + i * 0.22f, 0.19f - i * 0.03f, -0.4f - MathF.Sin((i + 1) * 1.3f) * 0.12f), 0.05f);
        attic.Place("Empty album", card, at, degrees);
    }

    /// <summary>Returns a closed book that lies on its side, with its pages towards the camera.</summary>
    public static Card Book(Scenery attic, Color cover, Vector3 size)
    {
        var half = size * 0.5f;
        var card = new Card { Fineness = 0.5f }.Paint(cover).Box(new Vector3(-half.x, 0f, -half.z), new Vector3(half.x, 0.09f, half.z));
        card.Paint(Color.Lerp(attic.Palette.Path, Color.White, 0.5f))
            .Box(new Vector3(-half.x + 0.09f, 0.09f, -half.z + 0.07f), new Vector3(half.x - 0.02f, size.y - 0.09f, half.z - 0.07f));
        for (var y = 0.18f; y < size.y - 0.14f; y += 0.11f)
            card.Paint(Color.Lerp(attic.Palette.Path, attic.Palette.Wood, 0.25f))
                .Box(new Vector3(-half.x + 0.1f, y, -half.z + 0.055f), new Vector3(half.x - 0.02f, y + 0.02f, -half.z + 0.08f));
        card.Paint(cover).Box(new Vector3(-half.x, size.y - 0.09f, -half.z), new Vector3(half.x, size.y, half.z))
            .Box(new Vector3(-half.x, 0f, -half.z), new Vector3(-half.x + 0.1f, size.y, half.z));
        card.Paint(attic.Palette.Gold)
            .Box(new Vector3(-half.x * 0.6f, size.y, -half.z * 0.55f), new Vector3(half.x * 0.6f, size.y + 0.012f, -half.z * 0.42f))
            .Box(new Vector3(-half.x * 0.6f, size.y, half.z * 0.42f), new Vector3(half.x * 0.6f, size.y + 0.012f, half.z * 0.55f));
        return card;
    }

    /// <summary>Adds a pincushion with needles around the sword.</summary>
    public static void Pincushion(this Scenery attic, Vector3 at)
    {
        var card = new Card { Fineness = 0.4f };
        (float Radius, float High)[] rings = [(0.62f, 0f), (0.80f, 0.22f), (0.62f, 0.44f), (0.2f, 0.52f)];
        for (var i = 0; i + 1 < rings.Length; i++)
            card.Paint(Color.Lerp(attic.Palette.Cloth, Color.White, 0.08f * i))
                .Cone(12, rings[i].Radius, rings[i + 1].Radius, rings[i].High, rings[i + 1].High, i * 15f, 0.06f);
        Color[] heads = [attic.Palette.Gold, Chalk, attic.Palette.Foam];
        for (var i = 0; i < 6; i++)
        {
            var angle = i * 1.1f + 0.5f;
            Vector3 foot = new(MathF.Sin(angle) * 0.4f, 0.4f, MathF.Cos(angle) * 0.4f),
                top = foot + new Vector3(MathF.Sin(angle) * 0.2f, 0.75f, MathF.Cos(angle) * 0.2f);
            card.Paint(attic.Palette.Stone).Beam(foot, top, 0.03f).Paint(heads[i % 3]).At(top.x, top.y, top.z)
                .Cone(6, 0.05f, 0.08f, 0f, 0.05f).Cone(6, 0.08f, 0f, 0.05f, 0.13f).At(0f, 0f, 0f);
        }

        var cushion = attic.Place("Pincushion", card, at);
        attic.Solid(cushion, new Vector3(-0.55f, 0f, -0.55f), new Vector3(0.55f, 0.6f, 0.55f));
        attic.Light.Shade(at, 1.2f);
    }

    /// <summary>
    /// Adds the toy theatre seen from behind: bare wood, numbers in pencil, ropes over pulleys, and warm light in the gap of the curtain.
    /// The main menu shows the same side of the theatre.
    /// </summary>
    public static void TheatreBack(this Scenery attic, Vector3 from, float length, float doorway, float gap)
    {
        var bare = Color.Lerp(attic.Palette.Path, attic.Palette.Wood, 0.35f);
        const float high = 6.5f;
        var card = new Card { Fineness = 0.7f };
        // The unpainted backs of the scenery on both sides of the stage door.
        foreach (var (left, right) in ((float, float)[])[(0f, doorway - 0.9f), (doorway + 0.9f, length)])
        {
            for (var x = left; x < right - 0.05f; x += 2.1f)
            {
                var end = Math.Min(x + 2.04f, right);
                card.Paint(Color.Lerp(bare, Color.White, 0.05f * ((int)(x * 3f) % 3)))
                    .Box(new Vector3(x, 0f, 0f), new Vector3(end, high, 0.12f));
                // These beams are flatter than the curtain, which hangs in front of them.
                card.Paint(Color.Lerp(bare, attic.Palette.Wood, 0.5f))
                    .Box(new Vector3(x + 0.1f, 0f, -0.08f), new Vector3(x + 0.26f, high, 0f))
                    .Beam(new Vector3(x + 0.2f, 0.4f, -0.02f), new Vector3(end - 0.1f, 2.7f, -0.02f), 0.1f);
            }
        }

        card.Paint(bare).Box(new Vector3(doorway - 0.9f, 2.5f, 0f), new Vector3(doorway + 0.9f, high, 0.12f));
        // Light from the stage at the end of the passage behind the stage door.
        card.Shine(new Color(1f, 0.78f, 0.40f)).Box(new Vector3(doorway - 1.2f, 0f, 2f), new Vector3(doorway + 1.2f, 2.4f, 2.05f));
        // The theatre's red curtain, with warm light in its gap.
        card.Shine(new Color(1f, 0.78f, 0.40f)).Box(new Vector3(gap - 0.16f, 0f, -0.09f), new Vector3(gap + 0.16f, high, 0f));
        foreach (var side in (float[])[-1f, 1f])
            for (var i = 0; i < 4; i++)
                card.Paint(Color.Lerp(attic.Palette.Cloth, Color.Black, 0.12f * (i % 2)))
                    .Box(new Vector3(gap + side * (0.16f + i * 0.22f), 0f, -0.1f - 0.05f * (i % 2)),
                        new Vector3(gap + side * (0.38f + i * 0.22f), high, -0.02f));
        // Ropes with weights on the theatre's back.
        for (var i = 0; i < 5; i++)
        {
            float x = 1.2f + i * 1.55f, down = 1.2f + 0.5f * (i % 3);
            if (MathF.Abs(x - doorway) < 1.2f || MathF.Abs(x - gap) < 1.1f) continue;
            card.Paint(attic.Palette.Path).Beam(new Vector3(x, down, -0.3f), new Vector3(x, high, -0.3f), 0.045f).Paint(attic.Palette.Stone)
                .Block(x, down - 0.5f, -0.3f, 0.26f, 0.5f, 0.26f);
        }

        attic.Place("Back of the theatre", card, from);
        attic.Light.Lamp(from + new Vector3(gap, 1f, -0.7f), 4.4f, new Color(1f, 0.72f, 0.36f), 1f);
        attic.Light.Lamp(from + new Vector3(doorway, 1f, -0.6f), 3f, new Color(1f, 0.72f, 0.36f), 0.6f);
    }

    /// <summary>Adds a tin of old toys that lies on its side, open towards the camera.</summary>
    public static void Tin(this Scenery attic, Vector3 at, float degrees)
    {
        var card = new Card { Fineness = 0.6f };
        card.At(new Vector3(0f, 1.05f, -1.1f), Quaternion.Euler(90f, 0f, 0f)).Paint(attic.Palette.Stone)
            .Cone(14, 1.1f, 1.1f, 0f, 2.2f, 12f);
        card.Paint(attic.Palette.Cloth).Cone(14, 1.13f, 1.13f, 0.5f, 1.7f, 12f);
        var tin = attic.Place("Tin of first tries", card, at, degrees);
        attic.Solid(tin, new Vector3(-1.1f, 0f, -1.1f), new Vector3(1.1f, 2f, 1.1f));
        attic.Light.Shade(at, 2f);
    }
}
