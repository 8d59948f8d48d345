/*
 * Checks the camera's coordinate conversions and the choice of the main camera. The conversion
 * test sends one known point to the screen, back to the world, along a ray and through the
 * matrices, so that these separate routes must agree with each other.
 */
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class CameraTests
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void World_position_is_converted_to_screen_coordinates_and_back(bool orthographic)
    {
        using var game = new SteppedGame();
        Display.SetResolution(1600, 900, false);
        game.StepFrames(1);
        var camera = Stage.Camera(new Vector3(3f, 4f, -10f));
        camera.Orthographic = orthographic;
        camera.Transform.Rotation = Quaternion.Euler(new Vector3(20f, 30f, 0f));
        // There is no offset along the camera's up axis, so the point must appear at half the
        // screen height, 450, with a depth of 12.
        var point = camera.Transform.Position + camera.Transform.Forward * 12f + camera.Transform.Right * 2.5f;

        var screen = camera.WorldToScreen(point);
        Assert.Equal(12f, screen.z, 4);
        Assert.Equal(450f, screen.y, 2);
        // The view is 10 units high by default, so 900 pixels give 90 per unit and x = 800 + 225 =
        // 1025.
        if (orthographic) Assert.Equal(800f + 2.5f * 90f, screen.x, 2);
        Assert.True(Vector3.Distance(point, camera.ScreenToWorld(screen)) < 1e-4f);

        var ray = camera.ScreenRay(screen);
        // Projects the point onto the ray; if the ray misses the point, the position found there
        // is too far away.
        var along = Vector3.Dot(point - ray.Origin, ray.Direction);
        Assert.True(Vector3.Distance(ray.GetPoint(along), point) < 1e-3f);

        // The matrices for the graphics card must give the same position on the screen.
        var clip = camera.Projection * camera.WorldToCamera * new Vector4(point.x, point.y, point.z, 1f);
        // Dividing by w gives -1 to 1 across the screen, which is then mapped to 0 to 1600. In the
        // orthographic case 0.28125 becomes 0.640625 and so 1025.
        Assert.Equal(screen.x, (clip.x / clip.w * 0.5f + 0.5f) * 1600f, 2);
    }

    [Fact]
    public void Next_camera_becomes_the_main_camera_when_the_first_is_deactivated()
    {
        using var game = new SteppedGame();
        var first = Stage.Camera(Vector3.Zero);
        var second = Stage.Camera(Vector3.Zero);
        first.Object.Tag = second.Object.Tag = "MainCamera";
        Assert.Same(first, Camera.Main);
        first.Object.SetActive(false);
        Assert.Same(second, Camera.Main);
    }
}
