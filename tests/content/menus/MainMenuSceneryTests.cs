using System.Collections.Generic;
using System.Linq;
using Engine;
using Vimbrel.Content.Menu;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Tests the animated scenery behind the main menu.</summary>
public sealed class MainMenuSceneryTests
{
    [Fact]
    public void Feet_walk_past_in_the_menu_background_after_a_minute_without_input()
    {
        using var game = new SteppedGame();
        var hand = MenuHand.Open(game, "keys");
        var feet = new List<PassingFeet>();
        SceneObject.FindAll(feet);
        game.Step(40.0);
        hand.Press(Key.S);
        game.Step(40.0);
        Assert.False(feet.Single().IsPassing);
        game.Step(21.0);
        Assert.True(feet.Single().IsPassing);
        Assert.Contains(feet.Single().feet, static foot => foot.Object.ActiveInHierarchy);
    }

    [Fact]
    public void Shoe_box_in_the_menu_background_closes_when_a_new_game_is_started()
    {
        using var game = new SteppedGame();
        var hand = MenuHand.Open(game, "keys");
        var lid = SceneObject.Find("Lid")!.Transform;
        Assert.NotEqual(Quaternion.Identity, lid.LocalRotation);
        hand.Choose("MENUITEM_NEWGAME");
        game.Step(0.15);
        Assert.InRange(Quaternion.Angle(Quaternion.Identity, lid.LocalRotation), 0f, 0.1f);
        Assert.InRange(ScreenFadeManager.ScreenFader!.T, 0.1f, 0.99f);
        hand.Arrive();
        Assert.Equal("", string.Join('\n', game.Log.Where(static entry => entry.Level != LogLevel.Info)));
    }
}
