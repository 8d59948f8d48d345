/*
 * Tests how far a character gets when Move meets steps, walls, overlapping boxes and ignored
 * colliders. Each test builds its obstacles with Props, makes a character with Hero, and compares
 * its position after one or more moves. Move takes effect at once, so only the velocity test
 * advances frames. The expected numbers come from a capsule with a radius of 0.5 that keeps a gap
 * of 0.01 to what it touches.
 */
using System;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class CharacterTests
{
    /// <summary>
    /// Height of the character's centre when it stands on the floor, whose surface is at zero: half
    /// its height, 1, plus the gap of 0.01.
    /// </summary>
    private const float Feet = 1.01f;

    [Fact]
    public void Character_is_blocked_by_a_step_until_it_is_moved_upwards()
    {
        using var game = new SteppedGame();
        Floor();
        // Covers x from 2 to 4, with its top at a height of 0.4.
        Props.Box(new Vector3(3f, 0.2f, 0f), new Vector3(2f, 0.4f, 4f));
        var hero = Hero(new Vector3(1f, Feet, 0f));
        hero.Move(new Vector3(2f, 0f, 0f));
        // The rounded base of the capsule reaches slightly over the edge.
        Assert.True(Props.Near(hero.Transform.Position, new Vector3(1.502f, Feet, 0f)), $"{hero.Transform.Position}");
        // Lifting by 0.45 clears the step of 0.4, so the whole 1.5 forward is done. The long move
        // down then ends on top of the step.
        hero.Move(new Vector3(1.5f, 0.45f, 0f));
        hero.Move(new Vector3(0f, -5f, 0f));
        Assert.True(Props.Near(hero.Transform.Position, new Vector3(3.002f, Feet + 0.4f, 0f)), $"{hero.Transform.Position}");
    }

    [Fact]
    public void Character_slides_along_a_wall_and_stops_in_a_corner()
    {
        using var game = new SteppedGame();
        Floor();
        var wall = Props.Box(new Vector3(3f, 1f, 0f), new Vector3(1f, 4f, 30f));
        wall.Transform.Rotation = Quaternion.Euler(0f, 45f, 0f);
        var hero = Hero(new Vector3(0f, Feet, 0f));
        for (var i = 0; i < 40; i++) hero.Move(new Vector3(0.1f, 0f, 0f));
        // The wall is at 45°. From the contact on, half of each movement goes forward and half to the side.
        var way = hero.Transform.Position;
        // Half the wall, the radius and the gap add up to 1.01. Along x, at 45°, this becomes
        // about 1.43, so the first contact is at 1.57. Of the 4 units requested, 2.43 remain, and
        // half of that leads to x = 2.79 and 1.21 to the side.
        var free = 3f - MathF.Sqrt(2f) * (0.5f + 0.5f + 0.01f);
        Assert.True(Props.Near(way.x, free + (4f - free) * 0.5f, 0.01f)
            && Props.Near(MathF.Abs(way.z), (4f - free) * 0.5f, 0.01f), $"{way}");

        // The character may have slid to either side, so both ends are closed.
        Props.Box(new Vector3(0f, 1f, 10f), new Vector3(30f, 4f, 1f));
        Props.Box(new Vector3(0f, 1f, -10f), new Vector3(30f, 4f, 1f));
        // Asks for 30 units, of which about half go sideways, enough to reach the wall 10 units
        // away. The 20 moves after that must not shift the character any more.
        for (var i = 0; i < 300; i++) hero.Move(new Vector3(0.1f, 0f, 0f));
        var corner = hero.Transform.Position;
        for (var i = 0; i < 20; i++) hero.Move(new Vector3(0.1f, 0f, 0f));
        Assert.True(Props.Near(hero.Transform.Position, corner));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Character_does_not_pass_through_a_thin_wall_in_one_long_move(bool asMesh)
    {
        using var game = new SteppedGame();
        // Both kinds of wall have their front at x = 2, so the same stop at 2 - 0.5 - 0.01 = 1.49
        // is expected.
        if (asMesh) Props.Surface([new(2f, -5f, -5f), new(2f, 5f, -5f), new(2f, -5f, 5f), new(2f, 5f, 5f)], [0, 2, 1, 1, 2, 3]);
        else Props.Box(new Vector3(2.05f, 0f, 0f), new Vector3(0.1f, 10f, 10f));
        var hero = Hero(default);
        hero.Move(new Vector3(5f, 0f, 0f));
        Assert.True(Props.Near(hero.Transform.Position, new Vector3(1.49f, 0f, 0f)), $"{hero.Transform.Position}");
    }

    [Fact]
    public void Character_overlapping_a_closed_door_can_move_out_of_it()
    {
        using var game = new SteppedGame();
        // Begins at x = 0.3 and so reaches 0.2 into the character. Moving deeper is blocked, but
        // moving along the door or away from it is free.
        Props.Box(new Vector3(0.8f, 0f, 0f), new Vector3(1f, 4f, 4f));
        var hero = Hero(default);
        hero.Move(new Vector3(0.5f, 0f, 0f));
        Assert.True(Props.Near(hero.Transform.Position, default));
        hero.Move(new Vector3(0f, 0f, 0.1f));
        hero.Move(new Vector3(-2f, 0f, 0f));
        Assert.True(Props.Near(hero.Transform.Position, new Vector3(-2f, 0f, 0.1f)), $"{hero.Transform.Position}");
    }

    [Fact]
    public void Character_passes_through_colliders_on_ignored_layers()
    {
        using var game = new SteppedGame();
        var hero = Hero(default, GameLayers.Player);
        var others = new[]
        {
            Props.Box(new Vector3(2f, 0f, 0f), Vector3.One).AsTrigger(),
            Props.Box(new Vector3(2f, 0f, 0f), Vector3.One, layer: GameLayers.Player),
            Props.Box(new Vector3(2f, 0f, 0f), Vector3.One),
        };
        others[2].Enabled = false;
        // The pair is registered while the collider is disabled, and must still be ignored after
        // it is enabled again.
        Physics.IgnorePair(hero, others[2]);
        hero.Move(new Vector3(4f, 0f, 0f));
        Assert.True(Props.Near(hero.Transform.Position.x, 4f));

        others[2].Enabled = true;
        hero.Move(new Vector3(-4f, 0f, 0f));
        Assert.True(Props.Near(hero.Transform.Position.x, 0f));
        Physics.IgnorePair(hero, others[2], false);
        hero.Move(new Vector3(4f, 0f, 0f));
        // Only the third box blocks now. Its front is at 1.5, less 0.51 for radius and gap.
        Assert.True(Props.Near(hero.Transform.Position.x, 0.99f));

        hero.Enabled = false;
        hero.Move(new Vector3(-4f, 0f, 0f));
        Assert.True(Props.Near(hero.Transform.Position.x, 0.99f));
    }

    [Fact]
    public void Velocity_of_a_blocked_character_matches_its_actual_movement()
    {
        using var game = new SteppedGame();
        // The front is at 0.61, which leaves room for 0.1. The two moves ask for 0.12 in total.
        Props.Box(new Vector3(1.11f, 0f, 0f), Vector3.One);
        var hero = Hero(default);
        game.StepFrames(1);
        hero.Move(new Vector3(0.06f, 0f, 0f));
        hero.Move(new Vector3(0.06f, 0f, 0f));
        // Velocity adds up what the moves of one frame really achieved: 0.1 in a sixtieth of a
        // second is 6 per second.
        Assert.True(Props.Near(hero.Velocity, new Vector3(0.1f * 60f, 0f, 0f), 0.01f), $"{hero.Velocity}");
        game.StepFrames(1);
        // The last movement is still reported after one step. It takes a whole frame without a
        // move to bring it to zero.
        Assert.True(hero.Velocity.x > 0f);
        game.StepFrames(1);
        Assert.Equal(default, hero.Velocity);
    }

    private static void Floor() => Props.Box(new Vector3(0f, -0.5f, 0f), new Vector3(60f, 1f, 60f));

    private static CharacterController Hero(Vector3 position, int layer = 0) => Props.Make<CharacterController>(position, "Hero", layer);
}
