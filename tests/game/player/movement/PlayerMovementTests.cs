using System;
using Engine;
using QuenbyCore.State;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Player;

public sealed class PlayerMovementTests : IDisposable
{
    private readonly SteppedGame game = new();

    public PlayerMovementTests()
    {
        game.Build(static () => new PracticeGround());
        game.Step(0.5);
    }

    public void Dispose() => game.Dispose();

    /// <summary>The hero stops if he runs towards a ledge, and continues if he runs along it, but never goes over the edge.</summary>
    [Fact]
    public void Hero_never_leaves_the_navmesh_at_a_ledge()
    {
        PlayerManager.Position = new Vector3(0f, 0.01f, 19f);
        game.Host.FakeInput.Press(Key.W);
        game.Step(1.0);
        Assert.InRange(PlayerManager.Position.z, 19.3f, 20f);
        Assert.InRange(PlayerManager.Position.x, -0.1f, 0.1f);
        Press(Vimbrel.Tests.Kit.Press.Dart, 0.5);
        Press(Vimbrel.Tests.Kit.Press.Blow, 0.5);
        for (var push = 0; push < 60; push++)
        {
            PlayerManager.Movement!.CompoundMoveByDelta(new Vector3(0f, 0f, 0.1f));
            game.StepFrames(1);
        }

        Assert.InRange(PlayerManager.Position.z, 19.3f, 20f);
        Assert.InRange(MathF.Abs(PlayerManager.Position.x), 0f, 0.3f);

        game.Host.FakeInput.Press(Key.D);
        game.Step(1.0);
        Assert.InRange(PlayerManager.Position.x, 3f, 5f);
        Assert.InRange(PlayerManager.Position.y, 0f, 0.05f);
    }

    [Fact]
    public void Dodge_against_a_wall_never_leads_over_a_ledge()
    {
        Wall(new Vector3(2f, 0.5f, 19f), new Vector3(2f, 1f, 2f), turn: 45f);
        for (var x = -2f; x < 0f; x += 0.2f)
        {
            PlayerManager.Position = new Vector3(x, 0.01f, 19.5f);
            game.Host.FakeInput.Press(Key.D);
            Press(Vimbrel.Tests.Kit.Press.Dart, 0.5);
            game.Host.FakeInput.Release(Key.D);
            Assert.False(Navigation.Trace(PlayerManager.Position, PlayerManager.Position, out _),
                $"A dart from {x} ends at {PlayerManager.Position}.");
            game.Step(0.5);
        }
    }

    /// <summary>Off the navmesh, the hero's next step leads back onto it, but never through a wall.</summary>
    [Fact]
    public void Hero_outside_the_navmesh_can_walk_back_onto_it()
    {
        // The nearest point of the navmesh lies behind this wall.
        Wall(new Vector3(0f, 0.5f, 19.85f), new Vector3(2f, 1f, 0.05f), turn: 0f);
        new SceneObject("Beach") { Layer = GameLayers.Surface, Transform = { Position = new Vector3(0f, -0.5f, 22f) } }
            .Add<BoxCollider>().Size = new Vector3(40f, 1f, 4f);
        PlayerManager.Position = new Vector3(0.6f, 0.01f, 20.3f);
        game.Step(0.5);
        Assert.InRange(PlayerManager.Position.z, 20.2f, 20.4f);
        game.Host.FakeInput.Press(Key.W);
        game.StepFrames(6);
        game.Host.FakeInput.Release(Key.W);
        Assert.InRange(PlayerManager.Position.z, 19.3f, 19.8f);
        Assert.InRange(PlayerManager.Position.x, 1f, 2.5f);
        Assert.InRange(Walk(Key.S, 0.5), 0.5f, 5f);
    }

    /// <summary>A strong push can end beyond the ledge, where there is no ground at all.</summary>
    [Theory]
    [InlineData(-1f, 0f)]
    [InlineData(0f, 1f)]
    public void Hero_cannot_be_pushed_over_a_ledge(float x, float z)
    {
        var outwards = new Vector3(x, 0f, z);
        var place = outwards * 19.55f + Vector3.Up * 0.01f;
        PlayerManager.Position = place;
        for (var push = 0; push < 5; push++)
        {
            PlayerManager.Movement!.CompoundMoveByDelta(outwards);
            game.StepFrames(1);
        }

        Assert.InRange(Vector3.Distance(PlayerManager.Position, place), 0f, 0.05f);

        // After the hero has been moved away from the ledge, nothing may pull him back there.
        PlayerManager.Position = Vector3.Up * 0.01f;
        Assert.InRange(Walk(Key.D, 0.5), 0.5f, 3f);
    }

    [Fact]
    public void Moving_ground_carries_the_hero()
    {
        var raft = new SceneObject("Raft") { Layer = GameLayers.Surface }.Add<BoxCollider>();
        (raft.Center, raft.Size) = (new Vector3(0f, -0.04f, 0f), new Vector3(2f, 0.1f, 2f));
        game.StepFrames(3);
        for (var frame = 0; frame < 60; frame++)
        {
            raft.Transform.Position += new Vector3(0.03f, 0f, 0f);
            game.StepFrames(1);
        }

        Assert.InRange(PlayerManager.Position.x, 1.7f, 1.85f);
        PlayerManager.Movement!.SlowPlayer(0.5f, 1f);
        var from = PlayerManager.Position;
        game.Host.FakeInput.Press(Key.W);
        game.Step(0.9);
        Assert.InRange(PlayerManager.Position.z - from.z, 1.2f, 2.1f);
        game.Step(0.3);
        from = PlayerManager.Position;
        game.Step(0.5);
        Assert.InRange(PlayerManager.Position.z - from.z, 2f, 2.2f);
    }

    /// <summary>
    /// On a raft without navmesh the hero slides along its edges, but not over them. When the navmesh applies again, he must get back onto
    /// it.
    /// </summary>
    [Fact]
    public void Hero_cannot_walk_over_the_edge_of_a_raft()
    {
        var raft = new SceneObject("Raft") { Layer = GameLayers.Surface, Transform = { Position = new Vector3(0f, 0f, 21f) } };
        var boards = raft.Add<BoxCollider>();
        (boards.Center, boards.Size) = (new Vector3(0f, -0.04f, 0f), new Vector3(2f, 0.1f, 2f));
        var leaves = raft.Add<PlayerNavMeshPingable>();
        leaves.restrictToColliders.colliders = [boards];
        PlayerManager.Position = raft.Transform.Position + Vector3.Up * 0.01f;
        leaves.SetPlayerNavMeshConnection(false);
        game.Host.FakeInput.Press(Key.W);
        game.Step(1.0);
        Assert.InRange(PlayerManager.Position.z, 21.8f, 22f);
        game.Host.FakeInput.Press(Key.D);
        game.Step(1.0);
        Assert.InRange(PlayerManager.Position.x, 0.8f, 1f);

        leaves.SetPlayerNavMeshConnection(true);
        game.Host.FakeInput.Release(Key.W);
        game.Step(1.0);
        Assert.InRange(PlayerManager.Position.z, 19f, 20f);
        Assert.InRange(PlayerManager.Position.x, 3f, 6f);
    }

    /// <summary>Enemies aim at the hero's predicted position, so it must match the end of a dodge.</summary>
    [Fact]
    public void Predicted_end_position_of_a_dodge_is_correct()
    {
        game.Host.FakeInput.Press(Key.D);
        game.Step(0.6);
        var from = PlayerManager.Position;
        var expected = PlayerManager.Movement!.PredictPosition(0.5f) - from;
        Assert.InRange(expected.x, 0.4f, 2.5f);
        Assert.InRange(expected.z, -0.01f, 0.01f);
        Press(Vimbrel.Tests.Kit.Press.Dart, 0.05);
        expected = PlayerManager.Movement.PredictPosition(0.3f);
        game.Step(0.3);
        Assert.InRange(Vector3.Distance(expected, PlayerManager.Position), 0f, 0.35f);
    }

    [Fact]
    public void Hero_cannot_walk_through_an_enemy()
    {
        PracticeGround.Dummy.Stand(new Vector3(0f, 0f, 1.5f));
        game.Host.FakeInput.Press(Key.W);
        game.Step(1.0);
        Assert.InRange(PlayerManager.Position.z, 0.7f, 1f);
        Assert.InRange(PlayerManager.Position.y, 0f, 0.05f);
        game.Host.FakeInput.Release(Key.W);
        game.Host.FakeInput.Press(Key.S);
        game.Step(0.5);
        Assert.InRange(PlayerManager.Position.z, -2f, 0f);
    }

    /// <summary>A scene can hold the hero while he still walks in. A save from this moment must restore both.</summary>
    [Fact]
    public void Hero_held_while_he_walks_in_can_move_after_loading()
    {
        var level = new Level(500).Place<Bell>();
        game.StepFrames(2);
        PlayerManager.AutoMove!.TravelPath(level, [new PlayerAutoMove.PathNode(new Vector3(2f, 0f, 0f), Quaternion.Identity)]);
        PlayerManager.AddState(PlayerState.Waiting);
        var (hero, walk) = (SavedState.Write(PlayerManager.GetState), SavedState.Of(PlayerManager.AutoMove));
        PlayerManager.RemoveAllStates();

        PlayerManager.SetState(new MemoryStreamStateReader(hero.Bytes));
        walk.LoadInto(PlayerManager.AutoMove);
        game.Step(2.0);
        Assert.InRange(PlayerManager.Position.x, 1.8f, 2.2f);
        Assert.Equal(PlayerState.Waiting, PlayerManager.State);
        Assert.Equal(0f, Walk(Key.D, 0.5));
        PlayerManager.RemoveState(PlayerState.Waiting);
        Assert.InRange(Walk(Key.D, 1.0), 1f, 6f);
    }

    private static void Wall(Vector3 place, Vector3 size, float turn)
    {
        var wall = new SceneObject("Wall") { Layer = GameLayers.Surface };
        wall.Transform.SetPlacement(place, Quaternion.Euler(0f, turn, 0f));
        wall.Add<BoxCollider>().Size = size;
    }

    /// <summary>Holds a key and returns the distance covered.</summary>
    private float Walk(Key key, double seconds)
    {
        var from = PlayerManager.Position;
        game.Host.FakeInput.Press(key);
        game.Step(seconds);
        game.Host.FakeInput.Release(key);
        return Vector3.Distance(from, PlayerManager.Position);
    }

    private void Press(Key key, double seconds)
    {
        game.Host.FakeInput.Press(key);
        game.Step(0.05);
        game.Host.FakeInput.Release(key);
        game.Step(seconds);
    }
}
