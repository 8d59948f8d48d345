/*
 * Checks that a material used by a template made before fog was enabled has its foggy shader
 * variant ready one frame after a camera is built.
 */
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class ShaderWarmUpTests
{
    [Fact]
    public void What_was_made_before_a_level_is_ready_for_its_weather()
    {
        using var game = new SteppedGame(new SdlWindow("Weather", new Vector2Int(64, 36)));
        var card = new Material("Level/Paper");
        Templates.Make(() =>
        {
            var foe = Stage.Box(Vector3.Zero, Vector3.One, Color.White);
            foe.SharedMaterial = card;
            return foe;
        });
        game.StepFrames(1);

        ShaderGlobals.Fog = true;
        var foggy = card.Shader!.Variant(card, null);
        // Without this check, a variant compiled earlier would also pass the final assertion.
        Assert.False(card.Shader.IsReady(0, foggy));
        game.Build(static () => Stage.Camera(new Vector3(0f, 0f, -10f)));
        game.StepFrames(1);
        Assert.True(card.Shader.IsReady(0, foggy));
    }
}
