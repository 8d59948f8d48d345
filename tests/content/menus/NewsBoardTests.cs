using Engine;
using Xunit;

namespace Vimbrel.Content.Tests;

using Quenby.Launcher;

public sealed class NewsBoardTests
{
    [Theory]
    [InlineData("keys")]
    [InlineData("pad")]
    [InlineData("mouse")]
    [InlineData("touch")]
    public void The_board_is_read_with_each_device_and_leads_to_the_menu_for_good(string device)
    {
        using var reader = new NewsReader(device);
        reader.Start();
        reader.Until(static () => NewsReader.IsOpen);

        // Another game's news come when it is chosen.
        reader.Choose(NewsReader.Entry<DownloadableItem>(static item => item.Downloadable?.Name == "clockmaker"));
        reader.Wait(0.5);
        Assert.True(NewsReader.IsOpen, string.Join('\n', reader.Game.Log));
        Assert.Equal("new-clock", NewsReader.Entry<SelectableItem>().Name);

        reader.Choose(NewsReader.Entry<StartGameItem>());
        reader.Until(static () => NewsReader.IsMenu);
        Assert.Equal("", reader.Complaints);
        reader.Wait(10.0);
        Assert.Null(SceneObject.FindFirst<LauncherController>());
        Assert.Equal("MainMenu", Scenes.Active.Name);
    }
}
