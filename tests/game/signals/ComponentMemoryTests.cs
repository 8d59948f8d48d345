/*
 * Fills a game with twelve stock rooms, makes their timers fire quickly, and checks that five
 * seconds of play then allocate nothing.
 */
using System;
using QuenbyCore.Identifiable;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Signals;

public sealed class ComponentMemoryTests
{
    [Fact]
    public void Five_hundred_active_components_allocate_no_memory()
    {
        using var game = new SteppedGame();
        game.Build(static () =>
        {
            new StockRoomBuilder().Build();
            // Each further room gets its own number, from 100 to 1100, so that the parts of
            // different rooms don't clash.
            for (short room = 1; room < 12; room++) new StockRoomBuilder((short)(room * 100)).BuildParts();
            return 0;
        });
        game.StepFrames(4);
        Assert.True(IdentifiableManager.StateBehaviours.Count > 500);
        // Works on a copy, because hits and started timers may change the collection during the
        // loop.
        foreach (var part in IdentifiableManager.StateBehaviours.ToArray())
        {
            if (part is HitableStateBehaviour target) target.ReceiveDamage(1, null, DamageType.PlayerSword);
            if (part is not PingableTimer timer) continue;
            // Excludes fights, objectives and saves, because they may allocate memory.
            timer.targets.collection = Array.FindAll(timer.targets.collection,
                static wire => wire?.Target is not (CombatPingable or ObjectivePingable or CheckPoint));
            // Each timer fires about 25 times during the five measured seconds.
            timer.delay = 0.2f;
            timer.SetPlayState(PlayControls.Play);
        }

        foreach (var part in IdentifiableManager.StateBehaviours)
            if (part is CombatPingableRelay relay) relay.combatEnterTargets.collection = relay.combatExitEscapeTargets.collection = [];
        // Lets buffers grow to their working size first, since only lasting allocations count.
        game.Step(20.0);
        // Without waiting pings, the measurement would show little more than an idle game.
        Assert.True(TriggerManager.Instance.HasTimedPings);
        var before = GC.GetAllocatedBytesForCurrentThread();
        game.Step(5.0);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
