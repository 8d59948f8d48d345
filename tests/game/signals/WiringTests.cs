/*
 * Checks the wires that carry signals from a sender's target collection to its receivers. Most
 * tests place objects through a Level inside game.Build, connect them with BehaviourTrigger
 * entries or pings, call Invoke or Pull, and then read the receivers or the log. Covered are
 * inverted and delayed signals, failing receivers, endless loops and copied objects. The test of
 * saved signals needs no game and only writes and reads a parameter.
 */
using System.Linq;
using Engine;
using QuenbyCore.State;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Signals;

public sealed class WiringTests
{
    [Fact]
    public void Wires_can_invert_and_delay_signals()
    {
        using var game = new SteppedGame();
        var (lever, lamp, inverted, bell) = game.Build(static () =>
        {
            var level = new Level();
            return (level.Place<Lever>(), level.Place<Lamp>(), level.Place<Lamp>(), level.Place<Bell>());
        });
        // The null entry stands before two working wires, so their reactions prove that an empty
        // slot doesn't end the delivery.
        lever.targets.collection =
        [
            new BehaviourTrigger(lamp, activate: true, animationDelay: 1f),
            null,
            new BehaviourTrigger(inverted, activate: false, animationDelay: 0f),
            Level.Ping(bell),
        ];
        game.StepFrames(1);

        // The delay passed here adds to that of the wire: 0.5 + 1 = 1.5 s. Enabled changes at
        // once, but AppearEnabled must still be false after 1.45 s and true after 1.55 s.
        lever.targets.Invoke(lever, true, 0.5f);
        Assert.True(lamp.Enabled);
        Assert.False(lamp.AppearEnabled);
        Assert.False(inverted.Enabled);
        game.Step(1.45);
        Assert.False(lamp.AppearEnabled);
        Assert.Single(bell.Rings);
        game.Step(0.1);
        Assert.True(lamp.AppearEnabled);

        // The inverting wire turns this false into true. The bell keeps its single ring, as it
        // doesn't react to a deactivation.
        lever.targets.Invoke(lever, false, 0f);
        game.StepFrames(1);
        Assert.True(inverted.AppearEnabled);
        Assert.Single(bell.Rings);
    }

    [Fact]
    public void Exception_in_a_receiver_does_not_affect_other_signals()
    {
        using var game = new SteppedGame();
        var (lever, broken, lamp) = game.Build(static () =>
        {
            var level = new Level();
            return (level.Place<Lever>(), level.Place<Lamp>("Broken"), level.Place<Lamp>());
        });
        game.StepFrames(1);
        broken.IsBroken = true;
        // The broken receiver is wired first, so the lamp is reached only if the exception is
        // caught for each receiver separately.
        lever.targets.Add(broken);
        lever.targets.Add(lamp);
        lever.Pull();
        Assert.True(lamp.AppearEnabled);
        Assert.Same(broken, Assert.Single(game.Log).Context);
    }

    [Fact]
    public void Endless_signal_loop_is_stopped_and_logged()
    {
        using var game = new SteppedGame();
        var (flicker, first, second, lamp) = game.Build(static () =>
        {
            var level = new Level();
            return (level.Place<ActivatableRelay>("Flicker"), level.Place<PingableRelay>("First"), level.Place<PingableRelay>("Second"),
                level.Place<Lamp>());
        });
        // Wired to itself through an inverting wire, this relay gets the opposite value on each
        // pass and so never settles.
        flicker.targets.Add(new BehaviourTrigger(flicker, activate: false, animationDelay: 0f));
        // The two senders are connected by two wires in each direction. If the loop weren't interrupted, the number of signals would grow
        // exponentially.
        first.targets.collection = [Level.Ping(second), Level.Ping(second)];
        second.targets.collection = [Level.Ping(first), Level.Ping(first)];
        game.StepFrames(1);
        first.targets.Invoke(first, true, 0f);
        flicker.targets.Invoke(null, false, 0f);
        Assert.Equal(2, game.Log.Count);
        // A stopped loop must not leave its sender blocked: with a harmless wire, the same sender
        // has to deliver again.
        first.targets.collection = [new BehaviourTrigger(lamp)];
        first.targets.Invoke(first, true, 0f);
        Assert.True(lamp.AppearEnabled);
    }

    /// <summary>
    /// The size is what a type needs beyond the 6 bytes common to all. An Int signal, for example,
    /// takes 6 + 9 = 15 bytes, while None and Reset take just the 6.
    /// </summary>
    [Theory]
    [InlineData(PingParameterType.None, 0)]
    [InlineData(PingParameterType.Reset, 0)]
    [InlineData(PingParameterType.Bool, 6)]
    [InlineData(PingParameterType.PlayDirection, 6)]
    [InlineData(PingParameterType.Int, 9)]
    [InlineData(PingParameterType.PlayControls, 6)]
    [InlineData(PingParameterType.Float, 9)]
    [InlineData(PingParameterType.VariableModification, 6)]
    [InlineData(PingParameterType.BoolExtra1, 6)]
    [InlineData(PingParameterType.BoolExtra2, 6)]
    public void Saved_signal_contains_no_unused_values(PingParameterType type, int size)
    {
        // Each value is set, whatever the type, so that a superfluous one would be written and
        // make the size too large.
        var full = new PingParameter(null, type, true, PlayDirection.Stop, 7, PlayControls.Pause, 2.5f, VariableModification.Decrement,
            true, true);
        var writer = new MemoryStreamStateWriter();
        full.Write(writer);
        var reader = new MemoryStreamStateReader(writer.ToArray());
        var read = PingParameter.Read(reader);
        Assert.Equal(6 + size, reader.Position);
        Assert.Equal((type, full.ToString()), (read.parameterType, read.ToString()));
    }

    [Fact]
    public void Copied_wires_connect_the_copied_objects()
    {
        using var game = new SteppedGame();
        var original = game.Build(static () =>
        {
            var level = new Level();
            var root = new SceneObject("Machine");
            var relay = level.Place<ActivatableRelay>();
            var lamp = level.Place<ActivatableRelay>();
            relay.Transform.SetParent(root.Transform);
            lamp.Transform.SetParent(root.Transform);
            relay.targets.Add(new BehaviourTrigger(lamp, activate: false, animationDelay: 2f));
            relay.targets.Add(Level.Ping(level.Place<PingableRelay>("Outside")));
            return root;
        });
        var copy = original.Copy();
        var wires = copy.Transform.GetChild(0).Get<ActivatableRelay>()!.targets;
        Assert.Equal("Targets", wires.name);
        // The children keep the order in which they were parented: relay 0, lamp 1. The wire
        // inside the machine must lead to the copied lamp, not to the original, while the wire to
        // the object outside the machine stays connected.
        Assert.Same(copy.Transform.GetChild(1).Get<ActivatableRelay>(), wires.collection[0]!.target);
        Assert.Equal((false, 2f), (wires.collection[0]!.activate, wires.collection[0]!.animationDelay));
        Assert.Equal(["ActivatableRelay", "Outside"], wires.Select(static wire => wire.Name));
    }
}
