/*
 * Checks the rules for the hero's combined state flags, the notifications about their changes, and
 * what saving and loading keeps of them. Each test builds a scene with or without a hero and then
 * uses the manager mostly through its static members. The last test covers the manager that finds
 * or creates parent objects by path.
 */
using System.Collections.Generic;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests;

public sealed class PlayerManagerTests
{
    /// <summary>
    /// Entering a state removes only those that conflict with it. In the second row, jumping ends
    /// the attack but not the walking; in the third, waiting ends the walking but not the jumping
    /// or carrying. Entering None clears everything.
    /// </summary>
    [Theory]
    [InlineData(PlayerState.Walking | PlayerState.Carrying, PlayerState.Walking, PlayerState.Walking | PlayerState.Carrying)]
    [InlineData(PlayerState.Walking | PlayerState.Attacking, PlayerState.Jumping, PlayerState.Jumping | PlayerState.Walking)]
    [InlineData(PlayerState.Jumping | PlayerState.Carrying | PlayerState.Walking, PlayerState.Waiting,
        PlayerState.Waiting | PlayerState.Jumping | PlayerState.Carrying)]
    [InlineData(PlayerState.Waiting | PlayerState.Jumping, PlayerState.Attacking, PlayerState.Attacking)]
    [InlineData(PlayerState.All, PlayerState.Waiting, (PlayerState)8442)]
    [InlineData(PlayerState.Dodging | PlayerState.Walking, PlayerState.None, PlayerState.None)]
    public void Hero_cannot_be_in_two_incompatible_states(PlayerState before, PlayerState entered, PlayerState after)
    {
        using var game = new SteppedGame();
        game.Build(static () => Level.Hero());
        PlayerManager.Instance.SetState(before);
        PlayerManager.AddState(entered);
        Assert.Equal(after, PlayerManager.State);
    }

    [Fact]
    public void Listeners_are_notified_when_the_hero_starts_and_stops_jumping()
    {
        using var game = new SteppedGame();
        game.Build(static () => Level.Hero());
        var jumps = new List<PlayerState>();
        int both = 0, all = 0;
        void OnJump(PlayerState now, PlayerState before) => jumps.Add(now);
        Assert.True(PlayerManager.SubscribeStateHandler(OnJump, PlayerState.Jumping));
        // The same handler can't be registered twice, so a repeated subscription returns false and
        // adds no second call.
        Assert.False(PlayerManager.SubscribeStateHandler(OnJump, PlayerState.Jumping));
        PlayerManager.SubscribeStateHandler((_, _) => both++, PlayerState.Jumping, PlayerState.Walking);
        PlayerManager.SubscribeStateHandler((_, _) => all++);

        PlayerManager.AddState(PlayerState.Walking);
        PlayerManager.AddState(PlayerState.Jumping);
        PlayerManager.AddState(PlayerState.Jumping);
        PlayerManager.RemoveAllStates();
        Assert.Equal([PlayerState.Walking | PlayerState.Jumping, PlayerState.None], jumps);
        // The general listener hears of three changes: walking, jumping and the removal of all
        // states. Adding Jumping again changes nothing and notifies nobody. The listener for two
        // states is called once, when jumping joins walking.
        Assert.Equal((1, 3), (both, all));
        Assert.True(PlayerManager.UnsubscribeHandler(OnJump));
        Assert.False(PlayerManager.UnsubscribeHandler(OnJump));
    }

    [Fact]
    public void Waiting_hero_still_waits_after_loading()
    {
        using var game = new SteppedGame();
        game.Build(static () => Level.Hero());
        PlayerManager.Instance.SetState(PlayerState.Waiting | PlayerState.Walking | PlayerState.Dying);
        var saved = SavedState.Write(PlayerManager.GetState);
        // Clearing the states first makes sure that the result below comes from the saved bytes.
        // Of the three saved states only Waiting returns, and it still locks the controls.
        PlayerManager.RemoveAllStates();
        PlayerManager.SetState(new QuenbyCore.State.MemoryStreamStateReader(saved.Bytes));
        Assert.Equal(PlayerState.Waiting, PlayerManager.State);
        Assert.False(PlayerManager.CanUseControls);
    }

    [Fact]
    public void Level_without_a_hero_causes_no_errors()
    {
        using var game = new SteppedGame();
        game.Build(static () => new SceneObject("Stage"));
        PlayerManager.AddState(PlayerState.Walking);
        // Without a hero, setting the position has no effect, so it reads as zero below instead of
        // one.
        PlayerManager.Position = Vector3.One;
        Assert.Equal((false, false, false),
            (PlayerManager.CanWalk, PlayerManager.IsIdle, PlayerManager.SubscribeStateHandler(static (_, _) => { })));
        Assert.Equal((Vector3.Zero, Vector3.Forward, 0f), (PlayerManager.Position, PlayerManager.Forward, PlayerManager.SkinWidth));
        Assert.Empty(game.Log);
    }

    [Fact]
    public void Parent_objects_of_reused_objects_are_found_by_path()
    {
        using var game = new SteppedGame();
        game.Build(static () => new SceneObject("Stage"));
        // Empty and "." parts of a path are skipped and upper and lower case are treated alike, so
        // both spellings lead to one object. A path with no other parts, such as "/./", means the
        // root.
        var used = TransformManager.Instance.GetCreateObject("Orbs//./Used");
        Assert.Same(used, TransformManager.Instance.GetObject("orbs/USED"));
        Assert.Same(TransformManager.Instance.Root, TransformManager.Instance.GetObject("/./"));
        Assert.Equal((true, false), (TransformManager.Remove("Orbs"), TransformManager.Remove("Nobody")));
        // The child is looked up a frame after its parent was removed, and it must be gone too.
        game.StepFrames(1);
        Assert.Null(TransformManager.Instance.GetObject("Orbs/Used"));
    }
}
