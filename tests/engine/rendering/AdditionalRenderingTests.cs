/*
 * Compares pixels of rendered pictures to check drawing outside the usual path: manual camera
 * renders, command buffers and projectors. Each test opens a small window, builds a scene through
 * game.Build, steps a frame and reads single pixels or whole pictures. The last test looks at no
 * picture and measures memory instead. The pixel positions rely on the window size in Open, whose
 * centre is at (80, 45).
 */
using System;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

/// <summary>
/// Tests cameras that render an extra frame on request, and objects that are drawn a second time by command buffers or projectors.
/// </summary>
public sealed class AdditionalRenderingTests
{
    [Fact]
    public void Manually_rendered_camera_shows_changes_made_since_the_last_frame()
    {
        using var game = Open();
        var (camera, box) = game.Build(static () =>
            (Stage.Camera(new Vector3(0f, 0f, -10f)), Stage.Box(Vector3.Zero, Vector3.One, Color.White)));
        camera.Target = new RenderTexture(32, 32);
        // The camera sees layer 5 only, and the box moves there after the frame, so nothing from
        // that frame can light the picture.
        camera.LayerMask = 1 << 5;
        game.StepFrames(1);
        box.Object.Layer = 5;
        box.Get<MeshFilter>()!.SharedMesh = Shapes.Cube(8f);
        // No frame is stepped after the changes, so Render itself has to pick up the new layer and
        // mesh.
        camera.Render();
        var picture = Picture.Of(camera.Target);
        // The centre needs the new layer; the pixel 11 columns to the left also needs the larger
        // cube.
        Assert.True(picture[16, 16].r > 100 && picture[5, 16].r > 100, "The camera still looks at the last frame.");
    }

    [Fact]
    public void Object_drawn_by_a_command_buffer_looks_the_same_as_one_drawn_normally()
    {
        using var game = Open();
        var (camera, pole) = game.Build(static () =>
        {
            var pole = Poles.Make(Color.White);
            pole.Bones[1]!.LocalRotation = Quaternion.Euler(0f, 0f, 50f);
            // A negative scale on one axis mirrors the pole and reverses the winding of its
            // triangles. Together with the bent bone this covers both skinning and culling in the
            // command buffer's path.
            pole.Transform.LocalScale = new Vector3(-2f, 2f, 2f);
            return (Stage.Camera(new Vector3(0f, 0f, -10f)), pole);
        });
        game.StepFrames(1);
        var usual = Picture.OfScreen();
        var buffer = new CommandBuffer();
        buffer.DrawRenderer(pole, pole.SharedMaterial!);
        // With the normal drawing switched off, only the command buffer can put the pole into the
        // second picture.
        pole.Enabled = false;
        camera.AddCommandBuffer(CameraEvent.BeforeImageEffects, buffer);
        game.StepFrames(1);
        Picture.OfScreen().ShouldMatch(usual, "drawn-again");
        // Two pictures without a pole would match as well, so a scene without it must look
        // different from the first picture.
        var empty = game.Build(static () => Stage.Camera(new Vector3(0f, 0f, -10f)));
        game.StepFrames(1);
        Assert.True(empty.Exists() && Picture.OfScreen().Difference(usual) > 0.01, "The pole isn't visible in the compared image.");
    }

    [Fact]
    public void Objects_drawn_by_a_command_buffer_are_hidden_by_objects_in_front()
    {
        using var game = Open();
        var colors = new RenderTexture(160, 90, 0);
        game.Build(() =>
        {
            Stage.Box(new Vector3(-3f, 0f, 0f), new Vector3(5f, 5f, 1f), Color.White);
            var camera = Stage.Camera(new Vector3(0f, 0f, -10f));
            var buffer = new CommandBuffer();
            // Colours go to a separate texture while the second argument stays the camera's
            // target, whose depth already contains the wall.
            buffer.SetTarget(colors, RenderTarget.Camera);
            buffer.DrawMesh(Shapes.Cube(9f), Matrix4x4.Placement(new Vector3(0f, 0f, 8f), Quaternion.Identity, Vector3.One),
                new Material("Level/Paper") { Color = Color.White });
            camera.AddCommandBuffer(CameraEvent.BeforeImageEffects, buffer);
            return camera;
        });
        game.StepFrames(1);
        var behind = Picture.Of(colors);
        // The wall spans x from -5.5 to -0.5 and the cube behind it from -4.5 to 4.5. Pixel 110 is
        // right of the centre and sees only the cube; pixel 50 is where both overlap and must stay
        // black.
        Assert.True(behind[110, 45].r > 50 && behind[50, 45].r == 0, "The wall in front no longer hides what lies behind.");
    }

    [Fact]
    public void Tilted_projector_casts_a_visible_shadow_on_a_large_floor()
    {
        using var game = Open();
        game.Build(static () =>
        {
            var camera = Stage.Camera(new Vector3(0f, 10f, 0f));
            camera.Transform.Rotation = Quaternion.Euler(90f, 0f, 0f);
            Stage.Box(Vector3.Zero, new Vector3(200f, 0.1f, 200f), Color.White);
            var lamp = new SceneObject("Lamp").Add<Projector>();
            lamp.Transform.Position = new Vector3(0f, 3f, -3f);
            // Tilted down by 45 degrees from 3 above and 3 behind the origin, the projector aims
            // at the origin, which is the centre of the camera's view.
            lamp.Transform.Rotation = Quaternion.Euler(45f, 0f, 0f);
            (lamp.Orthographic, lamp.FieldOfView, lamp.Material) = (false, 40f, new Material("Level/Shadow"));
            return lamp;
        });
        game.StepFrames(1);
        var shown = Picture.OfScreen();
        shown.Should(shown[80, 45].r < shown[10, 45].r - 40, "The projected shadow is missing", "tilted-lamp");
    }

    [Fact]
    public void Changing_blend_shapes_allocates_no_memory()
    {
        using var game = Open();
        var face = game.Build(static () =>
        {
            Stage.Camera(new Vector3(0f, 0f, -10f));
            return Poles.Make(Color.White);
        });
        // The first run lets one-time allocations such as buffers and compiled code happen before
        // the measurement.
        Blink(game, face, 100);
        // The counter covers the current thread only, so allocations on other threads do not show
        // up in the result.
        var before = GC.GetAllocatedBytesForCurrentThread();
        Blink(game, face, 50);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    private static void Blink(SteppedGame game, SkinnedRenderer face, int frames)
    {
        for (var i = 0; i < frames; i++)
        {
            // The weight runs through 0, 10, ... 60 and starts again, so it differs from the
            // previous frame's and the shape has to be updated.
            face.SetBlendShapeWeight(0, i % 7 * 10f);
            game.Host.Step(1.0 / 60.0);
        }
    }

    private static SteppedGame Open() => new(new SdlWindow("Drawn again", new Vector2Int(160, 90)));
}
