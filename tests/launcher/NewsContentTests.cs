/*
 * Changes files on the test server and checks the games, news and cards that the news screen makes
 * of them. The main content.yml names the game folders, each game's document names its children,
 * and their documents name the images and links. The server responds in real time, so tests wait
 * with Until or Settle before they check what was loaded.
 */
using System.Linq;
using System.Text;
using System.Threading.Tasks;
using Engine;
using Xunit;

namespace Quenby.Launcher.Tests;

/// <summary>Tests how the documents of the server become games and news.</summary>
public sealed class NewsContentTests
{
    [Fact]
    public void News_screen_lists_the_current_game_before_other_games()
    {
        using var board = new Board();
        board.Server.Files["content.yml"] = "games: [a, b, near]\nassets: {localizations-path: texts.csv}"u8.ToArray();
        // The copied document has the uri far, but the game is still called a, so the name comes
        // from the list and not from the uri.
        board.Server.Files["a/content.yml"] = board.Server.Files["far/content.yml"];
        board.Open();
        board.Until(() => board.Model.Games.Count == 2);
        Assert.Equal(("near", 0, true), Of(board.Model.Games["near"]));
        // Game b has no document, but the other games must still appear.
        Assert.Equal(("a", 1, false), Of(board.Model.Games["a"]));
        Assert.Equal(["one", "two"], board.Model.News[board.Model.HomeGame!].Select(static news => news.Name));

        static (string, int, bool) Of(Game game) => (game.Name, game.Index, game.IsHomeGame);
    }

    /// <summary>
    /// Hang gives the bridge the tag NEAR. Entries tagged near or home match regardless of case,
    /// and the first entry is taken if none does.
    /// </summary>
    [Theory]
    [InlineData("- {tag: away, uri: a}\n- {tag: HOME, uri: b}", "b")]
    [InlineData("- {tag: near, uri: a}\n- {tag: home, uri: b}", "a")]
    [InlineData("- {uri: a}\n- {tag: other, uri: b}", "a")]
    public void Game_that_opened_the_news_screen_is_recognised_by_its_tag(string document, string expected)
    {
        using var board = new Board();
        board.Server.Files["near/content.yml"] = Encoding.UTF8.GetBytes(document);
        board.Hang();
        // Documents load before the bridge is activated, so Hang is enough here.
        board.Until(() => board.Model.HomeGame is not null);
        Assert.Equal(expected, board.Model.HomeGame!.Uri);
    }

    [Fact]
    public async Task Each_news_file_is_downloaded_only_once()
    {
        using var board = new Board().Open();
        board.Settle();
        Assert.All(board.Server.Requested, path => Assert.Equal(1, board.Server.RequestsFor(path)));

        var web = board.Model.WebHelper!;
        // The files exist, so the downloads succeed and only reading the three bytes as an image
        // or video can fail.
        board.Server.Files["broken.avi"] = board.Server.Files["broken.png"] = [1, 2, 3];
        // This extension gives no task at all, whereas a damaged file gives one that completes
        // without content.
        Assert.Null(web.GetVisual("picture.bmp"));
        foreach (var path in (string[])["broken.PNG", "broken.png", "broken.avi"])
            for (var i = 0; i < 2; i++)
            {
                var task = web.GetVisual(path)!;
                board.Until(() => task.IsCompleted);
                Assert.NotEqual(true, (await task)?.HasContent);
            }

        // Asking again for the damaged image causes no second request, but the video is requested
        // twice in total.
        Assert.Equal((1, 2), (board.Server.RequestsFor("broken.png"), board.Server.RequestsFor("broken.avi")));
        board.Controller.Dispose();
        // After disposal, a request completes at once and never reaches the server.
        Assert.True(web.GetText("late").IsCompleted);
        Assert.Equal(0, board.Server.RequestsFor("late"));
    }

    [Fact]
    public void Late_image_does_not_replace_a_newer_one_on_a_news_card()
    {
        using var board = new Board().Open();
        board.Until(() => board.Model.Games.Count == 2);
        var slow = new News("slow", new RawData { uri = "one", thumbnail = "slow.png" }, board.Model.HomeGame!, 0);
        var quick = new News("quick", new RawData { uri = "two", thumbnail = "a.png" }, board.Model.HomeGame!, 0);
        board.Server.Files["one/slow.png"] = new Texture2D(50, 50).EncodePng();
        // Neither call is awaited before the other, so the card receives quick while slow is still
        // loading.
        var card = board.Entries[0];
        var first = card.SetDownloadable(slow);
        var second = card.SetDownloadable(quick);
        board.Until(() => first.IsCompleted && second.IsCompleted);
        // Gives the older image time to arrive, as it could otherwise replace the newer one after
        // the check.
        board.Settle();
        // The width tells the images apart: a.png is 16 pixels wide and slow.png 50.
        Assert.Equal((quick.Name, 16), (card.Downloadable!.Name, card._visualItem!._image!.Texture!.Width));
        Assert.Equal(DownloadableItem.State.Presenting, card.CurrentState);
        card.SetDownloadable(null);
        Assert.False(card.Object.ActiveSelf);
    }

    [Fact]
    public void Link_without_its_own_icon_gets_the_default_icon_of_its_type()
    {
        using var board = new Board();
        board.Server.Files["content.yml"] = Encoding.UTF8.GetBytes("games: [near]\nassets: {localizations-path: texts.csv, " +
            "icons: {link: near/a.png, maker: near/a.png, video: icon.png}}");
        // Its width of 7 distinguishes it from a.png, which is 16 wide.
        board.Server.Files["icon.png"] = new Texture2D(7, 7).EncodePng();
        board.Open().Settle();
        // Entry two links to film.avi and gets the video icon, while one links to a web page and
        // gets the link icon.
        Assert.Equal(7, board.Entry("two")._iconItem!._image!.Texture!.Width);
        Assert.Equal(16, board.Entry("one")._iconItem!._image!.Texture!.Width);
        Assert.Equal(16, board.View.GetInChildren<RemoteImage>()!.Get<RawImage>()!.Texture!.Width);
    }
}
