/*
 * Builds the town square in code and runs its opening scene. Build creates the scenery first, and
 * each of its steps adds to the shared field town until Finish ends the work. Walker and Eye
 * return the components Stroll and Opening, and Build and Stage fill in the references these need
 * before they start. From then on Stroll steers the hero through his animation, Opening moves
 * curtain, title and camera by the time since its start and follows the hero, and Nodding moves
 * the musicians in time with the band's music.
 */
using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>The town square at dusk: where the game begins. The curtain opens, the name hangs on its strings, and the hero takes a walk.</summary>
public sealed class W00L00 : Level
{
    /// <summary>
    /// Terrace is the height of the upper ground. Pitch tilts the camera in Opening and is also
    /// given to the backdrop, so the two stay matched. Lean tilts the title, and its strings are
    /// turned back by the same angle.
    /// </summary>
    private const float Terrace = 0.8f, Pitch = 36f, Lean = 28f;

    private Scenery town = null!;

    public override string Name => "W00_L00";

    /// <summary>
    /// The order matters: the other steps use town, the opening needs the hero and the parts that
    /// Stage makes, and cards may still gain shapes until Finish. Opening and Stroll mean the
    /// classes nested in this level, which hide those of the same names in the namespace.
    /// </summary>
    public override void Build()
    {
        town = new Scenery(Palette.Dusk, Walkable);
        PaintedSky.Hang(town.Palette);
        Distance();
        Ground();
        Crossings();
        Town();
        Square();
        Band();
        var hero = Walker();
        Leaves();
        var opening = Eye();
        opening.hero = hero;
        Stage(opening);
        town.Finish();
    }

    private void Distance()
    {
        // The hills read sky[1] to sky[3], so the palette's sky needs at least four colours. The
        // three rows come nearer from z 13 to 9, and the nearest takes part of its colour from the
        // leaves.
        var sky = town.Palette.Sky;
        town.Backdrop(new Vector3(0f, 0f, 34f), Pitch);
        town.Moon(new Vector3(9.1f, 3.3f, 10.6f), 1.45f, new Color(1f, 0.90f, 0.66f));
        town.Hills(new Vector3(2f, -2.0f, 13f), 46f, 4.0f, Color.Lerp(sky[2], sky[1], 0.35f), 4);
        town.Hills(new Vector3(-3f, -1.2f, 11f), 46f, 3.6f, Color.Lerp(sky[3], sky[2], 0.45f), 9);
        town.Hills(new Vector3(0f, -0.3f, 9f), 46f, 2.9f, Color.Lerp(town.Palette.Leaves, sky[3], 0.55f), 2, firs: true);
        town.Cloud(new Vector3(-8.9f, 2.3f, 11.5f), 3.8f, Color.Lerp(sky[1], sky[2], 0.2f));
        town.Cloud(new Vector3(11.6f, 2.9f, 10.2f), 3.0f, Color.Lerp(sky[1], sky[2], 0.4f));
        foreach (var (x, y) in ((float, float)[])[(-10.4f, 3.7f), (-8.2f, 4.2f), (-6.9f, 3.4f), (6.9f, 4.0f), (11.0f, 4.1f)]) town.Star(new Vector3(x, y, 11.2f), 0.26f);
    }

    private void Ground()
    {
        var palette = town.Palette;
        town.Floor("Square", new Vector3(-14f, -3f, -5.9f), new Vector3(14f, 0f, -1f), palette.Ground);
        town.Floor("Terrace", new Vector3(-14f, -1f, 1.4f), new Vector3(14f, Terrace, 9f), palette.Ground);
        // The water reaches 0.1 under the floors on both sides, which end at z -1 and 1.4, so no
        // gap shows along the banks.
        town.Water(new Vector3(-14f, -1f, -1.1f), new Vector3(14f, -0.42f, 1.5f), 6);
        town.Walk("Square", -8.6f, -5.4f, 8.6f, -1.35f, 0f);
        town.Walk("Terrace", -8.4f, 1.75f, 8.4f, 3.9f, Terrace);

        town.Rosette(new Vector3(0f, 0f, -3.35f), 1.75f, palette.Path, palette.PathAccent);
        town.Paving(new Vector3(-8.2f, 0f, -3.95f), new Vector3(-1.95f, 0f, -2.45f), 0.36f, palette.Path, palette.PathAccent, 0.9f);
        town.Paving(new Vector3(1.95f, 0f, -3.95f), new Vector3(8.2f, 0f, -2.45f), 0.36f, palette.Path, palette.PathAccent, 0.9f);
        town.Paving(new Vector3(2.95f, 0f, -2.4f), new Vector3(4.25f, 0f, -1.02f), 0.34f, palette.Path, palette.PathAccent);
        town.Paving(new Vector3(-4.9f, 0f, -2.4f), new Vector3(-3.5f, 0f, -1.02f), 0.34f, palette.Path, palette.PathAccent);
        town.Paving(new Vector3(-9.5f, 0f, 2.0f) + Vector3.Up * Terrace, new Vector3(9.5f, Terrace, 3.9f), 0.38f, palette.Path, palette.PathAccent, 1.4f);

        // Short paths at the x of the two crossings. They join the bridge heads to the long strip
        // of paving, which begins at z 2.
        foreach (var x in (float[])[-4.2f, 3.6f]) town.Paving(new Vector3(x - 0.66f, Terrace, 1.42f), new Vector3(x + 0.66f, Terrace, 1.98f), 0.28f, palette.Path, palette.PathAccent);

        // The quay: stones in the wall that one sees across the water.
        foreach (var (left, right) in ((float, float)[])[(-14f, -5.05f), (-3.35f, 2.75f), (4.45f, 14f)])
            town.Wall("Quay", new Vector3(left, -0.6f, 1.42f), new Vector3(right, -0.6f, 1.42f), Terrace + 0.62f, 0.12f);
    }

    private void Crossings()
    {
        // This crossing climbs from the square to the height of the terrace by z 0.1 and goes on
        // level to z 1.4. The other one, at x -4.2, slopes all the way.
        town.Steps("Steps", new Vector3(3.6f, 0f, -1f), new Vector3(3.6f, Terrace, 0.1f), 1.5f, 4);
        town.Bridge("Upper bridge", new Vector3(3.6f, Terrace, 0.1f), new Vector3(3.6f, Terrace, 1.4f), 1.5f);
        town.Bridge("Lower bridge", new Vector3(-4.2f, Terrace, 1.4f), new Vector3(-4.2f, 0f, -1f), 1.5f);
        // The walkable areas of the square and terrace end at z -1.35 and 1.75, but the crossings
        // begin at z -1 and end at 1.4. These four strips fill the gaps of 0.35; without them the
        // areas and the crossings would not touch.
        town.Walk("Foot of the steps", 3.15f, -1.35f, 4.05f, -1f, 0f);
        town.Walk("Head of the bridge", 3.15f, 1.4f, 4.05f, 1.75f, Terrace);
        town.Walk("Foot of the lower bridge", -4.65f, -1.35f, -3.75f, -1f, 0f);
        town.Walk("Head of the lower bridge", -4.65f, 1.4f, -3.75f, 1.75f, Terrace);
    }

    private void Town()
    {
        // The houses stand at this depth or up to 0.5 behind it, so their fronts do not form a
        // straight line. The firs at z 7 show through the gaps between them.
        const float row = 4.9f;
        town.House("Bakery", new Vector3(-9.4f, Terrace, row), 8f, new Vector3(2.3f, 1.6f, 1.9f), 1);
        town.House("Inn", new Vector3(-6.5f, Terrace, row + 0.3f), 0f, new Vector3(2.6f, 2.3f, 2f), 0);
        town.House("Smithy", new Vector3(-3.6f, Terrace, row), -4f, new Vector3(2.1f, 1.5f, 1.8f), 2);
        town.House("Town hall", new Vector3(-0.7f, Terrace, row + 0.5f), 0f, new Vector3(2.5f, 2.5f, 2f), 3);
        town.House("Tailor", new Vector3(2.3f, Terrace, row), 5f, new Vector3(2.2f, 1.7f, 1.8f), 1);
        town.House("Bookshop", new Vector3(5.0f, Terrace, row + 0.2f), -3f, new Vector3(2.1f, 2.2f, 1.9f), 2);
        // Both columns of smoke are placed by hand, over the inn and the tailor. If one of these
        // houses moves, its smoke must be moved as well.
        town.Smoke(new Vector3(-5.85f, Terrace + 3.85f, row + 0.7f));
        town.Smoke(new Vector3(2.85f, Terrace + 3.1f, row + 0.4f));
        town.Mill("Mill", new Vector3(8.3f, Terrace, row + 0.2f), -8f, 1.15f, 0);
        foreach (var (x, size) in ((float, float)[])[(-11.2f, 1.5f), (-8.0f, 1.25f), (-5.0f, 1.2f), (-2.4f, 1.35f), (0.9f, 1.3f), (3.7f, 1.4f), (6.6f, 1.3f), (10.2f, 1.3f)]) town.Fir(new Vector3(x, Terrace, 7.0f), size);
        town.Fir(new Vector3(-11.4f, Terrace, 4.6f), 1.3f);
        town.Fir(new Vector3(10.9f, Terrace, 4.4f), 1.2f);
        town.Fir(new Vector3(12.2f, Terrace, 5.4f), 1.5f);
        // High enough for the pennants to pass over everybody's head.
        float[] posts = [-7.9f, -2.0f, 1.6f, 6.4f];
        foreach (var x in posts) town.Lantern(new Vector3(x, Terrace, 2f), 2.1f);
        // Each garland joins a post to the next one, so four posts carry three garlands.
        for (var i = 0; i + 1 < posts.Length; i++) town.Garland(new Vector3(posts[i], Terrace + 2.8f, 2f), new Vector3(posts[i + 1], Terrace + 2.8f, 2f), 0.24f);
        town.Bush(new Vector3(-5.1f, Terrace, 4.4f), 0.8f);
        town.Bush(new Vector3(0.9f, Terrace, 4.5f), 0.8f, town.Palette.Blossom);
        town.Bush(new Vector3(3.7f, Terrace, 4.4f), 0.75f);
    }

    private void Square()
    {
        town.Tree(new Vector3(-9.6f, 0f, -2.2f), 1.15f, town.Palette.LeavesAccent);
        town.Tree(new Vector3(9.7f, 0f, -2.5f), 1.2f, Color.Lerp(town.Palette.LeavesAccent, town.Palette.Gold, 0.5f));
        town.Fir(new Vector3(-11.4f, 0f, -3.4f), 1.1f);
        town.Fir(new Vector3(11.6f, 0f, -3.6f), 1.2f);
        town.Lantern(new Vector3(2.4f, 0f, -1.6f));
        town.Lantern(new Vector3(-2.6f, 0f, -1.6f));
        town.Lantern(new Vector3(7.4f, 0f, -1.7f));
        town.Bush(new Vector3(5.4f, 0f, -1.5f), 0.85f, town.Palette.Blossom);
        town.Bush(new Vector3(-0.9f, 0f, -1.35f), 0.7f);
        town.Bush(new Vector3(0.2f, 0f, -1.3f), 0.85f, town.Palette.Blossom);
        // The boats lie at y -0.4, just above the surface of the water at -0.42.
        town.Boat(new Vector3(-0.6f, -0.4f, 0.25f), 12f, 0.62f, Color.Lerp(town.Palette.Cloth, town.Palette.Path, 0.15f));
        town.Boat(new Vector3(7.2f, -0.4f, 0.1f), -14f, 0.5f, town.Palette.Path);
        town.Grass(new Vector3(-8.5f, 0f, -2.35f), new Vector3(-5.1f, 0f, -1.15f), 26);
        town.Grass(new Vector3(-3.3f, 0f, -1.9f), new Vector3(2.8f, 0f, -1.1f), 30);
        town.Grass(new Vector3(4.5f, 0f, -2.3f), new Vector3(9.5f, 0f, -1.1f), 36);
        town.Grass(new Vector3(2f, 0f, -5.3f), new Vector3(10.5f, 0f, -4.1f), 60);
        town.Grass(new Vector3(-10.5f, 0f, -5.3f), new Vector3(-2f, 0f, -4.6f), 50);
        // These two strips of grass line the terrace paving, which lies between z 2 and 3.9.
        town.Grass(new Vector3(-10f, Terrace, 3.95f), new Vector3(10f, Terrace, 4.3f), 60);
        town.Grass(new Vector3(-10f, Terrace, 1.6f), new Vector3(10f, Terrace, 1.95f), 50);
        town.Flowers(new Vector3(8.2f, 0f, -4.4f), 0.8f, 16);
        town.Flowers(new Vector3(-3.1f, 0f, -4.6f), 0.6f, 10);
        town.Flowers(new Vector3(3.4f, 0f, -4.7f), 0.7f, 12);
    }

    private void Band()
    {
        var palette = town.Palette;
        var at = new Vector3(-6.7f, 0f, -3.0f);
        var stand = town.Place("Bandstand", new Card { Fineness = 0.5f }
            .Paint(palette.Cloth).Cone(12, 1.55f, 1.5f, 0f, 0.22f)
            .Paint(palette.Gold).Cone(12, 1.58f, 1.58f, 0.2f, 0.27f)
            .Paint(palette.Wood).Cone(12, 1.45f, 1.45f, 0.26f, 0.29f), at);
        town.Solid(stand, new Vector3(-1.3f, 0f, -1.3f), new Vector3(1.3f, 0.3f, 1.3f));
        town.Light.Shade(at, 2.3f);
        town.Light.Lamp(at + new Vector3(0f, 1.6f, -0.6f), 3.2f, palette.Lamp, 1f);

        Notes(at + new Vector3(0f, 1.5f, 0.2f));
        // All three musicians share this band. Their last argument is the beat of the bar, 0 to 2,
        // on which each hops highest.
        var music = Sounds.Square.MakeBand(stand);
        // Musician has already placed the card it returns, and the shapes of the instrument are
        // added afterwards. This relies on a placed card still taking shapes before town.Finish.
        // The musicians stand at 0.28, a little below the platform's top at 0.29, so no gap shows
        // under them.
        Musician(at + new Vector3(-0.75f, 0.28f, 0.2f), 20f, palette.Roofs[1], music, 0).Paint(palette.Gold).At(new Vector3(0.1f, 0.55f, -0.25f), Quaternion.Euler(-60f, 10f, 0f)).Cone(8, 0.05f, 0.28f, 0f, 0.55f);
        Musician(at + new Vector3(0.1f, 0.28f, 0.45f), 0f, palette.Roofs[2], music, 1).Paint(palette.Cloth).At(0f, 0.02f, -0.42f).Cone(10, 0.27f, 0.27f, 0f, 0.42f).Paint(palette.Path).Cone(10, 0.28f, 0.28f, 0.40f, 0.45f);
        Musician(at + new Vector3(0.85f, 0.28f, 0.05f), -25f, palette.Roofs[3], music, 2).Paint(palette.LeavesAccent).At(new Vector3(0.05f, 0.05f, -0.3f), Quaternion.Euler(-8f, 0f, 8f)).Cutout(0.1f, new(-0.2f, 0.05f), new(-0.2f, 0.25f), new(-0.1f, 0.5f), new(0.1f, 0.5f), new(0.2f, 0.25f), new(0.2f, 0.05f)).Paint(palette.Wood).Block(0f, 0.5f, 0.05f, 0.06f, 0.45f, 0.05f);
    }

    /// <summary>Notes that rise from the bandstand while it plays.</summary>
    private void Notes(Vector3 at)
    {
        // At 1.8 notes a second that live 3.4 seconds, about six are in the air at once, well
        // under the limit of 12. Each rises about 1.9 metres.
        var notes = new SceneObject("Notes").Add<ParticleSystem>();
        notes.Transform.Position = at;
        notes.Transform.Rotation = Quaternion.Euler(-90f, 0f, 0f);
        (notes.Shape, notes.EmissionRate, notes.MaxParticles) = (ParticleShape.Cone(22f, 0.7f), 1.8f, 12);
        (notes.StartLifetime, notes.StartSpeed, notes.StartSize) = (3.4f, 0.55f, new ParticleNumber(0.40f, 0.52f));
        (notes.StartRotation, notes.AngularVelocity) = (new ParticleNumber(-14f, 14f), new ParticleNumber(-10f, 10f));
        notes.SizeOverLifetime = new Curve(new CurveKey(0f, 0f), new CurveKey(0.12f, 1f), new CurveKey(0.8f, 0.9f), new CurveKey(1f, 0f));
        notes.StartColor = new ParticleColor(town.Palette.Gold, Color.Lerp(town.Palette.Path, Color.White, 0.6f));
        notes.Renderer.SharedMaterial = CutPaper.Material("Note", static (x, y) =>
        {
            // Head, stem and flag.
            float headX = (x + 0.22f) / 0.36f, headY = (y + 0.6f - 0.25f * (x + 0.22f)) / 0.27f;
            // Each part is positive inside its outline, zero on the edge and negative outside. The
            // head is a slanted ellipse around (-0.22, -0.6); the factor 0.3 brings its values
            // near the scale of the other two parts.
            var head = 0.3f * (1f - MathF.Sqrt(headX * headX + headY * headY));
            // Min keeps only what lies within all the limits, here a bar from x 0.005 to 0.155 and
            // y -0.6 to 0.85.
            var stem = Math.Min(0.075f - MathF.Abs(x - 0.08f), Math.Min(y + 0.6f, 0.85f - y));
            var flag = Math.Min(Math.Min(x - 0.02f, 0.55f - x), 0.16f - MathF.Abs(y - 0.70f + 0.75f * x));
            // Max joins the parts. At (0.08, 0) the head gives about -0.34, the flag -0.48 and the
            // stem 0.075, so the point belongs to the note.
            return Math.Max(head, Math.Max(stem, flag));
        });
    }

    private Card Musician(Vector3 at, float degrees, Color coat, Band music, int beat)
    {
        var palette = town.Palette;
        var card = new Card { Fineness = 0.5f }
            .Paint(coat).Cone(7, 0.30f, 0.15f, 0f, 0.62f)
            .Paint(palette.Path).Cone(7, 0.15f, 0.19f, 0.62f, 0.80f).Cone(7, 0.19f, 0.12f, 0.80f, 0.98f)
            .Paint(palette.Roofs[1]).Block(-0.07f, 0.80f, -0.18f, 0.045f, 0.06f, 0.04f).Block(0.07f, 0.80f, -0.18f, 0.045f, 0.06f, 0.04f)
            .Paint(palette.Cloth).Cone(8, 0.27f, 0.25f, 0.93f, 0.97f).Cone(7, 0.15f, 0.13f, 0.97f, 1.18f);
        // Nodding is added after the musician has been placed, because it remembers the position
        // it finds when it is created.
        var nodding = town.Place("Musician", card, at, degrees).Add<Nodding>();
        (nodding.music, nodding.beat) = (music, beat);
        // The card is returned instead of the object so that Band can add an instrument to the
        // same figure.
        return card;
    }

    private Stroll Walker()
    {
        var hero = Hero.Build();
        hero.Object.Transform.Position = new Vector3(0f, 0f, -5.1f);
        hero.Object.Transform.Rotation = Quaternion.Euler(0f, 180f, 0f);
        // The skin needs the layer too: the shadow's projector ignores this layer, which keeps the
        // shadow off the hero himself.
        hero.Object.Layer = Layers.Player;
        hero.Skin.Object.Layer = Layers.Player;
        // The agent only finds the way. Stroll turns and moves the hero, and reports each new
        // position back to the agent.
        var agent = hero.Object.Add<NavigationAgent>();
        (agent.MovesObject, agent.TurnsObject, agent.Radius) = (false, false, 0.3f);

        // The projector hangs 1 metre above his feet and looks down 1.5 metres, so the shadow
        // still reaches ground up to 0.5 below him.
        var shadow = new SceneObject("Shadow").Add<Projector>();
        shadow.Transform.SetParent(hero.Object.Transform, keepWorldPlacement: false);
        shadow.Transform.LocalPosition = new Vector3(0f, 1f, 0f);
        shadow.Transform.LocalRotation = Quaternion.Euler(90f, 0f, 0f);
        shadow.Material = new Material("Level/Shadow") { Name = "Shadow" };
        (shadow.OrthographicSize, shadow.Far, shadow.IgnoredLayers) = (0.62f, 1.5f, 1 << Layers.Player);

        var stroll = hero.Object.Add<Stroll>();
        (stroll.feet, stroll.onGround, stroll.onWood) = (hero.Object.Add<AudioSource>(), Sounds.StepCard, Sounds.StepWood);
        stroll.feet.Group = Mixing.SFX;
        // A round trip: up the steps, over the upper bridge, along the terrace and back over the
        // lower bridge. Stop 3 is the one where he rests. Stop 4 is half way down the sloping
        // bridge, hence its height of 0.4, half of Terrace.
        stroll.stops =
        [
            new(3.6f, 0f, -2.0f), new(3.6f, Terrace, 0.8f), new(1.8f, Terrace, 2.55f), new(-4.2f, Terrace, 2.5f),
            new(-4.2f, 0.4f, 0.2f), new(-3.6f, 0f, -2.6f), new(0f, 0f, -4.4f),
        ];
        return stroll;
    }

    private void Leaves()
    {
        // At 7 leaves a second that live 9 seconds, about 63 are in the air, below the limit of
        // 90. If the rate or lifetime grows, the limit must grow with it.
        var leaves = new SceneObject("Leaves").Add<ParticleSystem>();
        leaves.Transform.Position = new Vector3(0f, 5f, 0f);
        leaves.Transform.Rotation = Quaternion.Euler(80f, 90f, 0f);
        leaves.Shape = ParticleShape.Box(new Vector3(12f, 26f, 1f));
        leaves.EmissionRate = 7f;
        leaves.MaxParticles = 90;
        leaves.StartLifetime = 9f;
        leaves.StartSpeed = new ParticleNumber(0.5f, 0.9f);
        leaves.StartSize = new ParticleNumber(0.14f, 0.26f);
        leaves.StartRotation = new ParticleNumber(0f, 360f);
        leaves.AngularVelocity = new ParticleNumber(-90f, 90f);
        leaves.StartColor = new ParticleColor(town.Palette.LeavesAccent, town.Palette.Gold);
        // A leaf with pointed ends: its half width is 0.52 at y 0 and shrinks to nothing at y -1
        // and 1.
        leaves.Renderer.SharedMaterial = CutPaper.Material("Leaf", static (x, y) => 0.52f * (1f - y * y) - MathF.Abs(x));
    }

    private Opening Eye()
    {
        // The size given here lasts only until Opening starts and sets its own, and Opening also
        // places the camera. Near and Far must enclose the 42 metres that Opening keeps between
        // the camera and the point it looks at.
        var camera = new SceneObject("Camera") { Tag = "MainCamera" }.Add<Camera>();
        (camera.Orthographic, camera.OrthographicSize, camera.Near, camera.Far) = (true, 6.6f, 1f, 90f);
        camera.ClearColor = town.Palette.Sky[^1];
        camera.Object.Add<PostLayer>().AntiAliasing = AntiAliasing.Smaa;
        camera.Object.Add<AudioListener>();

        var profile = DataAsset.Create<PostProfile>();
        var glow = profile.Add<VimbrelPostGlow>();
        glow.enabled.Override(true);
        glow.intensity.Override(3f);
        var rim = profile.Add<VimbrelPostVignette>();
        rim.enabled.Override(true);
        rim.vignetteTexture.Override(Rim());
        rim.mainColor.Override(new Color(0.10f, 0.05f, 0.20f));
        new SceneObject("Volume").Add<PostVolume>().Profile = profile;
        return camera.Object.Add<Opening>();
    }

    /// <summary>Clear in the middle, denser towards the corners.</summary>
    private static Texture2D Rim()
    {
        const int size = 64;
        var picture = new Texture2D(size, size) { Name = "Rim", Wrap = TextureWrap.Clamp };
        for (var y = 0; y < size; y++)
        {
            for (var x = 0; x < size; x++)
            {
                float u = (x + 0.5f) / size * 2f - 1f, v = (y + 0.5f) / size * 2f - 1f;
                // Nothing up to 0.75 from the centre, then rising with the square. The middle of a
                // side gets an alpha of about 0.08 and a corner about 0.63. The half pixel added
                // above samples pixel centres, which keeps the picture symmetrical.
                var away = Math.Clamp((MathF.Sqrt(u * u + v * v) - 0.75f) / 0.7f, 0f, 1f);
                picture.SetPixel(x, y, new Color(1f, 1f, 1f, away * away * 0.75f));
            }
        }

        return picture;
    }

    /// <summary>Curtain, footlights and the name in paper letters.</summary>
    private void Stage(Opening opening)
    {
        var palette = town.Palette;
        opening.left = Curtain(-1f);
        opening.right = Curtain(1f);
        opening.rings = opening.Object.Add<AudioSource>();
        (opening.rings.Clip, opening.rings.Group) = (Sounds.Curtain[0], Mixing.SFX);

        var lip = new Card { Fineness = 0.5f }.Paint(palette.Gold).Box(new Vector3(-14f, -0.14f, -6.0f), new Vector3(14f, 0.05f, -5.86f));
        // The panels alternate in colour. For a negative odd i the remainder is -1, so the test is
        // for 0 and not for 1.
        for (var i = -14; i < 14; i++) lip.Paint(i % 2 == 0 ? palette.Cloth : Color.Lerp(palette.Cloth, Color.Black, 0.3f)).Box(new Vector3(i, -3f, -5.97f), new Vector3(i + 1f, -0.14f, -5.88f));
        for (var i = -5; i <= 5; i++)
        {
            // Shells that throw the light of the ramp onto the stage.
            lip.At(i * 2f, 0.04f, -5.9f).Paint(palette.Gold).Cutout(0.05f, new(-0.26f, 0f), new(-0.2f, 0.2f), new(0f, 0.3f), new(0.2f, 0.2f), new(0.26f, 0f));
            lip.Shine(palette.Window).At(i * 2f, 0.05f, -5.72f).Cone(6, 0.13f, 0.16f, 0.1f, 0.34f).At(0f, 0f, 0f);
            town.Light.Lamp(new Vector3(i * 2f, 0.5f, -5.5f), 1.8f, palette.Lamp, 0.9f);
        }

        town.Place("Ramp", lip, default);

        // The letters become children of this object, so Opening can move and scale the whole name
        // at once. Opening replaces the position and scale in each frame but leaves the rotation
        // alone, so the lean set here stays.
        var title = new SceneObject("Title").Transform;
        opening.title = title;
        // Two lamps for the name alone, and one for him who bows before the curtain.
        title.SetPlacement(new Vector3(0f, 11f, -5.3f), Quaternion.Euler(Lean, 0f, 0f));
        foreach (var at in (float[])[-5f, 0f, 5f]) town.Light.Lamp(new Vector3(at, 11f, -8.6f), 7.5f, new Color(1f, 0.86f, 0.62f), 1.1f);
        town.Light.Lamp(new Vector3(0f, 2.2f, -6.6f), 4.2f, palette.Lamp, 1.1f);
        const string name = "VIMBREL";
        const float size = 2.05f, gap = 0.32f;
        // Starts at minus one gap because the loop adds a gap after every letter, including the
        // last. Seven letters thus get six gaps, and the name is centred exactly when it starts at
        // -width / 2.
        var width = -gap;
        foreach (var letter in name) width += Letters.Width(letter) * size + gap;
        var x = -width / 2f;
        for (var i = 0; i < name.Length; i++)
        {
            var wide = Letters.Width(name[i]) * size;
            // One card holds the letter, a darker copy behind it and two strings. Its origin is
            // the middle of the letter's top edge, so the letter sways as if it hung from there.
            // An L has nothing at its upper right, so both its strings hold the stem on the left.
            var card = new Card { Fineness = 1f };
            card.Paint(new Color(1f, 0.90f, 0.66f)).At(-wide / 2f, -size, 0f).Letter(name[i], size, 0.12f);
            card.Paint(palette.Roofs[1]).At(-wide / 2f + 0.09f, -size - 0.10f, 0.2f).Letter(name[i], size, 0.1f);
            // The strings hang straight down, though the letters lean back into the light.
            foreach (var side in name[i] == 'L' ? (float[])[-0.40f, -0.18f] : [-0.28f, 0.28f])
                card.Paint(palette.Gold).At(new Vector3(side * wide, 0f, 0.06f), Quaternion.Euler(-Lean, 0f, 0f)).Cutout(0f, new(-0.015f, -0.05f), new(-0.015f, 9f), new(0.015f, 9f), new(0.015f, -0.05f));
            var hung = town.Place($"Letter {name[i]}", card, new Vector3(x + wide / 2f, 0f, 0f), 0f, title);
            // Each letter gets a slightly later phase than the one before, so that they do not all
            // sway in step.
            var sway = hung.Add<Swaying>();
            (sway.degrees, sway.way, sway.seconds, sway.phase) = (new Vector3(0f, 0f, 1.6f), new Vector3(0f, 0.05f, 0f), 3f, i * 0.14f);
            x += wide + gap;
        }
    }

    /// <summary>One half of the curtain, folded like an accordion; it hangs from its outer edge.</summary>
    private Transform Curtain(float side)
    {
        const int pleats = 15;
        // Each pleat consists of two panels, so the 30 panels are 0.43 wide each and one half
        // covers 13 metres, from its outer edge to the middle of the stage.
        const float wide = 13f / pleats, high = 20f, deep = 0.34f;
        var palette = town.Palette;
        var card = new Card { Fineness = 2f };
        for (var i = 0; i < pleats * 2; i++)
        {
            // The panels run from the outer edge at 0 towards the middle and zigzag between depth
            // 0 and -0.34. Each starts at the depth where the one before it ended, so the cloth
            // has no gaps.
            float a = -side * i * wide / 2f, b = -side * (i + 1) * wide / 2f, za = i % 2 == 0 ? 0f : -deep, zb = i % 2 == 0 ? -deep : 0f;
            // On the right half the panels run from right to left. The swap makes a the left edge
            // again, so the corners keep the same order, and the panels face the same way, on both
            // halves.
            if (side > 0f) (a, b, za, zb) = (b, a, zb, za);
            void Band(Color color, float low, float top) => card.Paint(color).Side(new(a, low, za), new(a, top, za), new(b, top, zb), new(b, low, zb));
            Band(palette.Gold, 0.05f, 0.22f);
            Band(palette.Cloth, 0.22f, 0.42f);
            Band(palette.Gold, 0.42f, 0.52f);
            Band(palette.Cloth, 0.52f, high);
        }

        // The origin lies at the outer edge, so when Opening shrinks the x scale the cloth gathers
        // there and uncovers the middle.
        return town.Place("Curtain", card, new Vector3(side * 13f, 0f, -4.75f)).Transform;
    }

    /// <summary>Opens the curtain, lifts the name and leads the eye to the hero.</summary>
    public sealed class Opening : Component
    {
        public Transform? left;
        public Transform? right;
        public Transform? title;
        public Stroll? hero;

        /// <summary>The curtain's sound.</summary>
        public AudioSource? rings;

        private Camera eye = null!;
        /// <summary>
        /// The smoothed point on the ground that the camera follows. It has to outlast the frame
        /// because each new value starts from the last.
        /// </summary>
        private Vector3 focus;
        private float begun;

        protected override void OnStart()
        {
            eye = Get<Camera>()!;
            begun = Time.Now;
            // The sound is scheduled on the audio clock for the moment when the curtain begins to
            // move, so this 1.1 must match the first Ease in Show.
            rings!.PlayAt(Sound.Clock + 1.1);
            Show(0f);
        }

        /// <summary>
        /// Never ends: once the opening is over at 9.5 seconds, this goes on following the hero.
        /// </summary>
        protected override void OnAfterFrame() => Show(Time.Now - begun);

        private void Show(float seconds)
        {
            // At 1 each half keeps 18 percent of its width, about 2.3 of 13 metres. The extra 0.2
            // below brings that down to 1.6 percent, close to nothing but not negative.
            var open = Ease(seconds, 1.1f, 4.3f);
            // The cloth bunches up, and leaves altogether when the eye comes closer.
            open += 0.2f * Ease(seconds, 5.6f, 8.5f);
            left!.LocalScale = right!.LocalScale = new Vector3(1f - 0.82f * open, 1f, 1f - 0.35f * open);
            // The name hangs large before the cloth, gives way to the town, and goes up at last.
            var small = Ease(seconds, 1.3f, 4.2f);
            // The height goes from 10.9 to 15.6 while the name shrinks, and later to 21.6, out of
            // the picture.
            title!.LocalPosition = new Vector3(0f, 10.9f + 4.7f * small + 6f * Ease(seconds, 6.2f, 8.6f), -5.3f);
            title.LocalScale = Vector3.One * (1.45f - 0.45f * small);

            var near = Ease(seconds, 5.6f, 9.5f);
            var at = hero!.Transform.Position;
            // Seen at a pitch of 36 degrees, a rise of 1 metre looks like a step of about 1.4
            // metres into the depth, hence the factor. On the terrace at z 2.55 this gives 2.55 +
            // 1.12 + 0.9 = 4.57, just inside the limit; on the square it is always 2.3.
            var follow = new Vector3(Math.Clamp(at.x, -4.6f, 4.6f), 0f, Math.Clamp(at.z + at.y * 1.4f + 0.9f, 2.3f, 4.6f));
            // Up to second 6 the focus jumps straight to the hero, which hardly shows because near
            // is still below 0.03. After that it closes about 63 percent of the distance every
            // 0.45 seconds, whatever the frame rate.
            focus = seconds < 6f ? follow : Vector3.Lerp(focus, follow, 1f - MathF.Exp(-2.2f * Time.Delta));
            eye.OrthographicSize = 7.25f - 2.85f * near;
            var rotation = Quaternion.Euler(Pitch, 0f, 0f);
            // Steps back 42 metres along the view from the point looked at. The camera is
            // orthographic, so this distance does not change the size of anything; only
            // OrthographicSize does.
            Transform.SetPlacement(Vector3.Lerp(new Vector3(0f, 0f, 5.2f), focus, near) - rotation * Vector3.Forward * 42f, rotation);
        }

        /// <summary>
        /// Goes from 0 to 1 with a soft start and end, and holds these values outside the interval.
        /// A quarter of the way through it gives 0.0625 * 2.5 = 0.16, and half way 0.5. The two
        /// limits must differ.
        /// </summary>
        private static float Ease(float at, float from, float to)
        {
            var t = Math.Clamp((at - from) / (to - from), 0f, 1f);
            return t * t * (3f - 2f * t);
        }
    }

    /// <summary>Walks the hero from stop to stop until the player takes over; nothing but his own steps moves him.</summary>
    public sealed class Stroll : Component
    {
        /// <summary>The mesh lies so far above the floor.</summary>
        private const float Lift = 0.08f;

        private static readonly int Speed = NameHash.Of("LocomotionSpeed"), Idle = NameHash.Of("IdleEnter"), IdleKind = NameHash.Of("IdleState");

        public Vector3[] stops = [];

        /// <summary>The stop where he rests and puts his hat right, and for how long.</summary>
        public int restsAt = 3;

        public float rest = 6f;
        public float waits = 2.6f;

        public AudioSource? feet;
        public AudioClip[] onGround = [];
        public AudioClip[] onWood = [];

        private NavigationAgent agent = null!;
        private Animator animator = null!;
        /// <summary>
        /// -1 means that no stop has been chosen yet, so the first walk begins with stop 0.
        /// </summary>
        private int next = -1;
        private int steps;

        protected override void OnStart()
        {
            agent = Get<NavigationAgent>()!;
            animator = Get<Animator>()!;
        }

        protected override void OnFrame()
        {
            waits -= Time.Delta;
            // While he waits, the speed fades to 0 instead of dropping, so he comes to a soft
            // halt.
            if (waits > 0f)
            {
                animator.SetFloat(Speed, 0f, 0.1f, Time.Delta);
                return;
            }

            // The test for -1 must come first, as it keeps stops[-1] from being read. Height is
            // left out of the distance, since he stands slightly below the mesh on which the agent
            // finds its way.
            if (next < 0 || Flat(stops[next] - Transform.Position).Length < 0.35f)
            {
                if (next == restsAt)
                {
                    // The wait takes effect from the next frame. The next destination is already
                    // set below, so he walks on by himself when the time is up.
                    waits = rest;
                    animator.SetInteger(IdleKind, 1);
                    animator.SetBool(Idle, true);
                }

                // After the last stop the round starts again at the first. The list must not be
                // empty, or the remainder divides by zero.
                next = (next + 1) % stops.Length;
                agent.Destination = stops[next];
            }

            // Turns towards the next corner of the path, not towards the stop itself. Below 0.05
            // the direction is too short to be reliable, so he keeps the one he has.
            var way = Flat(agent.SteeringTarget - Transform.Position);
            if (way.Length > 0.05f) Transform.Rotation = Quaternion.RotateTowards(Transform.Rotation, Quaternion.LookRotation(way.Normalized), 200f * Time.Delta);
            animator.SetFloat(Speed, 0.4f, 0.12f, Time.Delta);
        }

        protected override void OnAnimatorMove()
        {
            // The step comes from the animation, so his feet do not slide. Lift is added to search
            // at the height of the mesh and taken off again when he is placed. If a border blocks
            // the step and no point of the mesh lies within 1 metre, he stays where he is for this
            // frame.
            Vector3 from = Transform.Position + Vector3.Up * Lift, to = from + animator.DeltaPosition;
            // Where a border is in the way he slides along it.
            if (Navigation.Trace(from, to, out var floor) && !Navigation.FindNearest(to, 1f, out floor)) return;
            // The agent does not move the object itself, so it must be told the new position, or
            // its path would start from an old one.
            agent.NextPosition = floor.Position;
            Transform.Position = floor.Position - Vector3.Up * Lift;
        }

        /// <summary>Called by his clips whenever a foot comes down.</summary>
        private void StepHandler(int foot)
        {
            // Steps and bridges cross the water.
            var takes = Transform.Position.z is > -1f and < 1.4f ? onWood : onGround;
            // Plays the clips in turn, with one counter for both floors. Neither list may be empty
            // when a foot comes down.
            feet!.Clip = takes[steps++ % takes.Length];
            feet.Play();
        }

        private static Vector3 Flat(Vector3 way) => way with { y = 0f };
    }

    /// <summary>Hops to the waltz: high on the musician's own beat of the bar, and a little on the others.</summary>
    public sealed class Nodding : Component
    {
        public Band? music;
        public int beat;

        /// <summary>
        /// The resting position. Each hop is measured from here, so the movements do not add up
        /// over time.
        /// </summary>
        private Vector3 place;

        protected override void OnCreated() => place = Transform.LocalPosition;

        protected override void OnFrame()
        {
            // A beat lasts half a second and a bar three beats. At 0.75 seconds this is 1.5, the
            // middle of beat 1: the musician with beat 1 is 0.12 metres up, the others 0.042.
            var beats = music!.PlaybackTime / 0.5f;
            var hop = MathF.Sin(beats % 1f * MathF.PI) * ((int)beats % 3 == beat ? 1f : 0.35f);
            Transform.LocalPosition = place + Vector3.Up * (hop * 0.12f);
            // Squashed and wide on the ground, slimmer and taller in the air: the height goes from
            // 0.93 to 1.03 and the width from 1.04 to 0.98.
            Transform.LocalScale = new Vector3(1.04f - 0.06f * hop, 0.93f + 0.1f * hop, 1.04f - 0.06f * hop);
        }
    }
}
