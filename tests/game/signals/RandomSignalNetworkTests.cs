using System;
using System.Collections.Generic;
using System.Linq;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Signals;

/// <summary>Tests random networks of levers, gates and lamps with different delays.</summary>
public sealed class RandomSignalNetworkTests
{
    private const int Frames = 120;

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Random_signal_network_continues_unchanged_after_loading(bool sceneGoesOn)
    {
        for (var seed = 0; seed < 40; seed++)
        {
            using var game = new SteppedGame();
            var net = Open(game, seed);
            var seen = new List<string>();
            var saves = new List<Snapshot>();
            for (var frame = 0; frame < Frames; frame++)
            {
                net.Step(game, frame);
                seen.Add(net.Look());
                saves.Add(Snapshot.Take());
            }

            for (var moment = 5; moment < Frames; moment += 10)
            {
                if (!sceneGoesOn) net = Open(game, seed);
                saves[moment].Load();
                for (var frame = moment; frame < Frames; frame++)
                {
                    if (frame > moment) net.Step(game, frame);
                    if (seen[frame] != net.Look())
                        Assert.Fail($"Net {seed}, saved in frame {moment}, shows {net.Look()} in frame {frame} instead of {seen[frame]}.");
                }
            }
        }
    }

    private static Net Open(SteppedGame game, int seed)
    {
        var net = game.Build(() => new Net(new Random(seed)));
        // Waits until the start callbacks have run and the level's state has been loaded.
        game.StepFrames(4);
        return net;
    }

    private sealed class Net
    {
        private readonly List<Lever> levers = [];
        private readonly List<Lamp> lamps = [];
        private readonly List<BehaviourTriggerCollection> outputs = [];
        private readonly List<(int Frame, Lever Lever)> pulls = [];

        public Net(Random random)
        {
            Level.Hero();
            var level = new Level();
            for (var i = 0; i < 3; i++)
            {
                levers.Add(level.Place<Lever>());
                outputs.Add(levers[i].targets);
            }

            for (var i = 0; i < 3; i++)
            {
                var gate = level.Place<ActivatableRelay>();
                Wire(gate, random);
                outputs.Add(gate.targets);
            }

            for (var i = 0; i < 3; i++)
            {
                lamps.Add(level.Place<Lamp>());
                Wire(lamps[i], random);
            }

            for (var i = 0; i < 12; i++) pulls.Add((random.Next(2, Frames - 10), levers[random.Next(3)]));
        }

        public void Step(SteppedGame game, int frame)
        {
            foreach (var (when, lever) in pulls)
                if (when == frame) lever.Pull();
            game.StepFrames(1);
        }

        public string Look() => string.Concat(lamps.Select(static lamp => lamp.AppearEnabled ? '1' : '0'));

        private void Wire(ActivatableStateBehaviour receiver, Random random)
        {
            receiver.logic = (Logic)random.Next(5);
            receiver.enabledByDefault = random.Next(3) == 0;
            foreach (var output in outputs.OrderBy(_ => random.Next()).Take(random.Next(1, 3)).ToArray())
                output.Add(new BehaviourTrigger(receiver, activate: random.Next(4) > 0, animationDelay: random.Next(3) * 0.3f));
        }
    }
}
