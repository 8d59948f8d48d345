/*
 * Drives a small two-state animator through real frames and checks which listener calls arrive,
 * and in what order. Both tests build the same fighter through MakeFighter, collect the calls as
 * text in the shared list, pull the trigger and then step the game, since listeners are heard only
 * while frames run. One covers registration, rejection and removal, the other a spell of
 * inactivity between registration and trigger.
 */
using System.Collections.Generic;
using Engine;
using QuenbyCore.Utility;
using Vimbrel.Tests.Kit;
using Xunit;

namespace QuenbyCore.Tests.Utility;

public sealed class AnimatorStateTests
{
    private const double Frame = 0.2;
    private static readonly int Strike = NameHash.Of("Strike");
    /// <summary>
    /// xUnit creates a new instance for each test, so this list starts empty every time.
    /// </summary>
    private readonly List<string> heard = [];

    [Fact]
    public void Listeners_are_notified_when_an_animator_state_starts_and_ends()
    {
        using var game = new SteppedGame();
        var animator = MakeFighter();
        game.StepFrames(1, Frame);
        Assert.True(animator.AddStateEnterListener("Attack", Entered));
        // The second registration of the same method is accepted but not doubled: "entered"
        // appears once per attack below.
        Assert.True(animator.AddStateEnterListener("Attack", Entered));
        Assert.True(animator.AddStateExitListener("Attack", () => heard.Add("left")));
        Assert.True(animator.AddStateNormalizedTimeListener("Attack", 0.5f, (state, time) => heard.Add($"{state} {time}")));
        Assert.True(animator.AddStateNormalizedTimeListener("Attack", 0.943f, (state, time) => heard.Add($"{state} {time}")));
        Assert.True(animator.AddStateNormalizedTimeListener("Attack", 1f, (state, time) => heard.Add($"{state} {time}")));
        // Position 0 is accepted too, yet its callback must stay silent, or "never" would break
        // the exact list below.
        Assert.True(animator.AddStateNormalizedTimeListener("Attack", 0f, (_, _) => heard.Add("never")));
        Assert.Empty(game.Log);
        // A misspelt state name returns false and logs one message quoting the name, instead of
        // throwing.
        Assert.False(animator.AddStateEnterListener("Atack", Entered));
        Assert.Contains("\"Atack\"", Assert.Single(game.Log).Message, System.StringComparison.Ordinal);
        Assert.False(animator.GetAnimatorState("Attack")!.AddStateEventListener(Entered, (AnimatorStateExtensions.StateEvent)4));

        animator.SetBool(Strike, true);
        game.StepFrames(12, Frame);
        // The last two positions are reported in the same frame, before the end of the state.
        Assert.Equal(["entered", "Attack 0.5", "Attack 0.943", "Attack 1", "left"], heard);
        // The trigger has to be set again for a second attack. Five more entries, 5 + 5 = 10, show
        // that listeners outlast a single pass.
        animator.SetBool(Strike, true);
        game.StepFrames(12, Frame);
        Assert.Equal(10, heard.Count);
        // After removal a third attack runs as before, so an unchanged count of 10 means that no
        // listener was left behind.
        animator.RemoveStateListeners();
        animator.SetBool(Strike, true);
        game.StepFrames(12, Frame);
        Assert.Equal(10, heard.Count);
    }

    [Fact]
    public void Deactivating_an_animator_does_not_remove_its_listeners()
    {
        using var game = new SteppedGame();
        var animator = MakeFighter();
        game.StepFrames(1, Frame);
        animator.AddStateEnterListener("Attack", Entered);
        animator.Object.SetActive(false);
        // One frame passes while the object is inactive and one after it is active again, so both
        // changes take effect before the trigger is set.
        game.StepFrames(1, Frame);
        animator.Object.SetActive(true);
        game.StepFrames(1, Frame);
        animator.SetBool(Strike, true);
        game.StepFrames(2, Frame);
        Assert.Equal(["entered"], heard);
    }

    private static Animator MakeFighter()
    {
        var controller = new AnimatorController("Fighter").Trigger("Strike");
        var body = controller.Layer("Body");
        var idle = body.State("Idle");
        var attack = body.State("Attack");
        idle.To(attack).When("Strike");
        attack.To(idle).After(1f);
        var animator = new SceneObject("Fighter").Add<Animator>();
        animator.Controller = controller;
        return animator;
    }

    private void Entered() => heard.Add("entered");
}
