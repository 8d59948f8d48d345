/*
 * Checks when shader variants get compiled, by stepping a small game frame by frame and reading
 * shader readiness or draw counts in between. One test turns fog on before the foggy variant is
 * drawn; the other keeps the screen covered until the display reports that it is ready.
 */
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class ShaderCompilationTests
{
    [Fact]
    public void Shaders_are_compiled_for_fog_before_the_first_foggy_object_appears()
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
        // Variant runs after fog is switched on, so the result stands for the foggy version; the
        // check below proves that the earlier frame did not compile it.
        var foggy = card.Shader!.Variant(card, null);
        Assert.False(card.Shader.IsReady(0, foggy));
        game.Build(static () => Stage.Camera(new Vector3(0f, 0f, -10f)));
        game.StepFrames(1);
        Assert.True(card.Shader.IsReady(0, foggy));
    }

    [Fact]
    public void Shaders_of_a_new_level_are_compiled_while_the_screen_is_covered()
    {
        using var game = new SteppedGame(new SdlWindow("Curtain", new Vector2Int(64, 36)));
        game.StepFrames(1);
        (Scenes.IsHurried, Display.IsCovered) = (true, true);
        game.Build(static () =>
        {
            foreach (var shader in (string[])["Level/Paper", "Level/Grass", "Level/Water", "Level/Glass"])
                Stage.Box(Vector3.Zero, Vector3.One, Color.White).SharedMaterial = new Material(shader);
            return Stage.Camera(new Vector3(0f, 0f, -10f));
        });
        var (frames, draws) = (0, 0);
        for (; !Display.IsReady; frames++)
        {
            // Checked before draws is refreshed, so only the last frame of the loop may draw
            // anything.
            Assert.Equal(0, draws);
            game.StepFrames(1);
            draws = Drawing.Statistics.Draws;
        }

        Assert.InRange(frames, 2, 100);
        Assert.InRange(draws, 1, 100);
        game.StepFrames(1);
        // Still covered, so once the display is ready nothing more is drawn.
        Assert.Equal(0, Drawing.Statistics.Draws);
        Display.IsCovered = false;
        game.StepFrames(1);
        Assert.Equal(draws, Drawing.Statistics.Draws);
    }
}
