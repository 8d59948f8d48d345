/*
 * Builds a scene of folded card from code and renders it into pictures for a person to look at,
 * while the tests check that nothing is logged. Set makes the ground and the backdrop, Scenery the
 * trees and the house, Cast the figures and sparks, and Light the camera, glow and fog. All
 * combines these, whereas the second test leaves out Scenery and adds Effects. The random sources
 * have fixed seeds, so each run gives the same scene. Sizes and places are tied together across
 * the methods: the ground is at y = 0, and flat sheets are turned by the camera's 28°.
 */
using System;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

/// <summary>Draws a small stage with everything that a level can contain. The image is saved in "pictures" and judged by eye.</summary>
public sealed class SampleSceneTests
{
    private static readonly Color Grass = new(0.56f, 0.66f, 0.38f), Sand = new(0.93f, 0.80f, 0.58f), Red = new(0.86f, 0.24f, 0.18f),
        Ink = new(0.22f, 0.20f, 0.32f);

    [Fact]
    public void Theatre_sample_scene_is_rendered_without_errors()
    {
        using var game = new SteppedGame(new SdlWindow("Theatre", new Vector2Int(1280, 720)));
        var camera = game.Build(All);
        // No frames are drawn while the sparks rise. Only the image after that is needed.
        camera.Enabled = false;
        // Twelve steps of a quarter of a second, as long as a spark lives, so the number of sparks
        // has settled by the time the image is drawn.
        game.Step(3.0, 0.25);
        camera.Enabled = true;
        game.StepFrames(1);
        var shown = Picture.OfScreen();
        shown.Save("theatre");
        // A pixel near the middle must not be almost black, which catches an empty picture that
        // causes no error.
        shown.Should(shown[640, 300].r > 40, "The stage is dark", "theatre");
        Assert.Empty(game.Log);
    }

    [Fact]
    public void Particle_and_ribbon_effects_are_rendered_without_errors()
    {
        using var game = new SteppedGame(new SdlWindow("Effects", new Vector2Int(1280, 720)));
        var (camera, ribbon) = game.Build(() =>
        {
            Set();
            Cast();
            return (Light(), Effects());
        });
        // No frames are drawn until the ribbon has moved far enough to be visible.
        camera.Enabled = false;
        // The 14 steps take 0.42 seconds, less than the ribbon's 0.6, so its whole path is still
        // there when the camera is switched on.
        for (var i = 0; i < 14; i++)
        {
            ribbon.Transform.Position = new Vector3(-5.2f + i * 0.16f, 1.2f + MathF.Sin(i * 0.5f) * 0.7f, -1.5f + i * 0.12f);
            // Each place needs its own step, since the ribbon follows its transform from frame to
            // frame.
            game.StepFrames(1, 0.03);
        }

        camera.Enabled = true;
        game.StepFrames(1);
        Picture.OfScreen().Save("effects");
        Assert.Empty(game.Log);
    }

    /// <summary>
    /// Adds the objects with special shaders and returns the ribbon, which the caller has to move
    /// before there is anything of it to see.
    /// </summary>
    private static RibbonTrail Effects()
    {
        var random = new RandomSource(2);
        var blades = new Card();
        // All blades are triangles of one card, so the whole patch is a single object.
        for (var i = 0; i < 260; i++)
        {
            float x = random.Range(-2.2f, 2.2f), z = random.Range(-1.5f, 1.5f), up = random.Range(0.35f, 0.7f),
                lean = random.Range(-0.12f, 0.12f);
            blades.Side(new Vector3(x - 0.05f, 0f, z), new Vector3(x + lean, up, z), new Vector3(x + 0.05f, 0f, z));
        }

        blades.Place("Grass", new Vector3(3.4f, 0f, 3.4f), new Color(0.42f, 0.62f, 0.30f))
            .Get<MeshRenderer>()!.SharedMaterial = new Material("Level/Grass") { Color = new Color(0.46f, 0.66f, 0.32f) };
        // A global value, not one of the grass material. The point lies within the patch, whose
        // centre is (3.4, 0, 3.4).
        ShaderGlobals.SetVector("_PlayerPos", new Vector4(3.6f, 0f, 3.2f));

        // The trail of a sword around the knight.
        var sweep = new Mesh("Slash");
        var (places, uvs, triangles) = (new Vector3[34], new Vector2[34], new int[32 * 3]);
        // Makes 17 pairs of an inner and an outer point along an arc of 3.6 radians, about 206°.
        // The texture runs along the arc in x and from the inner to the outer edge in y.
        for (var i = 0; i < 17; i++)
        {
            var (sin, cos) = MathF.SinCos(i / 16f * 3.6f);
            (places[i * 2], places[i * 2 + 1]) = (new Vector3(cos * 0.7f, 0f, -sin * 0.7f), new Vector3(cos * 1.9f, 0f, -sin * 1.9f));
            (uvs[i * 2], uvs[i * 2 + 1]) = (new Vector2(i / 16f, 0f), new Vector2(i / 16f, 1f));
            // Joins each pair to the next with two triangles: for i = 0 they are 0, 1, 3 and 0, 3,
            // 2. The last pair has no successor, hence 16 squares for 17 pairs.
            if (i < 16) ((int[])[i * 2, i * 2 + 1, i * 2 + 3, i * 2, i * 2 + 3, i * 2 + 2]).CopyTo(triangles, i * 6);
        }

        sweep.SetVertices(places);
        sweep.SetUvs(uvs);
        sweep.SetTriangles(triangles);
        var slash = new SceneObject("Slash");
        // The same x and z as the knight in Cast. They have to be changed together.
        slash.Transform.Position = new Vector3(-0.7f, 0.8f, -0.6f);
        slash.Add<MeshFilter>().SharedMesh = sweep;
        slash.Add<MeshRenderer>().SharedMaterial = new Material("Level/Slash") { Color = new Color(1f, 0.98f, 0.90f, 0.95f) };
        slash.Get<MeshRenderer>()!.SharedMaterial!.SetFloat("_Radius", 0.75f);

        var splat = new SceneObject("Splat").Add<Projector>();
        splat.Transform.Position = new Vector3(-4.6f, 1f, 1.8f);
        splat.Transform.Rotation = Quaternion.Euler(new Vector3(90f, 0f, 0f));
        splat.Material = new Material("Level/Splat");
        splat.OrthographicSize = 1.1f;

        // Darkness approaches from the left, and a crate gives shelter from it.
        var wave = new Card().Side(new Vector3(-2f, 0.06f, -2.2f), new Vector3(-2f, 0.06f, 2.2f), new Vector3(2f, 0.06f, 2.2f),
            new Vector3(2f, 0.06f, -2.2f)).Place("Wave", new Vector3(-5f, 0f, 5.2f), Color.White);
        // One texture corner for each vertex, in the order in which Side was given the corners.
        wave.Get<MeshFilter>()!.SharedMesh!.Uvs = [new Vector2(0f, 0f), new Vector2(0f, 1f), new Vector2(1f, 1f), new Vector2(1f, 0f)];
        wave.Get<MeshRenderer>()!.SharedMaterial = new Material("Level/DarknessWave");
        // The first two numbers are the x and z of the crate placed below, so they must follow it
        // if it moves.
        wave.Get<MeshRenderer>()!.SharedMaterial!.SetVector("_BoxPos1", new Vector4(-5f, 5f, 0f, 1f));
        wave.Get<MeshRenderer>()!.SharedMaterial!.SetFloat("_BoxScale1", 2f);
        new Card().Box(new Vector3(-0.4f, 0f, -0.4f), new Vector3(0.4f, 0.8f, 0.4f))
            .Place("Crate", new Vector3(-5f, 0f, 5f), new Color(0.80f, 0.58f, 0.36f));

        // An upright sheet, turned by the same 28° as the camera so that it is seen from the
        // front.
        var shaft = new Card().Side(new Vector3(-0.6f, 0f), new Vector3(-0.6f, 4f), new Vector3(0.6f, 4f), new Vector3(0.6f, 0f))
            .Place("Shaft", new Vector3(1.4f, 0f, 4.4f), Color.White, 28f);
        shaft.Get<MeshFilter>()!.SharedMesh!.Uvs = [new Vector2(0f, 0f), new Vector2(0f, 1f), new Vector2(1f, 1f), new Vector2(1f, 0f)];
        shaft.Get<MeshRenderer>()!.SharedMaterial = new Material("Level/LightColumn");

        var ribbon = new SceneObject("Ribbon").Add<RibbonTrail>();
        ribbon.Color = new Color(0.98f, 0.45f, 0.30f);
        ribbon.Width = 0.5f;
        ribbon.Seconds = 0.6f;
        // Comes before the caller's first move, so that the path is recorded from its start.
        ribbon.Activate();
        return ribbon;
    }

    internal static Camera All()
    {
        Set();
        Scenery();
        Cast();
        return Light();
    }

    private static Camera Light()
    {
        var camera = new SceneObject("Camera") { Tag = "MainCamera" }.Add<Camera>();
        camera.Transform.Rotation = Quaternion.Euler(new Vector3(25f, 28f, 0f));
        // Starts at the point to look at and goes back 24 units along the view. The rotation must
        // therefore be set first. As the projection is orthographic, the distance affects clipping
        // and fog but not the size of things.
        camera.Transform.Position = new Vector3(0.5f, 2.6f, 1.2f) - camera.Transform.Forward * 24f;
        camera.Orthographic = true;
        camera.OrthographicSize = 4.9f;
        camera.Near = 1f;
        camera.Far = 90f;
        camera.ClearColor = new Color(0.97f, 0.80f, 0.62f);
        camera.Object.Add<PostLayer>().AntiAliasing = AntiAliasing.Smaa;
        var profile = DataAsset.Create<PostProfile>();
        var glow = profile.Add<Glow>();
        glow.enabled.Override(true);
        new SceneObject("Volume").Add<PostVolume>().Profile = profile;

        ShaderGlobals.Fog = true;
        // Fog begins 1 unit behind the point that the camera looks at, 24 units away, so it mostly
        // affects the hills and the backdrop.
        ShaderGlobals.FogStart = 25f;
        ShaderGlobals.FogEnd = 44f;
        ShaderGlobals.SetTexture("_BGTEX", Wash(new Color(0.99f, 0.86f, 0.66f), new Color(0.93f, 0.62f, 0.52f)));
        ShaderGlobals.SetFloat("_FOGAMOUNT", 0.95f);
        return camera;
    }

    /// <summary>Creates a vertical colour gradient for the backdrop.</summary>
    private static Texture2D Wash(Color low, Color high)
    {
        // Clamping keeps the top row from blending with the bottom one at the edge of the texture.
        var texture = new Texture2D(1, 64) { Wrap = TextureWrap.Clamp };
        // Dividing by 63 and not 64 makes the last row exactly the high colour.
        for (var y = 0; y < 64; y++) texture.SetPixel(0, y, Color.Lerp(low, high, y / 63f));
        return texture;
    }

    private static void Set()
    {
        // The top of the floor is at y = 0, on which the rest stands. Floor and path are put on
        // layer 0 because the projectors made by Shadow ignore Card.Standing, and would otherwise
        // leave no shadow here.
        new Card().Box(new Vector3(-9f, -0.6f, -7f), new Vector3(9f, 0f, 9f)).Place("Floor", Vector3.Zero, Grass).Layer = 0;
        new Card().Box(new Vector3(-1.1f, 0f, -7f), new Vector3(1.1f, 0.05f, 9f))
            .Place("Path", new Vector3(0f, 0f, 0f), Sand, 18f).Layer = 0;
        new Card().Side(new Vector3(-40f, -30f), new Vector3(-40f, 40f), new Vector3(40f, 40f), new Vector3(40f, -30f))
            .Place("Backdrop", new Vector3(20f, 0f, 40f), Color.White, 28f)
            .Get<MeshRenderer>()!.SharedMaterial = new Material("Level/Backdrop");
        for (var i = 0; i < 4; i++)
        {
            // Hills, as sheets of card one behind the other.
            var hill = new Vector2[14];
            // A seed for each hill gives them different outlines that are the same in each run.
            var random = new RandomSource(i + 3);
            hill[0] = new Vector2(-16f, -6f);
            // Twelve points from x = -16 to 16 form the ridge, between the two lower corners. Each
            // sheet is 0.9 higher than the one in front, so that it shows above it.
            for (var k = 0; k < 12; k++) hill[k + 1] = new Vector2(-16f + k * 32f / 11f, 1.4f + i * 0.9f + random.Range(0f, 1.6f));
            hill[13] = new Vector2(16f, -6f);
            new Card().Cutout(0.15f, hill)
                .Place("Hill", new Vector3(3f + i * 2f, 0f, 9.5f + i * 3f),
                    Color.Lerp(new Color(0.38f, 0.56f, 0.50f), new Color(0.62f, 0.55f, 0.66f), i / 3f), 10f);
        }
    }

    private static void Scenery()
    {
        var random = new RandomSource(5);
        (float X, float Z, float Size)[] trees = [(-5.6f, 4.6f, 1.3f), (-3.9f, 6.3f, 1f), (-6.8f, 1.9f, 0.9f), (4.6f, 6.2f, 1.2f),
            (6.4f, 4.0f, 1f), (6.9f, 0.6f, 0.8f), (-7.2f, 6.9f, 1.1f), (-5.2f, -2.9f, 0.8f)];
        // Each tree takes two random values, for colour and angle, so a tree inserted in the
        // middle changes the look of those after it.
        foreach (var (x, z, size) in trees)
        {
            var leaves = Color.Lerp(new Color(0.20f, 0.47f, 0.42f), new Color(0.45f, 0.62f, 0.35f), random.Value);
            new Card().Cone(5, 0.13f, 0.10f, 0f, 0.5f).Place("Trunk", new Vector3(x, 0f, z), new Color(0.50f, 0.33f, 0.26f), 0f, size);
            // Three pointed cones overlap: the second starts at 1.15, below the first one's tip at
            // 1.6, which hides the joints.
            new Card().Cone(7, 0.95f, 0f, 0.45f, 1.6f, 10f).Cone(7, 0.72f, 0f, 1.15f, 2.2f, 35f).Cone(7, 0.5f, 0f, 1.75f, 2.8f, 20f)
                .Place("Tree", new Vector3(x, 0f, z), leaves, random.Range(0f, 90f), size);
            Shadow(new Vector3(x, 2f, z), 1.1f * size);
        }

        // A house with a folded roof and a lit window.
        var house = new Vector3(3.1f, 0f, 3.1f);
        new Card().Box(new Vector3(-1.1f, 0f, -0.9f), new Vector3(1.1f, 1.5f, 0.9f))
            .Place("House", house, new Color(0.95f, 0.88f, 0.74f), -14f);
        // Two slopes with four corners each and two gables with three. They extend beyond the
        // walls, which end at 1.1 and 0.9, and share the angle of the house.
        new Card()
            .Side(new Vector3(-1.35f, 1.35f, -1.15f), new Vector3(-1.35f, 2.5f, 0f), new Vector3(1.35f, 2.5f, 0f),
                new Vector3(1.35f, 1.35f, -1.15f))
            .Side(new Vector3(1.35f, 1.35f, 1.15f), new Vector3(1.35f, 2.5f, 0f), new Vector3(-1.35f, 2.5f, 0f),
                new Vector3(-1.35f, 1.35f, 1.15f))
            .Side(new Vector3(-1.2f, 1.35f, 0.95f), new Vector3(-1.2f, 2.4f, 0f), new Vector3(-1.2f, 1.35f, -0.95f))
            .Side(new Vector3(1.2f, 1.35f, -0.95f), new Vector3(1.2f, 2.4f, 0f), new Vector3(1.2f, 1.35f, 0.95f))
            .Place("Roof", house, new Color(0.80f, 0.35f, 0.27f), -14f);
        var window = new Card().Cutout(0.05f, new Vector2(-0.2f, 0f), new Vector2(-0.2f, 0.5f), new Vector2(0.2f, 0.5f),
            new Vector2(0.2f, 0f));
        // The offset is in world axes and isn't turned with the house, so a new angle needs a new
        // offset. Material gives the window its own instance, so that the glow stays limited to
        // it.
        window.Place("Window", house + new Vector3(0.13f, 0.6f, -0.98f), new Color(1f, 0.85f, 0.45f), -14f)
            .Get<MeshRenderer>()!.Material!.SetFloat("_GlowAmt", 0.9f);
        Shadow(house + Vector3.Up * 3f, 1.9f);
    }

    private static void Cast()
    {
        // The knight: folded white card, a red scarf, a sword.
        var knight = new SceneObject("Knight").Transform;
        Color steel = new(0.93f, 0.93f, 0.96f);
        new Card().Cone(6, 0.34f, 0.22f, 0.1f, 0.75f, 15f).Cone(6, 0.27f, 0.24f, 0.82f, 1.1f, 15f).Cone(6, 0.24f, 0f, 1.1f, 1.42f, 15f)
            .Place("Body", default, steel, 0f, 1f, knight);
        new Card().Cutout(0.06f, new Vector2(-0.2f, 0f), new Vector2(-0.2f, 0.07f), new Vector2(0.2f, 0.07f), new Vector2(0.2f, 0f))
            .Place("Visor", new Vector3(0f, 0.93f, -0.27f), Ink, 0f, 1f, knight);
        new Card().Cone(6, 0.33f, 0.25f, 0.70f, 0.86f, 15f).Place("Scarf", default, Red, 0f, 1f, knight);
        new Card().Cutout(0.05f, new Vector2(0f, 0f), new Vector2(-0.25f, 0.16f), new Vector2(-0.95f, 0.2f), new Vector2(-0.78f, 0.02f),
            new Vector2(-0.9f, -0.12f), new Vector2(-0.2f, -0.1f))
            .Place("Scarf end", new Vector3(-0.2f, 0.74f, 0.12f), Red, -12f, 1f, knight);
        new Card().Cutout(0.05f, new Vector2(-0.05f, 0f), new Vector2(-0.05f, 0.9f), new Vector2(0f, 1.05f), new Vector2(0.05f, 0.9f),
            new Vector2(0.05f, 0f)).Place("Sword", new Vector3(0.45f, 0.3f, -0.12f), steel, 0f, 1f, knight);
        // Places, turns and enlarges the whole figure. The tip of the sword, at 0.3 + 1.05 = 1.35
        // in the knight's own units, ends up at 1.35 × 1.25 + 0.05, about 1.74. The 0.05 is the
        // thickness of the path under the knight.
        knight.Position = new Vector3(-0.7f, 0.05f, -0.6f);
        knight.Rotation = Quaternion.Euler(new Vector3(0f, 14f, 0f));
        knight.LocalScale = new Vector3(1.25f, 1.25f, 1.25f);
        Shadow(knight.Position + Vector3.Up * 2f, 0.75f);

        // Two enemies of darker paper. The mark shows where to hit them.
        foreach (var (x, z) in ((float, float)[])[(1.7f, -1.9f), (2.9f, -0.5f)])
        {
            var place = new Vector3(x, 0f, z);
            new Card().Cone(8, 0.52f, 0.36f, 0f, 0.45f, 5f).Cone(8, 0.36f, 0f, 0.45f, 0.8f, 5f).Place("Foe", place, Ink);
            // A small diamond in front of the foe, on the side of the camera and turned towards it
            // by 28°.
            var mark = new Card().Cutout(0.05f, new Vector2(0f, -0.12f), new Vector2(-0.12f, 0f), new Vector2(0f, 0.12f),
                new Vector2(0.12f, 0f)).Place("Mark", place + new Vector3(-0.22f, 0.28f, -0.46f), new Color(1f, 0.78f, 0.25f), 28f);
            mark.Get<MeshRenderer>()!.Material!.SetFloat("_GlowAmt", 1.2f);
            Shadow(place + Vector3.Up * 2f, 0.75f);
        }

        var sparks = new SceneObject("Sparks").Add<ParticleSystem>();
        sparks.Transform.Position = new Vector3(0.5f, 0.4f, 1f);
        sparks.Shape = ParticleShape.Box(new Vector3(7f, 1.5f, 5f));
        sparks.RandomSeed = 3;
        // With 14 new sparks a second that live for 3 seconds, about 42 exist at a time.
        sparks.EmissionRate = 14f;
        sparks.StartLifetime = 3f;
        sparks.StartSpeed = 0f;
        // The sparks start at rest, so it is the negative gravity that makes them rise.
        sparks.Gravity = -0.02f;
        sparks.StartSize = new ParticleNumber(0.05f, 0.12f);
        sparks.StartColor = new Color(1f, 0.93f, 0.66f);
    }

    /// <summary>
    /// Projects a round shadow straight down from the given place, which must be above the ground.
    /// </summary>
    private static void Shadow(Vector3 place, float size)
    {
        var shadow = new SceneObject("Shadow").Add<Projector>();
        shadow.Transform.Position = place;
        shadow.Transform.Rotation = Quaternion.Euler(new Vector3(90f, 0f, 0f));
        shadow.Material = new Material("Level/Shadow");
        shadow.OrthographicSize = size;
        // Ends 0.3 below y = 0 whatever the height, so the floor and the path are both reached:
        // from a height of 2, the range is 2.3.
        shadow.Far = place.y + 0.3f;
        // Keeps the shadow off the standing figures, including the one that it belongs to.
        shadow.IgnoredLayers = 1 << Card.Standing;
    }

    /// <summary>
    /// The attribute ties this effect to GlowRenderer. Light adds it to the profile and switches it
    /// on.
    /// </summary>
    [PostEffect(typeof(GlowRenderer), PostPlace.Glow)]
    private sealed class Glow : PostEffect;

    private sealed class GlowRenderer : PostRenderer<Glow>
    {
        /// <summary>
        /// The strength and shape of the glow are constants here, so the profile can't adjust them.
        /// </summary>
        protected internal override void Render(PostContext context) =>
            GlowPyramid.Draw(context, context.Sheet("Hidden/VimbrelPostGlow"), 1.6f, 8f, 8f, 0f, Color.White, false);
    }
}
