/*
 * Carries a hero over a gap by ferry and checks that the edges of the deck hold him, both under
 * way and at the dock. Each test calls Launch, which builds the room, loads it and returns once
 * the hero can walk. The test then steers him through the returned Rehearsal and reads his
 * position from the static Rehearsal.Hero.
 */
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class FerryTests
{
    [Fact]
    public void Hero_cannot_walk_off_a_moving_ferry()
    {
        using var game = new SteppedGame();
        var player = Launch(game);
        player.Go(5f, 0f);
        player.Until(static () => Rehearsal.Hero.x > 7f, "the ferry has left");

        // Both sides are tried from this one moment. Without the reload, the second walk would
        // start at the first edge.
        var underWay = Snapshot.Take();
        foreach (var way in (Vector3[])[Vector3.Forward, Vector3.Back])
        {
            player.Steer(way);
            player.Wait(1.0);
            // He stops his clearance short of the edge, which is 1.1 from the middle. Multiplying
            // by way.z makes the result positive for both directions.
            Assert.Equal(1.1f - HeroMeasures.Clearance, Rehearsal.Hero.z * way.z, 0.1f);
            Assert.Equal(0f, Rehearsal.Hero.y, 0.1f);
            player.Steer(default);
            underWay.Load();
            game.StepFrames(2);
        }

        player.Steer(Vector3.Right + Vector3.Forward);
        player.Until(static () => Rehearsal.Hero.x > 22f, "he walks off at the other side", 12.0);
        Assert.Equal("", string.Join('\n', game.Log));
    }

    [Fact]
    public void Hero_cannot_walk_off_the_outer_end_of_a_docked_ferry()
    {
        using var game = new SteppedGame();
        var player = Launch(game);
        player.Go(4.6f, 0f);
        player.Until(static () => SceneObject.Find("Ferry")!.Transform.Position.x > 18.89f, "the ferry has docked");
        player.Steer(Vector3.Left);
        player.Wait(1.0);
        // The docked ferry's middle is at about 20 - 1.1 = 18.9, so its outer end is at about
        // 17.8.
        Assert.InRange(Rehearsal.Hero.x, 17.8f, 19f);
    }

    /// <summary>Starts the game in a room with a ferry from x = 4 to x = 20.</summary>
    private static Rehearsal Launch(SteppedGame game)
    {
        WholeGame.LaunchWithoutLevel(game);
        game.Build(static () =>
        {
            var room = new Scenery(Palette.Meadow);
            room.Floor("Near", new Vector3(-4f, -1f, -3f), new Vector3(4f, 0f, 3f), room.Palette.Ground);
            room.Floor("Far", new Vector3(20f, -1f, -3f), new Vector3(26f, 0f, 3f), room.Palette.Ground);
            room.Floor("Bed", new Vector3(4f, -3f, -3f), new Vector3(20f, -2f, 3f), room.Palette.Stone, walk: false);
            room.Ferry("Ferry", new Vector3(4f, 0f, 0f), new Vector3(20f, 0f, 0f), seconds: 8f);
            var hero = Cast.Hero();
            hero.Object.Transform.Position = new Vector3(0f, 0f, 0f);
            room.Eye(hero, 6f);
            room.Finish();
            Numbering.Number();
            return 0;
        });
        game.StepFrames(5);
        SaveManager.Instance.Load(preload: false);
        var player = new Rehearsal(game);
        player.Until(static () => PlayerManager.CanWalk, "the hero can walk");
        return player;
    }
}
