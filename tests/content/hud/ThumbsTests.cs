using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Whole rooms on a phone with a notch, by two thumbs alone.</summary>
public sealed class ThumbsTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_orchard_is_played_from_its_gate_to_the_burrows(bool isMirrored)
    {
        using var game = new SteppedGame(new OtherScreen(800, 360) { Density = 133f, Notch = 30f });
        WholeGame.Launch("W01_L01");
        SaveManager.Configuration.MirrorControls.Value = isMirrored;
        OrchardRehearsal.Play(new Rehearsal(game, device: new Thumbs(game.Host.FakeInput)), static _ => { });
        Assert.Equal(IngameUIManager.UIType.Touch, IngameUIManager.CurrentUIType);
    }
}
