/*
 * Checks how objects are taken from and returned to the pool: the order of reset, activation and
 * callbacks, and the handling of repeated, nested or invalid returns. The tests use a small
 * component that notes each callback in a list, so the order of events can be compared as text.
 * Warnings are checked through the game's log.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests;

public sealed class PoolManagerTests
{
    [Fact]
    public void Reused_object_is_reset_before_it_is_activated()
    {
        using var game = new SteppedGame();
        var template = Template();
        var first = PoolManager.Allocate(template, new Vector3(1f, 0f, 0f))!;
        first.Object.Transform.Rotation = Quaternion.AngleAxis(90f, Vector3.Up);
        first.Object.Transform.LocalScale = new Vector3(3f, 3f, 3f);
        // The parent with double scale would distort the object if returning it didn't detach it.
        // Together with the rotation and scale set above, nothing of this may be left at the next
        // use.
        var moving = new SceneObject("Moving") { Transform = { LocalScale = new Vector3(2f, 2f, 2f) } };
        first.Object.Transform.SetParent(moving.Transform);
        game.StepFrames(2);
        PoolManager.Free(first);
        Assert.False(first.Object.ActiveSelf);
        Assert.Same(PoolManager.Instance.Transform, first.Object.Transform.Parent);

        first.calls.Clear();
        var second = PoolManager.Allocate(template, new Vector3(5f, 0f, 0f))!;
        Assert.Same(first, second);
        // The object must already be at its new position when it is enabled, and Allocate is
        // called only after that.
        Assert.Equal(["enabled at 5", "allocated"], second.calls);
        Assert.Equal((Quaternion.Identity, Vector3.One), (second.Object.Transform.Rotation, second.Object.Transform.WorldScale));
    }

    [Fact]
    public void Object_freed_twice_is_reused_only_once()
    {
        using var game = new SteppedGame();
        var template = Template();
        PoolManager.PreAllocate(template, 2);
        SceneObject a = PoolManager.Allocate(template.Object)!, b = PoolManager.Allocate(template.Object)!;
        PoolManager.Free(a);
        PoolManager.Free(b);
        // If this second return were accepted, b would be in the pool twice and both allocations
        // below would yield b. The last returned object comes first, so the right order is b and
        // then a.
        PoolManager.Free(b);
        PoolManager.PreAllocate(template, 2);
        Assert.True(PoolManager.Contains(a) && !PoolManager.Contains(template.Object));
        Assert.Same(b, PoolManager.Allocate(template.Object));
        Assert.Same(a, PoolManager.Allocate(template.Object));
        Assert.Equal(["[PoolManager] Coin was already free."], game.Log.Select(static entry => entry.Message));

        // Destroyed objects must not be handed out again.
        PoolManager.Free(a);
        // The object is destroyed while it lies in the pool, so the next allocation must pass over
        // it and make a new one.
        a.Destroy();
        Assert.True(PoolManager.Allocate(template.Object) is { IsDestroyed: false } made && made != a);
        // An object requested without activation doesn't get the Allocate callback either.
        Assert.DoesNotContain("allocated", PoolManager.Allocate(template, activated: false, default)!.calls);
    }

    [Fact]
    public void Freed_object_can_free_other_objects()
    {
        using var game = new SteppedGame();
        var (bomb, spark) = (Template(), Template());
        var thrown = PoolManager.Allocate(bomb)!;
        var sparks = new List<Coin>();
        // The callback uses the pool while a return is still under way. The return must then go on
        // to the nested coin, which is checked below.
        thrown.WhenFreed = () =>
        {
            sparks.Add(PoolManager.Allocate(spark)!);
            // An object may free itself in its callback, although it is already being returned to the pool. This second call must be
            // ignored.
            PoolManager.Free(thrown);
        };
        var inside = new SceneObject("Inside");
        inside.Transform.SetParent(thrown.Transform);
        var last = inside.Add<Coin>();
        PoolManager.Free(thrown);
        Assert.Equal("freed", last.calls[^1]);
        Assert.Equal("allocated", Assert.Single(sparks).calls[^1]);
        Assert.Empty(game.Log);
    }

    [Fact]
    public void Freeing_an_unknown_object_logs_a_warning()
    {
        using var game = new SteppedGame();
        game.Build(static () => 0);
        var pools = PoolManager.Instance;
        Assert.Null(PoolManager.Allocate((Coin?)null));
        PoolManager.Free((SceneObject?)null);
        PoolManager.Free(new SceneObject("Stranger"));
        // One warning each for the missing template, the missing object and the object that came
        // from no pool, all with the pool manager as context.
        Assert.Equal(3, game.Log.Count(entry => entry.Level == LogLevel.Warning && ReferenceEquals(entry.Context, pools)));
        // Building a new scene must bring a new pool manager, so pools don't outlive their scene.
        game.Build(static () => 0);
        game.StepFrames(1);
        Assert.NotSame(pools, PoolManager.Instance);
    }

    private static Coin Template()
    {
        var template = new SceneObject("Coin");
        // The template is switched off before the component is added, so that it isn't enabled
        // itself.
        template.SetActive(false);
        return template.Add<Coin>();
    }

    private sealed class Coin : Component, IPoolable
    {
        public readonly List<string> calls = [];
        public Action? WhenFreed { get; set; }

        public void Allocate() => calls.Add("allocated");

        public void Free()
        {
            calls.Add("freed");
            WhenFreed?.Invoke();
        }

        /// <summary>
        /// The position is part of the text because it shows whether the object was moved before or
        /// after it was enabled.
        /// </summary>
        protected override void OnEnabled() => calls.Add($"enabled at {Transform.Position.x}");
    }
}
