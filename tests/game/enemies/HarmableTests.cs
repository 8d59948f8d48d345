/*
 * Checks the register that leads from a collider to the objects harmed by a hit on it. Two dummies
 * share one collider and remove themselves from HarmableManager as soon as they are hit, so the
 * register changes while its answer is being walked through.
 */
using Engine;
using QuenbyCore.Utility;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests;

public sealed class HarmableTests
{
    [Fact]
    public void Hit_on_a_shared_collider_damages_every_object_that_uses_it()
    {
        using var game = new SteppedGame();
        SphereCollider shared = new SceneObject("Shared").Add<SphereCollider>(), own = new SceneObject("Own").Add<SphereCollider>();
        Dummy first = new(), second = new();
        Assert.Null(HarmableManager.GetHarmables(shared));
        HarmableManager.Add(first, [shared, own]);
        HarmableManager.Add(second, [shared]);
        // Adding the same object again must not make it take the hit twice, and null in place of
        // colliders must leave the second dummy's entry as it is.
        HarmableManager.Add(first, [shared, own]);
        HarmableManager.Add(second, null);

        // An enemy that dies returns to the pool immediately, while the hits of the same attack are still being processed.
        foreach (var struck in HarmableManager.GetHarmables(shared)!) struck.ReceiveDamage(1, null, DamageType.PlayerSword);
        Assert.Equal((1, 1), (first.Hits, second.Hits));
        // A collider that was once registered gives an empty collection, whereas an unknown one
        // gave null above.
        Assert.Empty(HarmableManager.GetHarmables(shared)!);
        Assert.Empty(HarmableManager.GetHarmables(own)!);
        Assert.Empty(HarmableManager.Instance);
        // Removing an object that is no longer registered must pass without a log entry.
        HarmableManager.Remove(first);

        Assert.Same(ManagerRoot.SceneRoot, HarmableManager.Instance.Transform.Parent);
        Assert.Empty(game.Log);
    }

    private sealed class Dummy : IHarmable
    {
        public int Hits { get; private set; }
        public bool IsHarmable => true;
        public BitStringEnumMask StrikeEffects { get; } = new(typeof(StrikeEffect2));
        public Bounds Bounds => default;

        public bool ReceiveDamage(int amount, Component? source, DamageType damageType)
        {
            Hits += amount;
            HarmableManager.Remove(this);
            return true;
        }
    }
}
