/*
 * Checks that ShaderImageEffectCommandBuffer keeps its camera's command buffers in step with its
 * own state, first by listing the buffers per camera event and then by reading a pixel of the
 * drawn picture. The first test needs no window; the second opens a small one because it looks at
 * real output.
 */
using System.Collections.Generic;
using Engine;
using QuenbyCore.Rendering;
using Vimbrel.Tests.Kit;
using Xunit;

namespace QuenbyCore.Tests.Identifiable;

public sealed class ImageEffectTests
{
    [Fact]
    public void Inactive_image_effect_adds_no_commands_to_the_camera()
    {
        using var game = new SteppedGame();
        var effect = game.Build(() =>
        {
            var made = new SceneObject("Camera").Add<ShaderImageEffectCommandBuffer>();
            made.camera = made.Object.Add<Camera>();
            made.material.obj = new Material("Hidden/Copy").Shader;
            return made;
        });
        var camera = effect.camera!;
        // Switching off and on is repeated because a buffer that was not removed would pile up and
        // fail Assert.Single in the next round. No frame is stepped after SetActive, so the change
        // must be immediate.
        for (var round = 0; round < 3; round++)
        {
            Assert.Equal("Shader Image Effect", Assert.Single(Buffers(camera, CameraEvent.BeforeImageEffects)).Name);
            game.StepFrames(1);
            effect.Object.SetActive(false);
            Assert.Empty(Buffers(camera, CameraEvent.BeforeImageEffects));
            effect.Object.SetActive(true);
        }

        effect.cameraEvent = CameraEvent.AfterImageEffects;
        // cameraEvent already holds the new event here, yet the buffer has to leave the event it
        // was added to. Otherwise it would run at both.
        effect.SetCommandBufferDirty();
        Assert.Empty(Buffers(camera, CameraEvent.BeforeImageEffects));
        Assert.Single(Buffers(camera, CameraEvent.AfterImageEffects));

        // Without a material the command buffer is removed from the camera.
        effect.material.obj = null;
        effect.SetCommandBufferDirty();
        Assert.Empty(Buffers(camera, CameraEvent.AfterImageEffects));
        Assert.Equal("NULL", effect.ShaderName);
    }

    [Fact]
    public void Disabled_image_effect_does_not_change_the_image()
    {
        using var game = new SteppedGame(new SdlWindow("Effects", new Vector2Int(64, 36)));
        var effect = game.Build(() =>
        {
            var made = new SceneObject("Camera").Add<ShaderImageEffectCommandBuffer>();
            made.camera = made.Object.Add<Camera>();
            // The camera clears to blue, and the shader's bgra swizzle swaps red and blue, so the
            // centre pixel turns red while the effect runs and is blue again once it is disabled.
            // The limits of 200 and 50 leave room for small colour differences.
            made.camera.ClearColor = new Color(0f, 0f, 1f);
            made.copyScreenBufferToMainTexture = made.fixFlipping = true;
            made.material.obj = Shader.FromText("red.glsl",
                """
                #pragma pass test=always write=off cull=off
                #include "picture.glsl"
                #ifndef VERTEX
                void main() { pixel = texture(_MainTex, place).bgra; }
                #endif

                """);
            return made;
        });
        game.StepFrames(2);
        var shown = Picture.OfScreen()[32, 18];
        Assert.True(shown.r > 200 && shown.b < 50, $"{shown}");
        effect.Enabled = false;
        game.StepFrames(1);
        shown = Picture.OfScreen()[32, 18];
        Assert.True(shown.b > 200 && shown.r < 50, $"{shown}");
    }

    /// <summary>
    /// Fills a new list on each call, so a result never contains buffers from an earlier query.
    /// </summary>
    private static List<CommandBuffer> Buffers(Camera camera, CameraEvent when)
    {
        var buffers = new List<CommandBuffer>();
        camera.GetCommandBuffers(when, buffers);
        return buffers;
    }
}
