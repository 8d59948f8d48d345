/*
 * Checks single moves of blocks in rooms drawn as text, where o and O are blocks, @ is the hero, #
 * is a wall and a space is a gap. Each test builds its room in a SteppedGame, lets three frames
 * pass, starts moves with PlayerMove or with a ping sent by Call, and steps a fixed time before it
 * looks at cells and positions. Blocks are listed from the top string down, while y counts up from
 * the bottom string.
 */
using System;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Puzzles;

/// <summary>Tests blocks on a grid, moved by the hero or by signals.</summary>
public sealed class SlidingBlockTests
{
    /// <summary>
    /// Blocks receive these numbers in intParameter, so the values must match what the blocks
    /// expect.
    /// </summary>
    private const int South = 0, North = 1, West = 2, East = 3;

    [Theory]
    [InlineData("a push", "@o..", 1f, 0f, 2, 0)]
    [InlineData("the stronger axis counts", "@o..", 0.9f, -0.8f, 2, 0)]
    [InlineData("a pull", ".@o.", -1f, 0f, 1, 0)]
    [InlineData("a wall before the block", "@o#", 1f, 0f, 1, 0)]
    [InlineData("a block before the block", "@oo.", 1f, 0f, 1, 0)]
    [InlineData("a wall behind the one who pulls", "#@o.", -1f, 0f, 2, 0)]
    [InlineData("no ground before the block", "@o ", 1f, 0f, 1, 0)]
    public void Block_moves_only_if_there_is_space_for_it_and_the_hero(string why, string row, float x, float y, int endsAtX, int endsAtY)
    {
        using var game = new SteppedGame();
        var (room, failed) = game.Build(() => (new GridRoom(row), new Level(100).Place<Bell>()));
        room.Block.onMoveFailed.Add(failed);
        game.StepFrames(3);
        room.Block.PlayerMove(new Vector2(x, y), null);
        var isAccepted = room.Block.IsRunning;
        Assert.Equal((endsAtX, endsAtY) != Start(row), isAccepted);
        Assert.Equal(isAccepted, failed.Rings.Count == 0);
        // A move by one cell must still be running after 0.15 s and be over after 0.3 s.
        game.Step(0.15);
        Assert.Equal(isAccepted, room.Block.IsRunning);
        game.Step(0.15);
        Assert.False(room.Block.IsRunning, why);
        Assert.Equal(new Vector3(endsAtX, 0.5f, endsAtY), room.Block.Transform.Position);
    }

    [Fact]
    public void Only_one_of_two_blocks_can_move_into_the_same_cell()
    {
        using var game = new SteppedGame();
        var room = game.Build(() => new GridRoom("o.o"));
        game.StepFrames(3);
        Call(room.Blocks[0], East);
        // Both blocks aim at cell 1. The second one is refused at once and again during the first
        // one's move, so a cell must count as taken before the block arrives there.
        Call(room.Blocks[1], West);
        game.Step(0.1);
        Call(room.Blocks[1], West);
        game.Step(0.5);
        Assert.Equal((1, 2), (room.Blocks[0].x, room.Blocks[1].x));
        Assert.Equal(1f, room.Blocks[0].Transform.Position.x);
        // The cell reserved for the refused move must be free again.
        Call(room.Blocks[0], West);
        game.Step(0.5);
        Call(room.Blocks[1], West);
        game.Step(0.5);
        Assert.Equal((0, 1), (room.Blocks[0].x, room.Blocks[1].x));
    }

    [Fact]
    public void Second_push_does_not_affect_a_block_that_is_already_moving()
    {
        using var game = new SteppedGame();
        var room = game.Build(() => new GridRoom("...o", "o....", "...."));
        // The slider starts at (0, 1) and the other block at (3, 2), whose step south would lead
        // to (3, 1), in the middle of the slider's path.
        var slider = room.Blocks[1];
        slider.slideForever = true;
        game.StepFrames(3);
        Call(slider, East);
        game.Step(0.1);
        Call(slider, East);
        // The block must refuse this move, because it would cross the path of the slider, which is still moving.
        Call(room.Blocks[0], South);
        game.Step(2.0);
        Assert.Equal((4, 1), (slider.x, slider.y));
        Assert.Equal((3, 2), (room.Blocks[0].x, room.Blocks[0].y));
    }

    /// <summary>
    /// The hero on the free path makes the block refuse the slide altogether, so "o...@.." ends at
    /// 0 and not at 3. Behind a wall he doesn't matter, so "o..#@.." ends at 2.
    /// </summary>
    [Theory]
    [InlineData("o....#", 4)]
    [InlineData("o... .", 3)]
    [InlineData("o#...", 0)]
    [InlineData("o...@..", 0)]
    [InlineData("o..#@..", 2)]
    public void Sliding_block_stops_at_an_obstacle(string row, int end)
    {
        using var game = new SteppedGame();
        var room = game.Build(() => new GridRoom(row));
        room.Block.slideForever = true;
        game.StepFrames(3);
        Call(room.Block, East);
        game.Step(2.0);
        Assert.Equal(new Vector3(end, 0.5f, 0f), room.Block.Transform.Position);
    }

    [Fact]
    public void Block_sends_a_signal_when_it_reaches_a_marked_cell()
    {
        using var game = new SteppedGame();
        var (room, here, there) = game.Build(() => (new GridRoom("@o.."), new Level(100).Place<Lamp>(), new Level(101).Place<Lamp>()));
        // The first trigger alone has breakInteraction set, so reaching cell 2 calls the release
        // callback and reaching cell 3 doesn't.
        room.Block.triggers = [new GridTrigger { x = 2, breakInteraction = true }, new GridTrigger { x = 3 }];
        room.Block.triggers[0].onPositionReached.Add(here);
        room.Block.triggers[1].onPositionReached.Add(there);
        game.StepFrames(3);
        var releases = 0;
        room.Block.PlayerMove(Vector2.Right, () => releases++);
        game.Step(0.1);
        Assert.Equal((false, 0), (here.AppearEnabled, releases));
        game.Step(0.3);
        Assert.Equal((true, false, 1), (here.AppearEnabled, there.AppearEnabled, releases));
        // The block has moved from 1 to 2, so the hero must go from 0 to 1 to stand right behind
        // it again.
        room.Hero.Position += Vector3.Right;
        room.Block.PlayerMove(Vector2.Right, () => releases++);
        game.Step(0.4);
        Assert.Equal((false, true, 1), (here.AppearEnabled, there.AppearEnabled, releases));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Block_saved_while_sliding_reaches_its_destination_after_loading(bool sceneGoesOn)
    {
        using var game = new SteppedGame();
        var play = Open();
        // The save is taken after 1, 4, 7 and so on up to 49 frames, so that it catches the slide
        // at many points.
        for (var frames = 1; frames < 50; frames += 3)
        {
            play = Open();
            Call(play.Room.Block);
            game.StepFrames(frames);
            var save = Snapshot.Take();
            var told = play.Finished.Rings.Count;
            if (sceneGoesOn) game.StepFrames(frames * 7 % 40);
            else play = Open();
            // Signals sent between saving and loading don't belong to the loaded game. Those from
            // before the save are in told, and both counts together must give one signal for the
            // whole slide.
            play.Finished.Rings.Clear();
            save.Load();
            // This block must not move, because after loading the save, the path of the sliding block must still be reserved.
            Call(play.Room.Blocks[1], South);
            game.Step(1.5);
            Assert.Equal(3f, play.Room.Block.Transform.Position.x);
            Assert.Equal(2, play.Room.Blocks[1].y);
            Assert.Equal(1, told + play.Finished.Rings.Count);
        }

        (GridRoom Room, Bell Finished) Open()
        {
            var opened = game.Build(() =>
            {
                // The slider O moves along the middle row.
                var room = new GridRoom("...o", "O...#", "....");
                var finished = new Level(100).Place<Bell>();
                var slider = (GridSliderPingable)room.Blocks[1];
                slider.onMoveFinished.Add(finished);
                slider.directionTransform.Transform.Rotation = Quaternion.Euler(0f, -90f, 0f);
                // The block of the top row came first. Now the slider has index 0 and the other
                // block index 1.
                room.Blocks.Reverse();
                return (room, finished);
            });
            game.StepFrames(3);
            return opened;
        }
    }

    private static (int, int) Start(string row) => (row.IndexOf('o', StringComparison.Ordinal), 0);

    /// <summary>
    /// Without a direction, the ping carries no number, which suits a slider that goes by its
    /// directionTransform.
    /// </summary>
    private static void Call(GridMoverPingable block, int? direction = null) => block.Ping(
        null, direction is { } to ? new PingParameter { parameterType = PingParameterType.Int, intParameter = to } : new PingParameter(),
        0f, 0);
}
