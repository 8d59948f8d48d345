/*
 * Plays a puzzle room frame by frame with a seeded random generator and checks the blocks after
 * each frame. Play builds the room, then in each frame may signal a block, let the hero push or
 * pull one, move enemies and the lift, and save or load before it steps the game. Check compares
 * the blocks with each other and, through Ground, with Floor. The choices are drawn from one
 * Random, so a failing seed can be replayed, but adding or reordering a draw changes the whole
 * run.
 */
using System;
using System.Collections.Generic;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Puzzles;

/// <summary>
/// Moves blocks at random, by hand and by signals, with other blocks, the hero, enemies and a moving floor in their way. Now and then, the
/// game is saved and the save is loaded.
/// </summary>
public sealed class RandomBlocksTests
{
    private static readonly string[] Floor =
    [
        "o.....O..#",
        "..o.#.....",
        ".O....o...",
        "..  .o..O.",
        "#...o.....",
        "...O....o.",
    ];

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Randomly_moved_blocks_never_share_a_cell_or_leave_the_grid(int seed) => Play(seed, minutes: 1);

    [LongFact]
    public void Randomly_moved_blocks_never_share_a_cell_in_an_hour()
    {
        // Ten seeds of six minutes make up the hour, and they differ from the seeds 1 to 3 of the
        // short test.
        for (var seed = 10; seed < 20; seed++) Play(seed, minutes: 6);
    }

    private static void Play(int seed, int minutes)
    {
        using var game = new SteppedGame();
        var random = new Random(seed);
        var (room, lift, foes) = game.Build(() =>
            (new GridRoom(Floor), GridRoom.AddBox("Lift", 2f, -3f, 2f).Transform, new List<Transform> { Foe(), Foe(), Foe() }));
        game.StepFrames(3);
        GridMoverPingable? held = null;
        var offset = Vector3.Zero;
        Snapshot? save = null;
        var moves = 0;
        for (var frame = 0; frame < minutes * 3600; frame++)
        {
            // The hero keeps the distance he had at the start of the push for as long as the block
            // runs. A refused push ends here too, because its block isn't running.
            if (held is { IsRunning: true }) room.Hero.Position = held.Transform.Position + offset;
            else held = null;
            if (random.Next(8) == 0) Signal(room.Blocks[random.Next(room.Blocks.Count)], random);
            if (held is null && random.Next(20) == 0) Push(room.Blocks[random.Next(room.Blocks.Count)]);
            foreach (var foe in foes)
                if (random.Next(60) == 0) foe.Position = Place(random);
            // Half of the time, the lift fills one cell of the hole.
            lift.Position = new Vector3(2f, frame % 600 < 300 ? -0.5f : -3f, 2f);
            if (random.Next(500) == 0) save = Snapshot.Take();
            if (random.Next(700) == 0) save?.Load();
            game.StepFrames(1);
            Check(room, $"seed {seed}, frame {frame}");
            foreach (var block in room.Blocks)
                if (block.IsRunning) moves++;
        }

        // The count grows by one for each running block in each frame, so on average more than one
        // block must be in motion. Without this, the test could pass with blocks that refuse every
        // move.
        Assert.True(moves > minutes * 3600, "Hardly anything has moved.");
        Assert.Empty(game.Log);

        void Push(GridMoverPingable block)
        {
            if (block.IsRunning) return;
            var side = Quaternion.Euler(0f, random.Next(4) * 90f, 0f) * Vector3.Forward;
            room.Hero.Position = block.Transform.Position + side * 0.85f + Vector3.Down * 0.5f;
            // The factor is 1 or -1. As side points from the block to the hero, 1 is a pull and -1
            // is a push.
            block.PlayerMove(new Vector2(side.x, side.z) * (random.Next(2) * 2 - 1), null);
            (held, offset) = (block, room.Hero.Position - block.Transform.Position);
        }
    }

    private static void Signal(GridMoverPingable block, Random random)
    {
        block.slideForever = random.Next(3) == 0;
        if (block is GridSliderPingable slider)
        {
            // A slider is turned to choose its direction, while other blocks get theirs as a
            // number from 0 to 3.
            slider.directionTransform.Transform.Rotation = Quaternion.Euler(0f, random.Next(4) * 90f, 0f);
            block.Ping(null, new PingParameter { parameterType = PingParameterType.Int }, 0f, 0);
            block.Ping(null, new PingParameter(), 0f, 0);
        }
        else
        {
            block.Ping(null, new PingParameter { parameterType = PingParameterType.Int, intParameter = random.Next(4) }, 0f, 0);
        }
    }

    private static void Check(GridRoom room, string when)
    {
        for (var i = 0; i < room.Blocks.Count; i++)
        {
            var block = room.Blocks[i];
            var at = block.Transform.Position;
            if (!block.IsRunning && (at - new Vector3(block.x, 0.5f, block.y)).Length > 0.001f)
                Assert.Fail($"{block.Name} rests at {at}, off its cell, {when}.");
            if (Ground(block.x, block.y) is ' ' or '#') Assert.Fail($"{block.Name} is lost at {at}, {when}.");
            for (var k = 0; k < i; k++)
            {
                // Neighbours are 1 apart, and 0.98 leaves a little tolerance. Both axes must be
                // closer than that, so blocks at (1, 0) and (2, 1) pass.
                var way = at - room.Blocks[k].Transform.Position;
                if (MathF.Abs(way.x) < 0.98f && MathF.Abs(way.z) < 0.98f)
                    Assert.Fail($"{block.Name} and {room.Blocks[k].Name} are in one place at {at}, {when}.");
            }
        }
    }

    /// <summary>
    /// The last string is row y = 0, so (2, 2) is read from Floor[3], where there is a gap. It
    /// counts as ground because the lift can fill it, while the gap at (3, 2) beside it stays
    /// forbidden.
    /// </summary>
    private static char Ground(int x, int y) =>
        y < 0 || y >= Floor.Length || x < 0 || x >= Floor[0].Length ? ' ' : (x, y) == (2, 2) ? '.' : Floor[Floor.Length - 1 - y][x];

    private static Vector3 Place(Random random) => new(random.Next(Floor[0].Length), 0f, random.Next(Floor.Length));

    private static Transform Foe()
    {
        var foe = new SceneObject("Foe") { Layer = GameLayers.Agent, Transform = { Position = new Vector3(0f, 0f, -9f) } };
        var body = foe.Add<CapsuleCollider>();
        (body.Radius, body.Height, body.Center) = (0.3f, 1f, new Vector3(0f, 0.5f, 0f));
        return foe.Transform;
    }
}
