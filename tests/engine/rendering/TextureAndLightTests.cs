/*
 * Draws one or two simple objects in most tests, changes a texture, scale or command buffer
 * between frames where needed, and checks the pixels read back. Open gives a 320 by 180 game, Eye
 * the usual camera at z = -10, and Middle steps one frame before it returns the centre pixel, so
 * calling it also advances the game. Fixed pixel positions depend on that window and on a view 10
 * units high, which makes 18 pixels a unit.
 */
using System.Linq;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

/// <summary>
/// Tests that objects are drawn correctly while their textures change or disappear, and in special cases, such as being scaled flat.
/// </summary>
public sealed class TextureAndLightTests
{
    [Fact]
    public void Changed_texture_is_visible_in_the_next_frame()
    {
        using var game = Open();
        var texture = new Texture2D(1, 1);
        game.Build(() =>
        {
            Stage.Box(Vector3.Zero, Vector3.One * 5f, Color.White).SharedMaterial!.MainTexture = texture;
            return Eye();
        });
        texture.SetPixels([new Color32(255, 255, 255)]);
        var white = Middle(game);
        texture.SetPixels([new Color32(255, 0, 0)]);
        // Pure red must be as bright as the red channel of white, since the light on the box is
        // unchanged.
        Assert.Equal(new Color32(white.r, 0, 0), Middle(game));
        texture.Destroy();
        Assert.Equal(white, Middle(game));
        Assert.Empty(game.Log);
    }

    [Fact]
    public void Compressed_texture_is_decompressed_only_while_visible()
    {
        using var game = Open();
        var painted = new Texture2D(2, 2) { IsKeptPacked = true, Filter = TextureFilter.Nearest };
        // The first two pixels are the lower row, the last two the upper one. The box covers rows
        // 45 to 135, so row 60 shows red and row 120 green.
        painted.SetPixels([new Color32(255, 0, 0), new Color32(255, 0, 0), new Color32(0, 255, 0), new Color32(0, 255, 0)]);
        var box = game.Build(() =>
        {
            Eye();
            var box = Stage.Box(Vector3.Zero, Vector3.One * 5f, Color.White);
            box.SharedMaterial!.MainTexture = TextureFile.Read(TextureFile.Write(painted));
            return box;
        });
        for (var i = 0; i < 2; i++)
        {
            // In the first round no frame has drawn the box yet; in the second, this checks that
            // the 310 hidden frames released the unpacked picture.
            Assert.Equal(0, UnpackedPictures.Count);
            box.Object.SetActive(true);
            game.StepFrames(1);
            var shown = Picture.OfScreen();
            Assert.Equal((true, false, false, true), (shown[160, 60].r > 0, shown[160, 60].g > 0, shown[160, 120].r > 0,
                shown[160, 120].g > 0));
            Assert.Equal(1, UnpackedPictures.Count);
            box.Object.SetActive(false);
            game.StepFrames(310);
        }

        Assert.Empty(game.Log);
    }

    [Fact]
    public void Updating_a_texture_in_every_frame_does_not_change_other_textures()
    {
        using var game = Open();
        Texture2D left = new(1, 1), right = new(1, 1);
        game.Build(() =>
        {
            Stage.Box(new Vector3(-3f, 0f, 0f), Vector3.One * 4f, Color.White).SharedMaterial!.MainTexture = left;
            Stage.Box(new Vector3(3f, 0f, 0f), Vector3.One * 4f, Color.White).SharedMaterial!.MainTexture = right;
            return Eye();
        });
        Color32 red = new(255, 0, 0), green = new(0, 255, 0);
        right.SetPixels([green]);
        foreach (var color in (Color32[])[red, green, red])
        {
            left.SetPixels([color]);
            game.StepFrames(1);
            var shown = Picture.OfScreen();
            // Column 106 lies in the left box and 214 in the right one, which must stay green
            // whatever the left one gets.
            Assert.Equal((color.r > 0, false), (shown[106, 90].r > 0, shown[214, 90].r > 0));
        }
    }

    [Fact]
    public void Near_objects_hide_distant_ones_even_without_a_depth_buffer()
    {
        using var game = Open();
        var camera = game.Build(() =>
        {
            // The near box is added first, so drawing in plain creation order would leave blue on
            // top.
            Stage.Box(new Vector3(0f, 0f, -3f), Vector3.One * 3f, Color.Red);
            Stage.Box(new Vector3(0f, 0f, 3f), Vector3.One * 3f, Color.Blue);
            return Eye();
        });
        camera.Target = new RenderTexture(32, 32, depthBits: 0);
        game.StepFrames(1);
        Assert.Equal(0, Picture.Of(camera.Target)[16, 16].b);
    }

    [Fact]
    public void Command_buffer_is_removed_when_its_render_texture_is_destroyed()
    {
        using var game = Open();
        var camera = game.Build(() =>
        {
            Stage.Box(Vector3.Zero, Vector3.One * 5f, Color.White);
            return Eye();
        });
        var before = Middle(game);
        var target = new RenderTexture(8, 8);
        var buffer = new CommandBuffer();
        buffer.SetTarget(target);
        buffer.ClearTarget(true, true, Color.Red);
        camera.AddCommandBuffer(CameraEvent.BeforeImageEffects, buffer);
        Assert.Equal(before, Middle(game));
        target.Destroy();
        // Two frames run after the target is gone, yet the log must hold one entry, so the problem
        // is not reported again in every frame.
        Assert.Equal(before, Middle(game));
        Assert.Equal(before, Middle(game));
        Assert.Single(game.Log);
    }

    [Fact]
    public void Object_scaled_to_zero_thickness_is_lit_correctly()
    {
        using var game = Open();
        var box = game.Build(() =>
        {
            Eye();
            return Stage.Box(Vector3.Zero, Vector3.One * 5f, Color.White);
        });
        var full = Middle(game);
        // A scale of 0 has no reciprocal, so a normal corrected by the inverse scale would be
        // undefined. The front still faces the camera and must stay about as bright.
        box.Transform.LocalScale = new Vector3(5f, 5f, 0f);
        var flat = Middle(game);
        Assert.InRange(flat.r, full.r - 12, full.r + 12);
    }

    [Fact]
    public void Post_processing_causes_no_bright_line_at_the_edge_of_the_screen()
    {
        using var game = Open();
        game.Build(() =>
        {
            var ground = Stage.Box(Vector3.Zero, new Vector3(60f, 1f, 60f), new Color(0.2f, 0.3f, 0.2f));
            ground.Transform.Rotation = Quaternion.Euler(new Vector3(-50f, 0f, 0f));
            var camera = Eye();
            camera.Object.Add<PostLayer>();
            return camera;
        });
        game.StepFrames(1);
        var shown = Picture.OfScreen();
        // Rows 0 and 179 are the outermost; they are compared with rows two further in, where the
        // evenly coloured ground should look nearly the same.
        foreach (var (rim, inner) in ((int, int)[])[(0, 2), (179, 177)])
            shown.Should(System.Math.Abs(shown[160, rim].r - shown[160, inner].r) < 12, $"Row {rim} stands out", "rim");
    }

    [Fact]
    public void Round_shadow_moves_smoothly_between_physics_steps()
    {
        using var game = Open();
        game.Build(() =>
        {
            var camera = Eye();
            camera.Transform.Position = new Vector3(0f, 10f, 0f);
            camera.Transform.Rotation = Quaternion.Euler(new Vector3(90f, 0f, 0f));
            Stage.Box(Vector3.Zero, new Vector3(40f, 0.1f, 40f), Color.White);
            var owner = new SceneObject("Owner").Add<Walker>();
            var shadow = new SceneObject("Shadow").Add<Projector>();
            shadow.Transform.SetParent(owner.Transform);
            shadow.Transform.LocalPosition = new Vector3(0f, 2f, 0f);
            // The world rotation is copied from the camera, so the projector points straight down
            // while it follows its parent.
            shadow.Transform.Rotation = camera.Transform.Rotation;
            shadow.Material = new Material("Level/Shadow");
            return owner;
        });
        // Between physics steps, each frame draws the moving object 0.25 units further, and its shadow must follow.
        var middles = new double[12];
        for (var i = 0; i < middles.Length; i++)
        {
            game.StepFrames(1, 0.01);
            var shown = Picture.OfScreen();
            // Row 150 is 60 pixels away from the shadow's path and serves as unshadowed floor. The
            // mean of the darker columns is the shadow's middle; Average throws if there are none.
            var dark = Enumerable.Range(0, 320).Where(x => shown[x, 90].r < shown[x, 150].r - 20).ToList();
            middles[i] = dark.Average();
        }

        // 0.25 units are 4.5 pixels, so even movement gives nearly equal differences. The first
        // two of the 11 are skipped. A shadow that waits for physics steps would mix pauses and
        // jumps.
        var steps = middles.Zip(middles.Skip(1), (a, b) => b - a).Skip(2).ToList();
        Assert.True(steps.Max() - steps.Min() <= 1.5, string.Join(" ", middles));
    }

    [Fact]
    public void Transparent_meshes_are_sorted_by_their_visible_centre_instead_of_their_pivot()
    {
        using var game = Open();
        game.Build(() =>
        {
            Pane(Color.Red, -3f, pivot: 9f);
            Pane(Color.Blue, 3f, pivot: -9f);
            return Eye();
        });
        Assert.Equal(new Color32(255, 0, 0), Middle(game));

        static void Pane(Color color, float z, float pivot)
        {
            var mesh = Shapes.Cube();
            // Cancels the pivot: with z = -3 and pivot 9 the corners move by -12, so the red cube
            // is centred at -3 while its object sits at 9. Sorting by pivot would draw blue last;
            // sorting by centre draws red last.
            mesh.SetVertices(mesh.Vertices.Select(corner => corner + Vector3.Forward * (z - pivot)).ToArray());
            // Depth writing is off and alpha is 1, so the pane drawn last covers the other. F1
            // turns the colour into shader literals such as 1.0.
            Stage.Box(new Vector3(0f, 0f, pivot), Vector3.One, color, mesh).SharedMaterial = new Material(Shader.FromText("pane.glsl", $$"""
                #pragma queue transparent
                #pragma pass blend=alpha write=off
                #include "frame.glsl"
                #ifdef VERTEX
                void main() { gl_Position = _ViewProjection * vec4(toWorld(placement(), position), 1.0); }
                #else
                void main() { pixel = vec4({{color.r:F1}}, 0.0, {{color.b:F1}}, 1.0); }
                #endif
                """));
        }
    }

    private static SteppedGame Open() => new(new SdlWindow("Lasting", new Vector2Int(320, 180)));

    private static Camera Eye() => Stage.Camera(new Vector3(0f, 0f, -10f));

    private static Color32 Middle(SteppedGame game)
    {
        game.StepFrames(1);
        return Picture.OfScreen()[160, 90];
    }

    private sealed class Walker : Component
    {
        /// <summary>
        /// Moves only in physics steps, at 25 units a second, so the frames in between depend on
        /// smoothing.
        /// </summary>
        protected internal override void OnPhysicsStep() => Transform.Position += new Vector3(25f * Time.Delta, 0f, 0f);
    }
}
