using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Plays whole rooms on a phone with a notch, using only touch controls, both normal and mirrored.</summary>
public sealed class TouchControlTests
{
    [Theory]
    [InlineData("W00_L01", false)]
    [InlineData("W01_L01", true)]
    public void Room_can_be_finished_with_touch_controls(string room, bool isMirrored)
    {
        using var game = new SteppedGame(new OtherScreen(800, 360) { Density = 133f, Notch = 30f });
        WholeGame.Launch(room);
        SaveManager.Configuration.MirrorControls.Value = isMirrored;
        var player = new Rehearsal(game, device: new Thumbs(game.Host.FakeInput));
        if (room == "W00_L01") AtticRehearsal.Play(player, static _ => { });
        else OrchardRehearsal.Play(player, static _ => { });
        Assert.Equal(IngameUIManager.UIType.Touch, IngameUIManager.CurrentUIType);
    }

    [Fact]
    public void Touch_button_is_labelled_Hold_when_the_hero_is_near_a_crank()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W00_L01");
        var player = new Rehearsal(game, device: new Thumbs(game.Host.FakeInput));
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk, "he can walk");
        player.Go(5.4f, 5.7f);
        player.Wait(0.5);
        var words = SceneObject.FindFirst<UpdateTouchInteractionIcon>()!.words!;
        Assert.Equal((true, LocalizationManager.Get("ACTION_HOLD")), (words.Enabled, words.Text));
        player.Go(3f, 4.5f);
        Assert.False(words.Enabled);
    }
}
