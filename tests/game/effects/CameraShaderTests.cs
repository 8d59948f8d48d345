/*
 * Renders small scenes in a real window and reads back what camera and object components hand to
 * shaders. The first test checks global values for camera and light, then follows a turning wheel
 * whose angle ends up in another object's material. The second resizes the screen and checks the
 * texture of an additional camera.
 */
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Effects;

/// <summary>Tests the global shader values set by cameras and objects.</summary>
public sealed class CameraShaderTests
{
    [Fact]
    public void Shaders_receive_the_current_camera_and_light_positions()
    {
        using var game = new SteppedGame(new SdlWindow("Drivers", new Vector2Int(64, 36)));
        var pictures = 0;
        var (wheel, belt) = game.Build(() =>
        {
            var camera = Stage.Camera(new Vector3(0f, 2f, -9f));
            camera.Object.Add<Cam2World>();
            camera.Object.Add<OnPostRenderEvent>().PostRender += () => pictures++;
            var pointer = camera.Object.Add<CamDir>();
            // Straight ahead of the camera, which stands at the same x and y, so the expected
            // direction is exactly forward.
            pointer.directionPointer = new SceneObject("Pointer") { Transform = { Position = new Vector3(0f, 2f, 3f) } }.Transform;
            // The light number becomes part of the global's name, and the radius its fourth
            // component.
            var lamp = new SceneObject("Lamp") { Transform = { Position = new Vector3(1f, 2f, 3f) } }.Add<LightPos2Shader>();
            (lamp.lightNumber, lamp.lightRadius) = (12, 4f);
            var shown = Stage.Box(Vector3.Zero, Vector3.One, Color.White);
            var wheel = new SceneObject("Wheel") { Transform = { Rotation = Quaternion.Euler(0f, 350f, 0f) } }.Add<RotationsToShader>();
            wheel.objectWithMat = shown.Transform;
            return (wheel, shown);
        });
        game.StepFrames(2);
        Assert.Equal(new Vector3(0f, 2f, -9f), ShaderGlobals.GetMatrix("_Camera2World").Position);
        Assert.Equal(Vector3.Forward, (Vector3)ShaderGlobals.GetVector("_CamDir"));
        Assert.Equal(new Vector4(1f, 2f, 3f, 4f), ShaderGlobals.GetVector("_DarkLightPos12"));
        Assert.Equal(2, pictures);

        // The rotation must be counted correctly when it passes 0°, and over two full turns.
        wheel.Transform.Rotation = Quaternion.Euler(0f, 10f, 0f);
        game.StepFrames(1);
        // From 350° to 10° is 20° forwards, not 340° backwards.
        Assert.Equal(20f, wheel.currentRotation, 0.01f);
        // Steps of 50° stay below half a turn, which keeps the direction clear. Fourteen of them
        // add 700° to the 20° so far.
        for (var turn = 1; turn <= 14; turn++)
        {
            wheel.Transform.Rotation = Quaternion.Euler(0f, 10f + turn * 50f, 0f);
            game.StepFrames(1);
        }

        // The material receives the angle divided by 720, so two full turns give 1.
        Assert.Equal(720f / 720f, belt.Material!.GetFloat("_Rotations"), 0.001f);
    }

    [Fact]
    public void Second_cameras_texture_is_resized_with_the_screen()
    {
        using var game = new SteppedGame(new SdlWindow("Second", new Vector2Int(64, 36)));
        var times = 0;
        var second = game.Build(() =>
        {
            Stage.Camera(new Vector3(0f, 0f, -9f));
            var second = new SceneObject("Second").Add<Camera>().Object.Add<CameraReplacementShader>();
            second.OnRTRebuilt += () => times++;
            return second.Get<Camera>()!;
        });
        game.StepFrames(2);
        // Forgets rebuilds from the start of the scene, so that the one caused by the new
        // resolution is counted alone.
        times = 0;
        Display.SetResolution(128, 72, fullScreen: false);
        game.StepFrames(3);
        Assert.Equal((1, 128, 72), (times, second.Target!.Width, second.Target.Height));
    }
}
