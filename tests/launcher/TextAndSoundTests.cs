/*
 * Opens the launcher on a test board and checks which text appears and which sound is chosen as
 * the highlight moves between games, cards and buttons. Navigation calls act at once, while
 * loading and animations need frames, so each board test first waits with Until for the entries it
 * uses and with Wait for movements to end. The tooltip test needs no launcher and builds a single
 * box in a bare stepped game.
 */
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Quenby.Launcher.Tests;

/// <summary>Tests the texts and sounds of the news screen during navigation.</summary>
public sealed class TextAndSoundTests
{
    [Fact]
    public void Description_of_a_game_appears_when_the_game_is_highlighted()
    {
        using var board = new Board(Board.WithTexts).Open();
        board.Until(() => board.Entry("far").Object.ActiveSelf && board.Entry("near").Object.ActiveSelf);
        var info = ((GameDistributor)board.View._gameDistributor!)._infoBox!;
        Assert.Equal("", info._headerText!.Text);
        Navigation.TryHighlight(board.Entry("far").Object);
        Assert.Equal(("Far", "Far away"), (info._headerText.Text, info._bodyText!.Text));
        // Laying out the canvas again while "far" is highlighted must leave both games at the same
        // height.
        board.View.RefreshCanvas();
        board.Wait(0.1);
        Assert.Equal(board.Entry("far").Transform.Position.y, board.Entry("near").Transform.Position.y);
        // No game is highlighted or selected now, so there is no text.
        Navigation.TryHighlight(board.Entry("one").Object);
        Assert.Equal("", info._headerText.Text);

        Navigation.TryClick(board.Entry("far").Object);
        board.Until(() => board.Entry("three").Object.ActiveSelf);
        Assert.Equal("Far", info._headerText.Text);
        // After "near" has been highlighted, moving on to a card brings back the text of the
        // selected game, which is still "far".
        Navigation.TryHighlight(board.Entry("near").Object);
        Navigation.TryHighlight(board.Entry("three").Object);
        Assert.Equal("Far", info._headerText.Text);
        Assert.DoesNotContain(board.Entries, static entry => entry.Downloadable is News { Parent.IsHomeGame: true });
    }

    [Fact]
    public void Description_of_a_card_appears_when_the_card_is_highlighted()
    {
        using var board = new Board(Board.WithTexts).Open();
        board.Until(() => board.Entry("two").Object.ActiveSelf);
        board.Wait(0.5);
        var texts = board.Entry("one")._textItem!;
        var title = ((RectTransform)texts._title!.Transform.Parent!).Rect.height;
        // Card "one" is already highlighted on opening, so its title and body both show. Once
        // "two" is highlighted, only the title's height remains. Heights are compared to one
        // decimal place.
        Assert.Equal(title + texts._body!.PreferredHeight, Shown(), 1);
        Navigation.TryHighlight(board.Entry("two").Object);
        board.Wait(0.5);
        Assert.Equal(title, Shown(), 1);

        // Adds the holder's offset to its height, so the result shrinks as the text slides down.
        float Shown() => texts._textHolder!.AnchoredPosition.y + texts._textHolder.Rect.height;
    }

    [Fact]
    public void Highlighting_and_clicking_different_items_plays_different_sounds()
    {
        using var board = new Board().Open();
        board.Until(() => board.Entry("one").Object.ActiveSelf && board.Entry("near").Object.ActiveSelf);
        var audio = board.View.AudioManager!;
        // One clip per sound type, named after that type, lets the clip's name tell which sound
        // was chosen.
        audio._assets = [.. System.Enum.GetValues<AudioManager.SoundType>().Select(static type => new AudioManager.AudioAsset
        {
            _type = type, _clips = [new AudioClip($"{type}", new float[80], 1, 8000)]
        })];
        Assert.Equal(0.5f, audio._sfx!.Volume);
        Assert.Equal("NewsHighlight", After(() => Navigation.TryHighlight(board.Entry("one").Object)));
        Assert.Equal("GameHighlight", After(() => Navigation.TryHighlight(board.Entry("near").Object)));
        Assert.Equal("NewsSelect", After(() => Navigation.TryClick(board.Entry("one").Object)));
        Assert.Equal("ExitLauncher", After(() => Navigation.TryClick(board.View.GetInChildren<StartGameItem>()!.Object)));

        // Reads the clip without stepping a frame, so the sound must be chosen within the
        // navigation call itself.
        string After(System.Action action)
        {
            action();
            return audio._sfx.Clip!.Name;
        }
    }

    [Fact]
    public void Tooltip_disappears_automatically_after_a_short_time()
    {
        using var game = new SteppedGame();
        var (box, tween) = game.Build(static () =>
        {
            var hint = new SceneObject("Hint", typeof(RectTransform));
            var box = hint.Add<HoverBox>();
            (box._text, box._interpolator) = (hint.Add<TextElement>(), hint.Add<Interpolator>());
            return (box, box._interpolator);
        });
        // Without a text, activating the box must not start the animation.
        box.SetActive(true);
        game.Step(0.2);
        Assert.Equal(InterpolatorState.Stopped, tween.State);
        box.SetText("Pause");
        box.SetActive(true);
        // The box is still fully shown 1.9 s after its activation and hidden again at 2.2 s, so
        // hiding has to start and end in between.
        game.Step(1.9);
        Assert.Equal(InterpolatorState.ForwardReached, tween.State);
        game.Step(0.3);
        Assert.Equal(InterpolatorState.BackwardsReached, tween.State);
    }
}
