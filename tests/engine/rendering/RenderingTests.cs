/*
 * Renders small scenes and compares pixels of the result with values that follow from the
 * geometry. A typical test opens a window, creates its objects inside Build, steps frames and then
 * reads the screen through Picture. Changes to objects or to Display show up after the next
 * stepped frame, so a step must stand between a change and its check. The tests of bounds, sprites
 * and image files need no window. Plain supplies an unlit white shader where lighting would
 * disturb the expected colours.
 */
using System;
using System.Collections.Generic;
using Silk.NET.OpenGL;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class RenderingTests
{
    [Theory]
    [InlineData(11f)]
    [InlineData(40f)]
    [InlineData(52f)]
    public void Antialiasing_makes_edges_smoother(float degrees)
    {
        using var game = new SteppedGame(new SdlWindow("Edges", new Vector2Int(320, 180)));
        var layer = game.Build(() =>
        {
            var box = Stage.Box(new Vector3(0f, -10f, 0f), new Vector3(40f, 20f, 1f), Color.White);
            box.SharedMaterial = new Material(Plain());
            box.Transform.Rotation = Quaternion.Euler(new Vector3(0f, 0f, degrees));
            // Turns the offset along with the box, so that the middle of its upper edge lies at
            // the origin, and thus at the centre of the screen, for each angle.
            box.Transform.Position = box.Transform.Rotation * new Vector3(0f, -10f, 0f);
            var camera = Stage.Camera(new Vector3(0f, 0f, -10f));
            var chain = camera.Object.Add<PostLayer>();
            chain.CutEdges = false;
            return chain;
        });
        game.StepFrames(1);
        var rough = Error(Picture.OfScreen());
        layer.AntiAliasing = AntiAliasing.Smaa;
        game.StepFrames(1);
        var smooth = Picture.OfScreen();
        // Smoothing has to remove more than 70 % of the error of the rough picture.
        smooth.Should(Error(smooth) < rough * 0.3, $"The error is {Error(smooth):F0} after {rough:F0}", "edges");

        // Quick anti-aliasing only blends pixels along an edge.
        Display.SmoothsQuickly = true;
        game.StepFrames(1);
        // The two limits work together: with a tolerance of 90 the pictures must be nearly equal,
        // but with 5 they must differ, so the test also fails if the quick way isn't used at all.
        var quick = Picture.OfScreen();
        quick.Should(quick.Difference(smooth, 90) < 0.002 && quick.Difference(smooth, 5) > 0.002, "The edges aren't smoothed",
            "edges-quick");

        // Returns the sum of all pixels' errors: their differences from the exact share of the pixel that the box covers.
        double Error(Picture picture)
        {
            var (sin, cos) = Math.SinCos(Angles.ToRadians(degrees));
            var error = 0.0;
            for (var y = 0; y < picture.Height; y++)
            {
                for (var x = 20; x < picture.Width - 20; x++)
                {
                    // The signed distance in pixels from the pixel's centre to the edge, which
                    // passes through (160, 90). It is positive outside the box, and y grows
                    // upwards.
                    var above = (y + 0.5 - 90.0) * cos - (x + 0.5 - 160.0) * sin;
                    // The distance gives the share: a centre on the edge expects 0.5 × 255 =
                    // 127.5, one 0.25 pixels above it expects 63.75, and from half a pixel on it
                    // is 0 or 255.
                    error += Math.Abs(Math.Clamp(0.5 - above, 0.0, 1.0) * 255.0 - picture[x, y].r);
                }
            }

            return error;
        }
    }

    [Fact]
    public void Reduced_render_resolution_does_not_move_anything_on_the_screen()
    {
        using var game = new SteppedGame(new SdlWindow("Share", new Vector2Int(320, 180)));
        game.Build(static () =>
        {
            var first = Stage.Camera(new Vector3(0f, 0f, -10f));
            // The first camera draws layer 0. The second adds layer 5 afterwards, without
            // clearing, so it depends on the colours and depths that the first one left.
            first.LayerMask = 1;
            var second = Stage.Camera(new Vector3(0f, 0f, -10f));
            (second.LayerMask, second.Clear, second.Order) = (1 << 5, CameraClear.Nothing, 1f);
            Stage.Box(Vector3.Zero, new Vector3(4f, 4f, 1f), Color.Red);
            // Half of the blue box is behind the red one, which is drawn by another camera.
            Stage.Box(new Vector3(2f, 0f, 3f), new Vector3(4f, 2f, 1f), Color.Blue).Object.Layer = 5;
            var canvas = new SceneObject("Canvas", typeof(RectTransform)).Add<Canvas>();
            // A line this thin shows at once if the canvas is blurred or shifted along with the
            // smaller picture.
            var line = new SceneObject("Line", typeof(RectTransform));
            line.Transform.SetParent(canvas.Transform, keepWorldPlacement: false);
            ((RectTransform)line.Transform).SizeDelta = new Vector2(1f, 40f);
            line.Add<Image>();
            return first;
        });
        game.StepFrames(2);
        var whole = Picture.OfScreen();
        // From here on the scene is drawn at half the width and height, yet the screen must match
        // the full picture within the tolerance.
        Display.PictureShare = 0.5f;
        game.StepFrames(1);
        Picture.OfScreen().ShouldMatch(whole, "level-smaller", 0.02);
    }

    [Fact]
    public void Shadow_on_a_thin_object_is_not_darkened_by_the_shadow_on_the_floor_below()
    {
        using var game = new SteppedGame(new SdlWindow("Thin", new Vector2Int(320, 180)));
        var floor = game.Build(static () =>
        {
            // From 8 up and 8 back, an angle of 45° points the camera at the origin, so pixel
            // (160, 90) shows the shaded top of the thin box.
            var camera = Stage.Camera(new Vector3(0f, 8f, -8f));
            camera.Transform.Rotation = Quaternion.Euler(45f, 0f, 0f);
            camera.Object.Add<PostLayer>().CutEdges = false;
            var shadow = new SceneObject("Shadow").Add<Projector>();
            shadow.Transform.Position = new Vector3(0f, 2f, 0f);
            shadow.Transform.Rotation = Quaternion.Euler(90f, 0f, 0f);
            shadow.Material = new Material("Level/Shadow");
            Stage.Box(new Vector3(0f, 0.01f, 0f), new Vector3(4f, 0.02f, 4f), Color.White);
            // The top of the floor is at y = 0, directly below the thin box, which reaches from 0
            // to 0.02. Both lie within the same shadow.
            return Stage.Box(new Vector3(0f, -1f, 0f), new Vector3(20f, 2f, 20f), Color.White);
        });
        game.StepFrames(1);
        var both = Picture.OfScreen()[160, 90].r;
        // Without the floor there is no second shadow below the box. If that one had darkened the
        // first picture, the pixel would now be brighter.
        floor.Enabled = false;
        game.StepFrames(1);
        Assert.InRange(Picture.OfScreen()[160, 90].r - both, -2, 2);
    }

    [Theory]
    [InlineData(0.5f)]
    [InlineData(1.4f)]
    public void Brightness_setting_changes_all_colours_by_the_same_factor(float factor)
    {
        using var game = new SteppedGame(new SdlWindow("Brightness", new Vector2Int(64, 36)));
        // The colours leave room for the larger factor: 0.6 × 1.4 = 0.84, so no channel is cut off
        // at 1.
        game.Build(static () => Stage.Camera(new Vector3(0f, 0f, -10f)).ClearColor = new Color(0.4f, 0.6f, 0.2f));
        game.StepFrames(1);
        var usual = Picture.OfScreen()[8, 8];
        Display.Brightness = factor;
        game.StepFrames(1);
        var changed = Picture.OfScreen()[8, 8];
        Assert.InRange(changed.r - usual.r * factor, -2f, 2f);
        Assert.InRange(changed.g - usual.g * factor, -2f, 2f);
    }

    [Fact]
    public void Sorting_order_of_transparent_objects_takes_precedence_over_their_distance()
    {
        using var game = new SteppedGame(new SdlWindow("Order", new Vector2Int(64, 36)));
        var (near, far) = game.Build(() =>
        {
            Stage.Camera(new Vector3(0f, 0f, -10f));
            // The camera looks along +z from -10, so the red pane at -1 is in front of the blue
            // one at 1. Transparent panes are drawn from back to front, and the last one drawn is
            // seen.
            return (Pane(Color.Red, -1f), Pane(Color.Blue, 1f));
        });
        Assert.Equal("red", Shown());
        // A higher sorting order draws the blue pane last, although it is farther away.
        far.SortingOrder = 1;
        Assert.Equal("blue", Shown());
        // The render queue in turn outranks the sorting order. Each pane has its own material, so
        // this leaves the blue one alone.
        near.SharedMaterial!.RenderQueue = RenderQueue.Transparent + 1;
        Assert.Equal("red", Shown());

        // Steps a frame first, so each call sees the changes made just before it.
        string Shown()
        {
            game.StepFrames(1);
            return Picture.OfScreen()[32, 18].r > 128 ? "red" : "blue";
        }

        static SpriteRenderer Pane(Color color, float z)
        {
            var pane = new SceneObject("Pane").Add<SpriteRenderer>();
            pane.Transform.Position = new Vector3(0f, 0f, z);
            pane.Sprite = new Sprite(PlainTextures.White, new Rect(0f, 0f, 1f, 1f), new Vector2(0.5f, 0.5f), 0.2f);
            pane.SharedMaterial = new Material("Level/Sprite");
            pane.Color = color;
            return pane;
        }
    }

    [Fact]
    public void Camera_with_a_replacement_shader_renders_only_objects_with_a_matching_tag()
    {
        using var game = new SteppedGame(new SdlWindow("Replacement", new Vector2Int(64, 36)));
        var camera = game.Build(() =>
        {
            // The tag has the value that Plain's shader declares for "Kind". The box on the right
            // lacks it and must be left out.
            Stage.Box(new Vector3(-3f, 0f, 0f), new Vector3(4f, 4f, 1f), Color.Red).SharedMaterial!.SetTag("Kind", "Lamp");
            Stage.Box(new Vector3(3f, 0f, 0f), new Vector3(4f, 4f, 1f), Color.Red);
            return Stage.Camera(new Vector3(0f, 0f, -10f));
        });
        // A disabled camera isn't drawn by StepFrames, so the call of Render below is what fills
        // the target.
        camera.Enabled = false;
        camera.Target = new RenderTexture(64, 36);
        camera.SetReplacementShader(Plain(), "Kind");
        game.StepFrames(1);
        camera.Render();
        var picture = Picture.Of(camera.Target);
        // Both boxes are red, without green. A green value of 255 on the left therefore proves
        // that the white replacement was used, and 0 on the right that nothing white was drawn
        // there.
        Assert.Equal((255, 0), (picture[20, 18].g, picture[44, 18].g));
        // Rendering by hand into a texture doesn't mark an object as visible.
        Assert.False(SceneObject.FindFirst<MeshRenderer>()!.IsVisible);
    }

    [Fact]
    public void Debug_lines_are_visible_only_while_enabled()
    {
        using var game = new SteppedGame(new SdlWindow("Lines", new Vector2Int(64, 36)));
        game.Build(() => Stage.Camera(new Vector3(0f, 0f, -10f)));
        // Drawn while lines are disabled, so it must be dropped and not kept: it may not show up
        // in the checks after lines are enabled either.
        DebugLines.Draw(new Vector3(-9f, 0.1f), new Vector3(9f, 0.1f), Color.Red, 1f);
        Assert.False(IsShown());
        DebugLines.Enabled = true;
        DebugLines.Draw(new Vector3(-9f, 0.1f), new Vector3(9f, 0.1f), Color.Red);
        Assert.True(IsShown());
        // The line drawn without a duration lasts for one frame, which the previous check used up.
        Assert.False(IsShown());

        bool IsShown()
        {
            game.StepFrames(1);
            return Picture.OfScreen()[32, 18].r > 100;
        }
    }

    [Fact]
    public void Image_effects_can_read_the_depth_of_the_scene()
    {
        using var game = new SteppedGame(new SdlWindow("Depth", new Vector2Int(64, 36)));
        var camera = game.Build(() =>
        {
            Stage.Box(Vector3.Zero, new Vector3(4f, 4f, 1f), Color.White);
            var eye = Stage.Camera(new Vector3(0f, 0f, -10f));
            (eye.Near, eye.Far, eye.DepthTexture) = (1f, 20f, DepthTextureMode.Depth);
            return eye;
        });
        camera.Object.Add<Depths>();
        game.StepFrames(1);
        // Near is shown bright and far dark. The centre is expected at (1 - 8.5 / 19) × 255, about
        // 141.
        var shown = Picture.OfScreen();
        // The front of the box is 9.5 units from the camera, and so 8.5 from the near plane.
        Assert.Equal((1.0 - 8.5 / 19.0) * 255.0, shown[32, 18].r, 2.0);
        // Nothing is drawn in the corner, so its depth is that of the far plane.
        Assert.Equal(0, shown[2, 2].r);
    }

    [Fact]
    public void Invalid_mesh_does_not_prevent_other_meshes_from_being_drawn()
    {
        using var game = new SteppedGame(new SdlWindow("Broken", new Vector2Int(64, 36)));
        game.Build(() =>
        {
            var broken = Shapes.Cube();
            // The cube has 24 vertices, so index 99 points past their end.
            broken.SetTriangles([0, 1, 99]);
            Stage.Box(Vector3.Zero, Vector3.One, Color.White, broken);
            // These vertices refer to bone 7, but the mesh has a single bind pose.
            var limp = Shapes.Cube();
            (limp.Name, limp.BindPoses, limp.BoneWeights) = ("Limp", [Matrix4x4.Identity],
                Array.ConvertAll(limp.Vertices, static _ => new BoneWeight { bone0 = 7, weight0 = 1f }));
            var skin = new SceneObject("Skin").Add<SkinnedRenderer>();
            (skin.SharedMesh, skin.SharedMaterial) = (limp, new Material("Level/Paper"));
            // Baking already reports the wrong bones during Build, which is why "Limp" comes
            // before "Cube" in the log.
            skin.BakeMesh(new Mesh());
            Stage.Box(Vector3.Zero, new Vector3(5f, 5f, 1f), Color.White);
            return Stage.Camera(new Vector3(0f, 0f, -10f));
        });
        game.StepFrames(3);
        // Exactly two entries are accepted after three frames, so each broken mesh may be reported
        // once and not again in each frame.
        Assert.Collection(game.Log, entry => Assert.Contains("Limp", entry.Message), entry => Assert.Contains("Cube", entry.Message));
        // The large valid box, created after the broken ones, must still be there.
        Assert.True(Picture.OfScreen()[32, 18].r > 100);
    }

    [Fact]
    public void New_screen_resolution_takes_effect_in_the_next_frame()
    {
        using var game = new SteppedGame(new SdlWindow("Size", new Vector2Int(320, 180)));
        game.StepFrames(1);
        Assert.Equal((320, 180), (Display.Width, Display.Height));
        Display.SetResolution(160, 0, false);
        // The later request replaces the one before it, whose height is 0. Neither has an effect
        // until a frame is stepped, as the next check shows.
        Display.SetResolution(160, 90, true);
        Assert.Equal(320, Display.Width);
        game.StepFrames(1);
        Assert.Equal((160, 90), (Display.Width, Display.Height));
        Assert.Equal(160, Picture.OfScreen().Width);
        Assert.True(Display.Dpi > 0f);
        // The centre of the window is the centre of the image, whatever the scale.
        var window = game.Host.Window!.Size;
        Assert.Equal(new Vector2(80f, 45f), Display.FromWindow(new Vector2(window.x * 0.5f, window.y * 0.5f)));
        // Without a notch, the safe area is the whole screen.
        Assert.Equal(new Rect(0f, 0f, 160f, 90f), Display.SafeArea);
    }

    [Fact]
    public unsafe void Square_image_is_shown_between_black_bars_in_a_wide_window()
    {
        using var game = new SteppedGame(new ShutteredWindow(new SdlWindow("Window", new Vector2Int(200, 100))));
        game.Build(() =>
        {
            // The box covers y from 0 to 10, so the upper half of the image is white and the lower
            // half keeps the red clear colour.
            Stage.Box(new Vector3(0f, 5f, 0f), new Vector3(40f, 10f, 1f), Color.White).SharedMaterial = new Material(Plain());
            var camera = Stage.Camera(new Vector3(0f, 0f, -10f));
            camera.ClearColor = Color.Red;
            return camera;
        });
        // A square image in a window twice as wide as high.
        Display.SetResolution(50, 50, true);
        game.StepFrames(2);
        // Draws the finished image, with its bars, into framebuffer 0, the window itself, which is
        // read below. Picture.OfScreen wouldn't do here, as the bars belong to the window.
        Display.Show(Drawing.ScreenTexture!);
        var gl = Graphics.Gl;
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, 0);
        var (width, height) = (game.Host.Window!.Size.x, game.Host.Window.Size.y);
        Assert.Equal(Color.Black, At(2, height / 2));
        // OpenGL counts rows from the bottom, so height - 5 is near the top.
        Assert.Equal(Color.White, At(width / 2, height - 5));
        Assert.Equal(Color.Red, At(width / 2, 5));

        Color At(int x, int y)
        {
            Color32 pixel;
            gl.ReadPixels(x, y, 1, 1, PixelFormat.Rgba, PixelType.UnsignedByte, &pixel);
            // The alpha of a window's framebuffer has no meaning here, and the expected colours
            // are opaque.
            pixel.a = 255;
            return pixel;
        }
    }

    [Fact]
    public void Ribbon_trail_stays_in_place_while_it_fades()
    {
        using var game = new SteppedGame();
        var ribbon = game.Build(() => new SceneObject("Ribbon").Add<RibbonTrail>());
        ribbon.Activate();
        for (var i = 0; i < 10; i++)
        {
            ribbon.Transform.Position = new Vector3(i * 0.1f, 0f);
            game.StepFrames(1);
        }

        ribbon.StopSmoothly(1f);
        // The trail now has its final shape. Moving its own transform afterwards must not drag it
        // along.
        var stood = ribbon.Bounds.center;
        ribbon.Transform.Position = new Vector3(50f, 0f);
        game.StepFrames(1);
        Assert.Equal(stood, ribbon.Bounds.center);

        var orb = new SceneObject("Orb");
        // A parent does carry the stopped trail: raising the orb by 7 raises the centre of the
        // bounds by 7.
        ribbon.Transform.SetParent(orb.Transform);
        orb.Transform.Position = new Vector3(0f, 7f);
        Assert.Equal(stood.y + 7f, ribbon.Bounds.center.y, 3);
        // Longer than the fade of 1 second, after which nothing is left and the bounds have no
        // size.
        game.Step(1.1);
        Assert.Equal(default, ribbon.Bounds.extents);
    }

    [Fact]
    public void Bounding_box_of_a_line_contains_all_its_points()
    {
        using var game = new SteppedGame();
        var (trail, line) = game.Build(() => (new SceneObject("Trail").Add<TrailRenderer>(), new SceneObject("Line").Add<LineRenderer>()));
        trail.Seconds = 0.5f;
        for (var i = 0; i <= 60; i++)
        {
            // The trail moves 1/6 unit in each frame, or 10 units a second at 60 frames a second,
            // so half a second leaves about 5 units.
            trail.Transform.Position = new Vector3(i / 6f, 0f);
            game.StepFrames(1);
        }

        // The trail must only show the path of the last half second.
        Assert.InRange(trail.Bounds.Size.x, 4.8f, 5.6f);
        line.PointCount = 3;
        // PointCount is 3, so the fourth point is ignored. With it, the box would be over 100
        // wide. The three others span 1 × 5, and the remaining 0.1 is for the thickness of the
        // line.
        line.SetPoints([Vector3.Zero, Vector3.Right, new Vector3(1f, 5f), new Vector3(100f, 0f)]);
        Assert.Equal(5.1f, line.Bounds.Size.y, 3);
        Assert.Equal(1.1f, line.Bounds.Size.x, 3);
    }

    [Fact]
    public void Sprite_requests_its_missing_texture_atlas_only_once()
    {
        using var game = new SteppedGame();
        var asked = new List<string>();
        Action<SpriteAtlas>? answer = null;
        // The handler keeps the callback instead of answering at once, so the sprite stays without
        // a texture and is asked for it a second time.
        SpriteAtlas.Requested += (tag, callback) =>
        {
            asked.Add(tag);
            answer = callback;
        };
        var sprite = Sprite.FromAtlas("Icons", "Key", new Vector2(4f, 4f));
        Assert.Null(sprite.Texture);
        Assert.Null(sprite.Texture);
        Assert.Equal(["Icons"], asked);
        answer!(new SpriteAtlas(new Texture2D(16, 16), ["Coin", "Key"], [new Rect(0f, 0f, 4f, 4f), new Rect(8f, 0f, 4f, 4f)]));
        Assert.Equal(16, sprite.Texture!.Width);
        // "Key" is the second area, and its place is given as a share of the atlas: 8 / 16 = 0.5
        // and 4 / 16 = 0.25.
        Assert.Equal(new Rect(0.5f, 0f, 0.25f, 0.25f), sprite.TextureArea);
    }

    [Fact]
    public void PNG_and_GIF_images_are_decoded_exactly()
    {
        var texture = new Texture2D(3, 2);
        texture.SetPixel(0, 0, Color.Red);
        texture.SetPixel(2, 1, Color.Green.WithAlpha(0.2f));
        var read = Texture2D.Decode(texture.EncodePng(), readable: true)!;
        Assert.Equal(texture.GetData().ToArray(), read.GetData().ToArray());
        // Outside the image the wrap mode decides. Repeating is in force first, so in this 3 × 2
        // image (3, 2) is (0, 0) again.
        Assert.Equal(Color.Red, read.GetPixel(3, 2));
        read.Wrap = TextureWrap.Clamp;
        // Clamping leads to the last pixel, (2, 1), the green one.
        Assert.Equal(0.2f, read.GetPixel(9, 9).a, 2);
        read.Wrap = TextureWrap.Mirror;
        // Mirroring turns -1 into 0, whereas repeating would lead to the green pixel at (2, 1).
        Assert.Equal(Color.Red, read.GetPixel(-1, -1));
        // Data of an unknown format gives null and no exception.
        Assert.Null(Texture2D.Decode([1, 2, 3]));
        var gif = Texture2D.Decode(Convert.FromBase64String("R0lGODlhAQABAIAAAP8AAAAAACwAAAAAAQABAAACAkQBADs="), readable: true)!;
        Assert.Equal(Color.Red, gif.GetPixel(0, 0));
    }

    [Fact]
    public void Minimised_window_renders_nothing()
    {
        var window = new ShutteredWindow(new SdlWindow("Minimised", new Vector2Int(320, 180)));
        using var game = new SteppedGame(window);
        var camera = game.Build(static () =>
        {
            Stage.Box(Vector3.Zero, Vector3.One, Color.Red);
            return Stage.Camera(new Vector3(0f, 0f, -10f));
        });
        camera.ClearColor = Color.Green;
        game.StepFrames(1);
        var draws = Drawing.Statistics.Draws;
        // The box is in the middle, so this corner shows the clear colour, green.
        var before = Picture.OfScreen()[2, 2];

        window.IsShut = true;
        // The new colour reveals whether a frame was drawn: the corner must stay green while the
        // window is shut and change once it is open.
        camera.ClearColor = Color.Blue;
        game.StepFrames(3);
        Assert.Equal(0, Drawing.Statistics.Draws);
        Assert.Equal(before, Picture.OfScreen()[2, 2]);

        window.IsShut = false;
        game.StepFrames(1);
        // The count covers a single frame, so it returns to the same number and doesn't add up.
        Assert.Equal(draws, Drawing.Statistics.Draws);
        Assert.NotEqual(before, Picture.OfScreen()[2, 2]);
    }

    /// <summary>
    /// Sits on the camera and passes its image through the depth shader, so that the screen shows
    /// distances instead of colours.
    /// </summary>
    private sealed class Depths : Component
    {
        protected internal override void OnRenderImage(RenderTexture source, RenderTexture? destination) =>
            ImageCopy.Blit(source, destination, new Material("Effects/DepthGreyscale"));
    }

    /// <summary>Draws everything in white, without lighting.</summary>
    private static Shader Plain() => Shader.FromText("plain.glsl", """
        #pragma tag Kind Lamp
        #include "frame.glsl"
        #ifdef VERTEX
        void main()
        {
            gl_Position = _ViewProjection * vec4(toWorld(placement(), position), 1.0);
        }
        #else
        void main()
        {
            pixel = vec4(1.0);
        }
        #endif
        """);
}
