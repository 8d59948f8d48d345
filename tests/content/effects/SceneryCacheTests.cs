using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>
/// Whatever happens in the game, the image with cached static scenery, as used on slow machines, must match a complete redraw.
/// </summary>
public sealed class SceneryCacheTests
{
    /// <summary>Colour difference that blades of grass without anti-aliasing may cause. Outdated content causes a far larger one.</summary>
    private const double Alike = 14.0;

    [Fact]
    public void Cached_scenery_looks_like_newly_rendered_scenery_during_a_fight()
    {
        using var arena = new Arena(new Vector2Int(640, 360));
        arena.Begin(3, "Dancer");
        Check("kept-lawn");
        arena.LetDown(3);
        arena.Game.Step(1.5);
        Check("kept-foes");
        arena.Fight();
        // The end of a fight can change global shader values, and for some frames after that nothing is cached.
        arena.Game.Step(1.0);
        Check("kept-victory");
        // The image effects for a hurt hero and for the open inventory.
        CameraManager.FrontGlobalPostProcessVolume!.Profile!.TryGet<VimbrelPostVignette>(out var corners);
        corners!.hurtFactor.Override(1f);
        var wounded = Check("kept-wounds");
        CameraManager.MainGlobalPostProcessVolume!.Profile!.TryGet<VimbrelPostGreyscale>(out var grey);
        grey!.greyScaleIntensity.Override(0.001f);
        // The darkened corners of the image are drawn either by their own effect or together with the colour lookup table. Both methods
        // must give the same result.
        Assert.InRange(Check("kept-corners").Plain.Difference(wounded.Plain, 0, 0, 32), 0.0, 3.0);
        grey.greyScaleIntensity.Override(1f);
        Check("kept-bag");

        KeptScenery Check(string name)
        {
            var now = arena.Compare();
            Assert.True(now.IsKept);
            now.ShouldBeAlike(Alike, name);
            return now;
        }
    }

    [Fact]
    public void Cached_scenery_looks_like_newly_rendered_scenery_in_every_weather()
    {
        var window = new ShutteredWindow(new SdlWindow("Kept", new Vector2Int(640, 360))) { IsShut = true };
        using var game = new SteppedGame(window);
        WholeGame.LaunchWithoutLevel(game);
        var hero = game.Build(static () =>
        {
            var (room, hero) = NightWood.Grow();
            room.Finish();
            Vimbrel.Tests.Kit.Numbering.Number();
            return hero;
        });
        KeptScenery.Begin();
        game.Step(1.0);
        Check("kept-night");
        VariableManager.Set(Variable.W03_RainState, 2);
        game.Step(3.0);
        Check("kept-rain");
        ShaderGlobals.SetColor("_WASHLIGHT", Palette.Meadow.LightWash);
        ShaderGlobals.SetColor("_WASHMIDDLE", Palette.Meadow.MiddleWash);
        Check("kept-hour");
        hero.Object.Transform.Position = new Vector3(4f, 0f, 1f);
        game.Step(2.0);
        Check("kept-way");

        void Check(string name)
        {
            window.IsShut = false;
            game.StepFrames(12);
            var now = KeptScenery.Compare();
            window.IsShut = true;
            Assert.True(now.IsKept);
            now.ShouldBeAlike(Alike, name);
        }
    }
}
