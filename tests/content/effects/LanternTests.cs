using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>
/// Tests that lamps light up their surroundings in the dark hollow. The images are saved in "pictures" and judged by eye.
/// </summary>
public sealed class LanternTests
{
    [Fact]
    public void Lit_lantern_brightens_the_ground_around_it()
    {
        var window = new ShutteredWindow(new SdlWindow("Night", new Vector2Int(1280, 720))) { IsShut = true };
        using var game = new SteppedGame(window);
        WholeGame.LaunchWithoutLevel(game);
        var lantern = game.Build(static () =>
        {
            var (room, _) = NightWood.Grow();
            var dead = room.NightLantern("Dead", new Vector3(5f, 0f, 0f), isLit: false);
            var lever = room.Lever("Lever", new Vector3(2f, 0f, 2f));
            lever.Begins.Then(dead.Kindle);
            room.Finish();
            Vimbrel.Tests.Kit.Numbering.Number();
            VariableManager.Set(Variable.W03_RainState, 2);
            return lever.Object.Get<UseableRelay>()!;
        });
        game.Step(3.0);
        var before = Show("night-before");
        lantern.SetBeingUsed(true, null);
        game.Step(2.0);
        var after = Show("night-after");
        Assert.True(after > before * 1.5f, $"{before} {after}");

        // The second camera only draws light. It is active only with high-quality darkness.
        Assert.True(CameraManager.LightCasterCamera!.ActiveInHierarchy);
        SaveManager.Configuration.HighQualityDarkness.Value = false;
        Show("night-simple");
        Assert.False(CameraManager.LightCasterCamera.ActiveInHierarchy);
        Assert.Empty(game.Log);

        float Show(string name)
        {
            window.IsShut = false;
            game.StepFrames(1);
            var picture = Picture.OfScreen();
            picture.Save(name);
            window.IsShut = true;
            // This pixel shows the ground next to the lantern that is off at first.
            return picture[1080, 360].g;
        }
    }
}
