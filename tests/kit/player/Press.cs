using System.Collections.Generic;
using Engine;

namespace Vimbrel.Tests.Kit;

/// <summary>Presses or releases a key at a given time in seconds. W, A, S and D move the hero.</summary>
public readonly record struct Press(double At, Key Key, bool IsDown)
{
    public const Key Blow = Key.LeftControl, Dart = Key.Space;

    public static Press[] Tap(double at, Key key) => [new(at, key, true), new(at + 0.03, key, false)];

    /// <summary>Carries out all presses that are due.</summary>
    public static void Give(SteppedGame game, Queue<Press> waiting, double time)
    {
        while (waiting.Count > 0 && waiting.Peek().At <= time + 1e-9)
        {
            var order = waiting.Dequeue();
            if (order.IsDown) game.Host.FakeInput.Press(order.Key);
            else game.Host.FakeInput.Release(order.Key);
        }
    }
}
