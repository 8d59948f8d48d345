using System;
using System.Collections.Generic;
using Engine;

namespace Vimbrel.Tests.Kit;

/// <summary>Presses random keys at random times, like a small child with a keyboard.</summary>
public sealed class RandomPlayer(SteppedGame game, int seed)
{
    private static readonly Key[] Sticks = [Key.W, Key.A, Key.S, Key.D];
    private static readonly Key[] Buttons = [Press.Blow, Press.Blow, Press.Dart, Key.E, Key.Q, Key.Backspace];

    private readonly Random random = new(seed);
    private readonly Dictionary<Key, double> held = [];
    private double seconds, next;

    public bool HoldsNothing => held.Count == 0;

    public void Advance(double delta)
    {
        seconds += delta;
        foreach (var (key, until) in held)
        {
            if (until > seconds) continue;
            held.Remove(key);
            game.Host.FakeInput.Release(key);
        }

        if (seconds < next) return;
        next = seconds + random.NextDouble() * 0.3;
        var isStick = random.Next(3) > 0;
        var pressed = isStick ? Sticks[random.Next(Sticks.Length)] : Buttons[random.Next(Buttons.Length)];
        if (held.ContainsKey(pressed)) return;
        game.Host.FakeInput.Press(pressed);
        held.Add(pressed, seconds + 0.03 + random.NextDouble() * (isStick || random.Next(8) == 0 ? 2.2 : 0.3));
    }
}
