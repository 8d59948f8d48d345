using System.Linq;
using Engine;
using QuenbyCore.Utility;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Signals;

public sealed class RelayTests
{
    [Fact]
    public void Delayed_signals_of_a_relay_can_be_cancelled()
    {
        using var game = new SteppedGame();
        var (relay, bell) = game.Build(static () =>
        {
            var level = new Level();
            return (level.Place<PingableRelay>(), level.Place<Bell>());
        });
        relay.targets.Add(Level.Ping(bell, 1f));
        game.StepFrames(1);
        Send(relay, new PingParameter(false));
        Send(relay, new PingParameter());
        Send(relay, new PingParameter(true));
        game.Step(1.5);
        Assert.Empty(bell.Rings);
        Send(relay, new PingParameter());
        game.Step(0.5);
        Send(relay, new PingParameter { parameterType = PingParameterType.Reset });
        game.Step(1.5);
        Assert.Empty(bell.Rings);
        Send(relay, new PingParameter { parameterType = PingParameterType.Float });
        Assert.Equal("PingableRelay cannot handle parameter type Float", Assert.Single(game.Log).Message);
    }

    [Theory]
    [InlineData(SequenceMode.SequentialCycle, "01201")]
    [InlineData(SequenceMode.Sequential, "01222")]
    [InlineData(SequenceMode.Stay, "00000")]
    public void Cyclic_relay_uses_its_outputs_in_turn(SequenceMode mode, string order)
    {
        using var game = new SteppedGame();
        var (cycle, lamps) = game.Build(() =>
        {
            var level = new Level();
            var lamps = Enumerable.Range(0, 3).Select(_ => level.Place<Lamp>()).ToArray();
            return (Cycle(level, mode, lamps), lamps);
        });
        game.StepFrames(1);
        foreach (var expected in order)
        {
            Send(cycle, new PingParameter());
            Assert.Equal(expected - '0', System.Array.FindIndex(lamps, static lamp => lamp.AppearEnabled));
            Assert.Single(lamps, static lamp => lamp.AppearEnabled);
        }
    }

    [Fact]
    public void Cyclic_relay_rejects_an_unknown_output()
    {
        using var game = new SteppedGame();
        var (cycle, lamps) = game.Build(static () =>
        {
            var level = new Level();
            Lamp[] lamps = [level.Place<Lamp>(), level.Place<Lamp>()];
            return (Cycle(level, SequenceMode.SequentialCycle, lamps), lamps);
        });
        game.StepFrames(1);
        Send(cycle, new PingParameter { parameterType = PingParameterType.Int, intParameter = 1 });
        Send(cycle, new PingParameter { parameterType = PingParameterType.Int, intParameter = 2 });
        Assert.Single(game.Log);
        var saved = Snapshot.Write(cycle);
        Send(cycle, new PingParameter());
        Assert.True(lamps[1].AppearEnabled);
        Assert.Equal(0, cycle.Index);
        Snapshot.Read(cycle, saved);
        Assert.Equal(1, cycle.Index);
    }

    [Theory]
    [InlineData(false, true, false)]
    [InlineData(true, true, true)]
    [InlineData(false, false, true)]
    public void Trap_is_not_triggered_while_the_hero_is_invulnerable(bool ignoresDodge, bool dodges, bool fires)
    {
        using var game = new SteppedGame();
        var (trap, bell, health) = game.Build(() =>
        {
            var level = new Level();
            var trap = level.Place<CanHurtPlayerPingableRelay>();
            trap.ignoreDodge = ignoresDodge;
            return (trap, level.Place<Bell>(), Level.Hero().Object.Add<PlayerHealth>());
        });
        trap.targets.Add(Level.Ping(bell));
        game.StepFrames(1);
        if (dodges) PlayerManager.Instance.SetState(PlayerState.Dodging | PlayerState.Walking);
        Send(trap, new PingParameter());
        Assert.Equal(fires ? 1 : 0, bell.Rings.Count);
        health.damageTime = 1e6f;
        Send(trap, new PingParameter());
        Assert.Equal(fires ? 1 : 0, bell.Rings.Count);
    }

    [Fact]
    public void Collider_is_enabled_when_its_delayed_signal_arrives()
    {
        using var game = new SteppedGame();
        var (lever, wall, collider) = game.Build(static () =>
        {
            var level = new Level();
            var wall = level.Place<ActivatableCollider>();
            var stone = new SceneObject("Stone");
            stone.Transform.SetParent(wall.Transform);
            return (level.Place<Lever>(), wall, stone.Add<BoxCollider>());
        });
        lever.targets.Add(new BehaviourTrigger(wall, true, 2f));
        game.StepFrames(1);
        Assert.False(collider.Enabled);
        lever.Pull();
        game.Step(1.9);
        Assert.False(collider.Enabled);
        var saved = Snapshot.Write(wall);
        game.Step(0.2);
        Assert.True(collider.Enabled);
        wall.SetActivated(lever, false, 0f);
        Assert.False(collider.Enabled);
        Snapshot.Read(wall, saved);
        Assert.True(collider.Enabled);
    }

    private static CycleRelayPingable Cycle(Level level, SequenceMode mode, Lamp[] lamps)
    {
        var cycle = level.Place<CycleRelayPingable>();
        cycle.mode = mode;
        cycle.targets = lamps.Select(static lamp => new BehaviourTriggerCollection { lamp }).ToArray();
        return cycle;
    }

    private static void Send(PingableStateBehaviour receiver, PingParameter parameter) => receiver.Ping(null, parameter, 0f, 0);
}
