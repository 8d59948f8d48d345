/*
 * Tests the receiving end of signals: how a receiver combines what its senders last sent, and what
 * it does when its object is switched off. The tests build a small room, change the settings, step
 * a frame so that the components start, and only then send signals.
 */
using System.Linq;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Signals;

public sealed class SignalReceiverTests
{
    /// <summary>
    /// The XOR cases tell an odd number of active senders from exactly one: "110" has two and gives
    /// false, "1101" has three and gives true.
    /// </summary>
    [Theory]
    [InlineData(Logic.OR, "00", false)]
    [InlineData(Logic.OR, "010", true)]
    [InlineData(Logic.AND, "11", true)]
    [InlineData(Logic.AND, "10", false)]
    [InlineData(Logic.NOR, "0", true)]
    [InlineData(Logic.NOR, "10", false)]
    [InlineData(Logic.NAND, "11", false)]
    [InlineData(Logic.NAND, "10", true)]
    [InlineData(Logic.NAND, "00", true)]
    [InlineData(Logic.XOR, "110", false)]
    [InlineData(Logic.XOR, "1101", true)]
    public void Signals_of_several_senders_are_combined_by_the_configured_logic(Logic logic, string levels, bool expected)
    {
        using var game = new SteppedGame();
        var (senders, lamp) = game.Build(() =>
        {
            var level = new Level();
            // Without ToArray, each enumeration of the senders would place new levers.
            return (levels.Select(_ => level.Place<Lever>()).ToArray(), level.Place<Lamp>());
        });
        lamp.logic = logic;
        game.StepFrames(1);
        // Each sender first sends the opposite of its final value. Only the final value must count, and each sender only once.
        for (var i = 0; i < levels.Length; i++) lamp.SetActivated(senders[i], levels[i] == '0', 0f);
        for (var i = 0; i < levels.Length; i++) lamp.SetActivated(senders[i], levels[i] == '1', 0f);
        Assert.Equal(expected, lamp.AppearEnabled);
        // Senders that are off count as well, so "00" gives 2.
        Assert.Equal(levels.Length, lamp.SignalCount);
    }

    [Fact]
    public void Disabled_receiver_can_be_configured_to_react_to_signals()
    {
        using var game = new SteppedGame();
        var (lever, asleep, allowing) = game.Build(static () =>
        {
            var level = new Level();
            var allowing = level.Place<Bell>();
            allowing.disabledAtStartBehaviour = PingableStateBehaviour.DisabledOnStartBehaviour.AllowPings;
            return (level.Place<Lever>(), level.Place<Bell>(), allowing);
        });
        // Both bells are switched off before the first frame, because the setting under test
        // concerns receivers that are disabled at the start.
        asleep.Object.SetActive(false);
        allowing.Object.SetActive(false);
        lever.targets.Add(Level.Ping(asleep));
        lever.targets.Add(Level.Ping(allowing, 0.1f));
        game.StepFrames(1);
        lever.Pull();
        // Longer than the delay of 0.1 s, so the ping to the second bell has arrived.
        game.Step(0.2);
        Assert.Empty(asleep.Rings);
        Assert.Single(allowing.Rings);
    }

    [Fact]
    public void Inactive_receiver_ignores_signals()
    {
        using var game = new SteppedGame();
        var (lever, lamp) = game.Build(static () =>
        {
            var level = new Level();
            return (level.Place<Lever>("Lever"), level.Place<Lamp>("Lamp"));
        });
        lamp.Object.SetActive(false);
        lever.targets.Add(lamp);
        game.StepFrames(1);
        lever.Pull();
        // The signal isn't merely without effect; it must not be recorded either.
        Assert.Equal(0, lamp.SignalCount);
        Assert.Equal("Lamp is disabled. Skipping activation from Lever", Assert.Single(game.Log).Message);
    }
}
