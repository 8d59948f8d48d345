/*
 * Renders small scenes into a 320 by 180 window and compares pixels of the pictures, covering
 * baked meshes, projected shadows, image effects, screenshots and a greyscale effect. The tests
 * open a game, build a scene, step frames and only then read the screen, because a change shows
 * only in a frame drawn after it. X turns scene positions into pixel columns and relies on the
 * window size from Open and the default camera height. Grey and GreyRenderer supply the effect for
 * the greyscale test.
 */
using System.Collections.Generic;
using System.IO;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class ShadowAndImageEffectTests
{
    private static readonly Color Card = new(0.2f, 0.5f, 0.9f);

    [Fact]
    public void Mesh_baked_from_an_animated_object_looks_like_the_original()
    {
        using var game = Open();
        var (skin, filter) = game.Build(() =>
        {
            Stage.Camera(new Vector3(0f, 0f, -10f));
            var renderer = Poles.Make(Card);
            renderer.Transform.LocalScale = new Vector3(2f, 2f, 2f);
            renderer.Transform.Rotation = Quaternion.Euler(new Vector3(0f, 0f, 20f));
            renderer.Bones[1]!.LocalRotation = Quaternion.Euler(new Vector3(0f, 0f, 50f));
            renderer.SetBlendShapeWeight(0, 50f);
            var copy = new SceneObject("Baked");
            // The copy takes over the position, rotation and scale of the pole, so only the scale
            // has to be undone later.
            copy.Transform.SetParent(renderer.Transform, keepWorldPlacement: false);
            return (renderer, copy.Add<MeshFilter>());
        });
        game.StepFrames(1);
        var living = Picture.OfScreen();
        living.Should(Covered(living) > 500, "The pole is missing", "baked-living");

        var scale = skin.Transform.WorldScale;
        // The pole is scaled by 2, so the copy gets 0.5 and ends at world scale 1. The pictures
        // can match only if the baked corners already contain the scale.
        filter.Transform.LocalScale = new Vector3(1f / scale.x, 1f / scale.y, 1f / scale.z);
        var baked = new Mesh();
        skin.BakeMesh(baked);
        baked.RecalculateNormals();
        filter.SharedMesh = baked;
        filter.Object.Add<MeshRenderer>().SharedMaterial = skin.SharedMaterial;
        // Hides only the skinned renderer; its object stays active, so the child with the baked
        // mesh is still drawn, now alone.
        skin.Enabled = false;
        game.StepFrames(1);
        Picture.OfScreen().ShouldMatch(living, "baked");
    }

    [Fact]
    public void Round_shadow_below_an_object_moves_with_the_object()
    {
        using var game = Open();
        var (shadow, floor) = game.Build(() =>
        {
            var camera = Stage.Camera(new Vector3(0f, 10f, 0f));
            camera.Transform.Rotation = Quaternion.Euler(new Vector3(90f, 0f, 0f));
            var projector = new SceneObject("Shadow").Add<Projector>();
            projector.Transform.Position = new Vector3(-3f, 2f, 0f);
            projector.Transform.Rotation = Quaternion.Euler(new Vector3(90f, 0f, 0f));
            projector.Material = new Material("Level/Shadow");
            return (projector, Stage.Box(Vector3.Zero, new Vector3(20f, 0.1f, 20f), Color.White));
        });
        // 180 rows show 10 units, which makes 18 pixels a unit: -3 gives column 160 - 54 = 106,
        // and 3 gives 214. Row 90 is half the height.
        int left = X(-3f), right = X(3f), middle = 90;

        game.StepFrames(1);
        var shown = Picture.OfScreen();
        shown.Should(shown[left, middle].r < shown[right, middle].r - 40, "No shadow on the left", "shadow");

        shadow.Transform.Position = new Vector3(3f, 2f, 0f);
        game.StepFrames(1);
        shown = Picture.OfScreen();
        shown.Should(shown[right, middle].r < shown[left, middle].r - 40, "The shadow stayed behind", "shadow-moved");

        // With size 0 both places must be equally bright. This picture then serves as the
        // shadowless reference for the layer check.
        shadow.OrthographicSize = 0f;
        game.StepFrames(1);
        var without = Picture.OfScreen();
        without.Should(without[right, middle].r == without[left, middle].r, "A shadow of size 0 shows", "shadow-none");

        // The size goes back to 1 so that only the layer mask can hide the shadow; 1 << 5 sets
        // just the bit of the floor's layer.
        shadow.OrthographicSize = 1f;
        floor.Object.Layer = 5;
        shadow.IgnoredLayers = 1 << 5;
        game.StepFrames(1);
        Picture.OfScreen().ShouldMatch(without, "shadow-ignored", 0.0);
    }

    [Fact]
    public void Round_shadow_does_not_fall_on_vertical_surfaces()
    {
        using var game = Open();
        var shadow = game.Build(static () =>
        {
            // The camera sees only the front of the stage.
            Stage.Camera(new Vector3(0f, 0f, -10f));
            // The box reaches from y = -4 to 0 and from z = 0 to 2, so its front lies at z = 0 and
            // its top is seen edge-on.
            Stage.Box(new Vector3(0f, -2f, 1f), new Vector3(20f, 4f, 2f), Color.White);
            var projector = new SceneObject("Shadow").Add<Projector>();
            // One unit above the top and exactly over the front edge, pointing down, so the
            // projection runs along the front face.
            projector.Transform.SetPlacement(new Vector3(-3f, 1f, 0f), Quaternion.Euler(90f, 180f, 0f));
            projector.Material = new Material("Level/Shadow");
            return projector;
        });
        game.StepFrames(1);
        var shown = Picture.OfScreen();
        shadow.Enabled = false;
        game.StepFrames(1);
        shown.ShouldMatch(Picture.OfScreen(), "shadow-front", 0.0);
    }

    [Fact]
    public void Image_effect_does_not_turn_the_image_upside_down()
    {
        using var game = Open();
        var camera = game.Build(() =>
        {
            // At y = 3 the box covers row 90 + 54 = 144, while its mirror row 36 stays black, so a
            // flipped picture would swap the two.
            Stage.Box(new Vector3(0f, 3f, 0f), Vector3.One, Card);
            return Stage.Camera(new Vector3(0f, 0f, -10f));
        });
        game.StepFrames(1);
        var plain = Picture.OfScreen();

        var shader = Shader.FromText("invert.glsl",
            """
            #pragma pass test=always write=off cull=off
            #include "picture.glsl"
            #ifndef VERTEX
            void main() { pixel = vec4(1.0 - texture(_MainTex, place).rgb, 1.0); }
            #endif

            """);
        var invert = new Material(shader);
        // The second round attaches a new buffer after the first was removed, which shows that the
        // effect can come and go repeatedly.
        for (var round = 0; round < 2; round++)
        {
            var buffer = new CommandBuffer();
            buffer.GetTemporary("_ImageEffectTexture", -1, -1);
            buffer.Blit(RenderTarget.Camera, "_ImageEffectTexture");
            buffer.Blit("_ImageEffectTexture", "_ImageEffectTexture", new Material("Image Effects/ImageEffectTexture"));
            buffer.Blit("_ImageEffectTexture", RenderTarget.Camera, invert, -1);
            buffer.ReleaseTemporary("_ImageEffectTexture");
            camera.AddCommandBuffer(CameraEvent.BeforeImageEffects, buffer);
            var attached = new List<CommandBuffer>();
            camera.GetCommandBuffers(CameraEvent.BeforeImageEffects, attached);
            Assert.Same(buffer, Assert.Single(attached));
            // An image inverted twice looks like the plain one, so the second frame also reveals a
            // result carried over from the first.
            game.StepFrames(2);
            var shown = Picture.OfScreen();
            shown.Should(shown[160, 144].b == 255 - plain[160, 144].b
                && shown[160, 36].b == 255, "The picture is not inverted once and upright", "effect");
            camera.RemoveCommandBuffer(CameraEvent.BeforeImageEffects, buffer);
            game.StepFrames(1);
            Picture.OfScreen().ShouldMatch(plain, "effect-off", 0.0);
        }
    }

    [Fact]
    public void Screenshot_can_be_taken_while_the_game_is_paused()
    {
        using var game = Open();
        game.Build(() =>
        {
            Stage.Box(Vector3.Zero, new Vector3(4f, 4f, 1f), Card);
            return Stage.Camera(new Vector3(0f, 0f, -10f));
        });
        Time.Scale = 0f;
        var path = Path.Combine(game.Host.DataFolder, "shots", "photo.png");
        ScreenCapture.Capture(path, 2);
        // Capture only requests the picture; the file appears during the next frame, even at time
        // scale 0.
        Assert.False(File.Exists(path));
        game.StepFrames(1);
        var photo = Texture2D.Decode(File.ReadAllBytes(path), readable: true)!;
        // The factor 2 doubles the window size. The box is 4 units wide, or 144 photo pixels
        // around the centre, so (5, 5) shows the black background.
        Assert.Equal((640, 360), (photo.Width, photo.Height));
        Assert.True(photo.GetPixel(320, 180).b > 0.3f);
        Assert.Equal(Color.Black, photo.GetPixel(5, 5));
        Assert.Single(Directory.GetFiles(Path.GetDirectoryName(path)!));
        game.StepFrames(1);
        Assert.Equal(320, Picture.OfScreen().Width);
    }

    [Fact]
    public void Greyscale_effect_keeps_the_colours_of_marked_objects()
    {
        using var game = Open();
        var (marked, plain) = game.Build(() =>
        {
            var camera = Stage.Camera(new Vector3(0f, 0f, -10f));
            camera.Object.Add<PostLayer>();
            var profile = DataAsset.Create<PostProfile>();
            var effect = profile.Add<Grey>();
            effect.enabled.Override(true);
            effect.intensity.Override(1f);
            new SceneObject("Volume").Add<PostVolume>().Profile = profile;
            return (Stage.Box(new Vector3(-3f, 0f, 0f), new Vector3(3f, 3f, 1f), Card),
                Stage.Box(new Vector3(3f, 0f, 0f), new Vector3(3f, 3f, 1f), Card));
        });
        var block = new PropertyBlock();
        // The value 2 marks the left box in the stencil; GreyRenderer hands the same 2 to its
        // shader as value and mask.
        block.SetFloat("_Stencil", 2f);
        block.SetFloat("_StencilWriteMask", 2f);
        marked.SetPropertyBlock(block);
        game.StepFrames(1);
        var shown = Picture.OfScreen();
        Color32 left = shown[X(-3f), 90], right = shown[X(3f), 90];
        shown.Should(left.b > left.r + 60, "The marked box lost its colour", "grey");
        // Blue close to red means grey; the lower bound of 30 rules out a box that is simply
        // black.
        shown.Should(System.Math.Abs(right.b - right.r) < 3 && right.b > 30, "The plain box kept its colour", "grey");
    }

    private static SteppedGame Open() => new(new SdlWindow("Pictures", new Vector2Int(320, 180)));

    /// <summary>Converts an x coordinate to a pixel column, for a view 10 units high.</summary>
    private static int X(float place) => (int)(160f + place * 18f);

    /// <summary>
    /// Counts pixels by their blue channel, which works because the camera clears to black and the
    /// card colour is mostly blue.
    /// </summary>
    private static int Covered(Picture picture)
    {
        var covered = 0;
        for (var y = 0; y < picture.Height; y++)
            for (var x = 0; x < picture.Width; x++)
                if (picture[x, y].b > 20) covered++;
        return covered;
    }

    /// <summary>
    /// The attribute ties these settings to GreyRenderer, which reads them through Settings.
    /// </summary>
    [PostEffect(typeof(GreyRenderer), PostPlace.Greyscale)]
    private sealed class Grey : PostEffect
    {
        public PostParameter<float> intensity = new(0f);
    }

    private sealed class GreyRenderer : PostRenderer<Grey>
    {
        protected internal override void Render(PostContext context)
        {
            var sheet = context.Sheet("Hidden/VimbrelPostGreyscale");
            sheet.SetFloat("_GreyScaleIntensity", Settings.intensity);
            sheet.SetInt("_Stencil", 2);
            sheet.SetInt("_StencilMask", 2);
            context.Draw(sheet);
        }
    }
}
