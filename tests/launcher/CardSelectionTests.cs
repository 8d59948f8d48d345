using System.Linq;
using System.Text;
using Engine;
using Xunit;

namespace Quenby.Launcher.Tests;

/// <summary>
/// Tests keys, buttons and pointers on the news screen. From top to bottom, it contains the start button, the news and the games.
/// </summary>
public sealed class CardSelectionTests
{
    [Fact]
    public void Selection_wraps_around_and_skips_hidden_cards()
    {
        using var board = new Board().Open();
        board.Until(() => board.Entry("two").Object.ActiveSelf);
        Assert.Same(board.Entry("one").Object, Navigation.Highlight);
        Go(board, InputNavigation.Left, "two");
        Go(board, InputNavigation.Right, "one");
        Go(board, InputNavigation.Down, "near");
        // The news entry stays selected while a game is highlighted.
        Assert.Same(board.Entry("one").Object, Navigation.Selection);
        Go(board, InputNavigation.Up, "one");
        board.Bridge.Press(InputNavigation.Up);
        Assert.NotNull(Navigation.Highlight!.Get<StartGameItem>());
        board.Bridge.Press(InputNavigation.Up);
        Assert.NotNull(Navigation.Highlight!.Get<StartGameItem>());
    }

    [Fact]
    public void First_click_selects_a_card_and_the_second_one_opens_it()
    {
        using var board = new Board().Open();
        board.Until(() => board.Entry("one").Object.ActiveSelf && board.Entry("two").Object.ActiveSelf);
        Navigation.TrySelect(board.Entry("two").Object);
        Navigation.TryClick(board.Entry("one").Object);
        Assert.Empty(board.Game.Host.OpenedAddresses);
        Navigation.TryClick(board.Entry("one").Object);
        Assert.Equal(["https://example.org/one"], board.Game.Host.OpenedAddresses);
    }

    [Fact]
    public void News_screen_ignores_all_input_before_it_opens()
    {
        using var board = new Board().Hang();
        board.Until(() => board.Model.Games.Count == 2);
        foreach (var input in (InputNavigation[])[InputNavigation.Back, InputNavigation.Select, InputNavigation.Up, InputNavigation.Select])
            board.Bridge.Press(input);
        board.Wait(0.5);
        Assert.Equal((false, 0), (Navigation.IsActive, board.Bridge.Returns));
        Assert.Empty(board.Game.Host.OpenedAddresses);

        // Buttons that were pressed before the activation must not prevent the news screen from opening now.
        board.Bridge.Activate();
        board.Until(() => board.IsOpen);
    }

    [Fact]
    public void Row_of_cards_scrolls_until_the_selected_card_is_fully_visible()
    {
        using var board = new Board();
        var names = Enumerable.Range(0, 6).Select(static i => $"n{i}").ToArray();
        foreach (var name in names) board.Server.Files[$"{name}/content.yml"] = "- {uri: two, thumbnail: a.png}"u8.ToArray();
        board.Server.Files["near/content.yml"] = Encoding.UTF8.GetBytes($"- {{uri: near, children: [{string.Join(", ", names)}]}}");
        board.Open();
        board.Until(() => board.Entries.Count(static entry => entry.Downloadable is News && entry.Object.ActiveSelf) == names.Length);
        foreach (var name in names.Skip(1).Concat(names.Reverse().Skip(1)))
        {
            board.Bridge.Press(Navigation.Highlight == board.Entry(name).Object ? InputNavigation.Select
                : string.CompareOrdinal(name, Navigation.Highlight!.Name) > 0 ? InputNavigation.Right : InputNavigation.Left);
            board.Wait(1.1);
            Assert.InRange(LeftOf(name, out var room), -1f, room + 1f);
        }

        Navigation.MoveToFront(board.Entry("n1").Object);
        board.Wait(1.1);
        Assert.Equal(0f, LeftOf("n1", out _), 1);

        // Returns a card's distance from the left edge of the visible area, and the width that remains beside it.
        float LeftOf(string name, out float room)
        {
            var card = (RectTransform)board.Entry(name).Transform;
            var view = (RectTransform)card.Parent!.Parent!;
            room = view.Rect.width - card.Rect.width;
            return view.InverseTransformPoint(card.TransformPoint(card.Rect.Position)).x - view.Rect.x;
        }
    }

    private static void Go(Board board, InputNavigation way, string expected)
    {
        board.Bridge.Press(way);
        Assert.Equal(expected, Navigation.Highlight!.Get<DownloadableItem>()?.Downloadable?.Name);
    }
}
