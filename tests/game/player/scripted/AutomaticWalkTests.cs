using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Player;

public sealed class AutomaticWalkTests
{
    [Fact]
    public void Several_requested_walks_are_completed_one_after_another()
    {
        using var game = new SteppedGame();
        var (hero, guide) = game.Build(Room);
        var other = new Level().Place<Guide>("Other");
        hero.TravelPath(guide, Way((1f, 0f), (1f, 2f)), callbackHandler: guide);
        hero.TravelPath(guide, Way((3f, 2f)), callbackHandler: other);
        other.OnArrival = () => hero.TravelPath(guide, Way((0f, 0f)), callbackHandler: guide);

        Lead(game, [new(1f, 0f, 0f), new(1f, 0f, 2f)]);
        Assert.Equal((1, 0), (guide.Arrivals, other.Arrivals));
        Assert.True(PlayerManager.InState(PlayerState.AutoWalking));
        Lead(game, [new(3f, 0f, 2f)]);
        Assert.Equal((1, 1), (guide.Arrivals, other.Arrivals));
        Assert.True(PlayerManager.InState(PlayerState.AutoWalking));
        Lead(game, [new(0f, 0f, 0f)]);
        Assert.Equal((2, 1), (guide.Arrivals, other.Arrivals));
        Assert.Equal(PlayerState.None, PlayerManager.State);
    }

    [Fact]
    public void Hero_stuck_on_an_automatic_walk_is_moved_to_its_end()
    {
        using var game = new SteppedGame();
        var (hero, guide) = game.Build(Room);
        hero.TravelPath(guide, Way((4f, 0f), (4f, 3f)), callbackHandler: guide);
        game.Step(12.0);
        Assert.Equal(1, guide.Arrivals);
        Assert.InRange(Vector3.Distance(PlayerManager.Position, new Vector3(4f, 0f, 3f)), 0f, 0.2f);

        hero.TravelToDestination(null, Way((0f, 0f))[0], callbackHandler: guide);
        game.Step(12.0);
        Assert.Equal((1, PlayerState.None), (guide.Arrivals, PlayerManager.State));
        Assert.InRange(PlayerManager.Position.x, 3.9f, 4.1f);
    }

    [Fact]
    public void Automatic_walk_continues_after_loading()
    {
        using var game = new SteppedGame();
        var (hero, guide) = game.Build(Room);
        hero.TravelPath(guide, Way((1f, 0f), (1f, 2f)), callbackHandler: guide);
        Lead(game, [new(1f, 0f, 0f)]);
        var saved = Snapshot.Take();

        (_, guide) = game.Build(Room);
        game.StepFrames(3);
        saved.Load();
        Assert.True(PlayerManager.InState(PlayerState.AutoWalking));
        Lead(game, [new(1f, 0f, 2f)]);
        Assert.Equal((1, PlayerState.None), (guide.Arrivals, PlayerManager.State));
    }

    private static (PlayerAutoMove, Guide) Room()
    {
        var guide = new Level().Place<Guide>("Guide");
        return (Level.Hero().Object.Add<PlayerAutoMove>(), guide);
    }

    private static PlayerAutoMove.PathNode[] Way(params (float X, float Z)[] places) =>
        Array.ConvertAll(places, static place => new PlayerAutoMove.PathNode(new Vector3(place.X, 0f, place.Z), Quaternion.Identity));

    /// <summary>Moves the hero directly from position to position.</summary>
    private static void Lead(SteppedGame game, IEnumerable<Vector3> places)
    {
        foreach (var place in places)
        {
            PlayerManager.Position = place;
            game.Step(0.1);
        }
    }

    /// <summary>A component that orders the hero to walk, and is notified of his arrival.</summary>
    private sealed class Guide : ErrorLessStateBehaviour, PlayerAutoMove.IPlayerAutoMoveCallbackHandler
    {
        public Action? OnArrival { get; set; }
        public int Arrivals { get; private set; }

        public void AutoMoveFinished(bool success)
        {
            Assert.True(success);
            Arrivals++;
            OnArrival?.Invoke();
        }

        public override void SetState(IReader reader) => reader.ReadBoolean();
        public override void GetState(IWriter writer) => writer.Write(true);
    }
}
