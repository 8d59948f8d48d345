using System;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Pieces of the kit in the hands of a player.</summary>
public sealed class PieceTests
{
    [Fact]
    public void Each_piece_tells_by_its_looks_what_it_is_for()
    {
        var window = new ShutteredWindow(new SdlWindow("Pieces", new Vector2Int(1600, 900))) { IsShut = true };
        using var game = new SteppedGame(window);
        WholeGame.LaunchWithoutLevel(game);
        var room = RoomOfPieces.Build(game);
        game.StepFrames(5);
        SaveManager.Instance.Load(preload: false);
        game.StepFrames(2);
        room.Stones.Object.Get<PatternStepTileController>()!.ShowPath(true);
        game.Step(1.2);
        window.IsShut = false;
        game.StepFrames(1);
        Picture.OfScreen().Save("pieces");
        Assert.Equal("", string.Join('\n', game.Log));
    }
}
