using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class HeroAnimationTests : IDisposable
{
    private readonly SteppedGame game = new();
    private readonly Figure hero;
    private readonly Actor actor;

    public HeroAnimationTests() => (hero, actor) = game.Build(static () =>
    {
        var hero = Hero.Build();
        return (hero, hero.Object.Add<Actor>());
    });

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(0.4f, 1f)]
    [InlineData(0.4f, 0f)]
    [InlineData(1f, 1f)]
    [InlineData(1f, 0f)]
    public void Hero_walks_straight_without_sliding_feet(float pace, float sheathed)
    {
        hero.Animator.SetFloat(NameHash.Of("LocomotionSpeed"), pace);
        hero.Animator.SetFloat(NameHash.Of("SwordSheathed"), sheathed);
        game.StepFrames(1);
        var (start, frames) = (hero.Object.Transform.Position, 240);
        var before = new Vector3[2];
        var standing = new int[2];
        for (var frame = 0; frame < frames; frame++)
        {
            game.StepFrames(1);
            for (var foot = 0; foot < 2; foot++)
            {
                // The ball of the foot, over which the foot rolls.
                var ball = hero.Point(foot == 0 ? "LeftFoot" : "RightFoot").TransformPoint(new Vector3(0f, -0.07f, 0.085f));
                Assert.True(ball.y > -0.02f, $"He sinks in by {-ball.y}");
                if (ball.y < 0.004f && before[foot].y < 0.004f && frame > 0)
                {
                    standing[foot]++;
                    var slip = ball - before[foot];
                    Assert.True(MathF.Abs(slip.z) < 0.012f && MathF.Abs(slip.x) < 0.012f, $"The foot slides by {slip}");
                }

                before[foot] = ball;
            }
        }

        var way = hero.Object.Transform.Position - start;
        var speed = (pace < 1f ? HeroGait.Walk : HeroGait.Run).Speed;
        Assert.Equal(speed * frames / 60f, way.z, 0.05f);
        Assert.Equal(0f, way.x, 0.0001f);
        Assert.All(standing, count => Assert.True(count > frames * 0.15f, $"A foot stood in {count} frames only"));
        Assert.Equal(["Step 0", "Step 1", "Step 0", "Step 1"], actor.Calls.SkipWhile(static call => call == "Step 1").Take(4));
    }

    [Fact]
    public void Pressing_attack_three_times_plays_the_three_attack_animations_in_order()
    {
        var seen = new List<string>();
        var fights = 0;
        foreach (var state in (string[])["Attack01", "Attack02", "AttackFinal", "Locomotion"])
            QuenbyCore.Utility.AnimatorStateExtensions.AddStateEnterListener(hero.Animator, state, () => seen.Add(state));
        QuenbyCore.Utility.AnimatorStateExtensions.AddStateMachineExitListener(hero.Animator, "Fight", () => fights++);
        game.Step(0.3);
        seen.Clear();
        for (var press = 0; press < 3; press++)
        {
            Set("AttackTrigger");
            game.Step(0.4);
        }

        game.Step(2);
        Assert.Equal(["Attack01", "Attack02", "AttackFinal", "Locomotion"], seen);
        Assert.Equal(1, fights);
        Assert.Equal(["Blow 1", "Blow 2", "Blow 3"], actor.Calls.Where(static call => call[0] == 'B'));
    }

    [Fact]
    public void Charged_attack_is_possible_only_after_the_full_charge_time()
    {
        Set("AttackPressed");
        Set("ChargeAttackTrigger");
        game.Step(1);
        Assert.True(Plays("ChargeAttackReady"));
        Set("AttackPressed", false);
        game.Step(0.5);
        Assert.True(Plays("Locomotion"));

        Set("AttackPressed");
        Set("ChargeAttackTrigger");
        game.Step(1);
        Set("CanSpecialAttack");
        Set("AttackPressed", false);
        game.Step(0.3);
        Assert.True(Plays("ChargeAttack"));
        game.Step(1.2);
        Assert.True(Plays("Locomotion"));
    }

    [Fact]
    public void Dodge_animation_moves_the_hero_along_its_recorded_path()
    {
        var (duration, x, _, z) = Hero.DodgePath;
        game.Step(0.2);
        Set("DodgeStart");
        while (!Plays("Dodge")) game.StepFrames(1);
        var start = hero.Object.Transform.Position;
        var begun = hero.Animator.GetCurrentState(0).NormalizedTime * duration;
        game.Step(0.3);
        var now = hero.Animator.GetCurrentState(0).NormalizedTime * duration;
        Assert.Equal(z.Evaluate((float)now) - z.Evaluate((float)begun), hero.Object.Transform.Position.z - start.z, 0.02f);
        Assert.Equal(0f, x.Evaluate(0.3f));
        Assert.InRange(z.Evaluate(duration), 2.5f, 3.5f);
        game.Step(0.4);
        Assert.True(Plays("Locomotion"));
    }

    [Theory]
    [InlineData(0, "TurnHandle")]
    [InlineData(1, "Grab")]
    [InlineData(2, "Kick")]
    [InlineData(3, "FastKick")]
    [InlineData(5, "Shove")]
    [InlineData(8, "InteractHigh")]
    [InlineData(9, "SwordPickup")]
    [InlineData(10, "Knock")]
    public void Heros_interaction_animation_uses_the_object_exactly_once(int kind, string state)
    {
        hero.Animator.SetInteger(NameHash.Of("InteractState"), kind);
        Set("Interact");
        for (var i = 0; i < 120 && !actor.Calls.Contains("Use"); i++) game.StepFrames(1);
        Assert.True(Plays(state));
        Set("Interact", false);
        game.Step(2);
        Assert.True(Plays("Locomotion"));
        Assert.Single(actor.Calls, "Use");
    }

    /// <param name="speed">The speed of the object that he holds.</param>
    [Theory]
    [InlineData(0f, false)]
    [InlineData(2f, true)]
    [InlineData(-2f, true)]
    public void Hero_walks_with_the_object_that_he_pushes_or_pulls(float speed, bool walks)
    {
        hero.Animator.SetInteger(NameHash.Of("InteractState"), (int)UseType.Push);
        Set("Interact");
        game.Step(0.5);
        Set("Push");
        hero.Animator.SetFloat(NameHash.Of("PushSpeed"), speed);
        game.Step(1.2);
        Assert.Equal(walks, actor.Calls.Contains("Step 0") && actor.Calls.Contains("Step 1"));
        Set("Interact", false);
        game.Step(0.3);
        Assert.True(Plays("Locomotion"));
    }

    [Fact]
    public void Hero_can_use_an_object_immediately_after_an_idle_animation()
    {
        var idle = hero.Animator.GetLayerIndex("Idling");
        var arrivals = 0;
        game.Step(0.2);
        QuenbyCore.Utility.AnimatorStateExtensions.AddStateEnterListener(hero.Animator, "Locomotion", () => arrivals++);
        hero.Animator.SetInteger(NameHash.Of("IdleState"), 1);
        Set("IdleEnter");
        game.Step(1);
        Assert.Equal(NameHash.Of("IdleHat"), hero.Animator.GetCurrentState(idle).NameHash);
        Assert.True(hero.Point("LeftHand").Position.y > 1.1f);
        Set("IdleExit");
        game.Step(0.5);
        Assert.Equal(NameHash.Of("Attentive"), hero.Animator.GetCurrentState(idle).NameHash);
        Assert.Equal(0, arrivals);
        Set("Interact");
        game.Step(0.5);
        Assert.True(Plays("TurnHandle"));
    }

    [Fact]
    public void Hero_can_start_to_walk_during_a_transition_between_animations()
    {
        Set("DodgeStart");
        for (var frame = 0; frame < 10 && !hero.Animator.IsInTransition(0); frame++) game.StepFrames(1);
        Assert.True(hero.Animator.IsInTransition(0));
        Set("AutoWalk");
        game.Step(0.2);
        Assert.True(Plays("Locomotion"));
    }

    [Fact]
    public void Hero_can_draw_his_sword_while_walking()
    {
        hero.Animator.SetFloat(NameHash.Of("LocomotionSpeed"), 1f);
        game.Step(0.5);
        Set("SwordUnsheath");
        game.Step(0.3);
        Assert.Equal(NameHash.Of("SwordUnsheathed"), hero.Animator.GetCurrentState(hero.Animator.GetLayerIndex("Sword")).NameHash);
        Assert.True(Plays("Locomotion"));
        // Halfway through the movement, the hero's hand must be at the point on his back where the sword hangs.
        Assert.True(Vector3.Distance(hero.Point("HandPoint").Position, hero.Point("BackPoint").Position) < 0.2f);
    }

    private void Set(string parameter, bool value = true) => hero.Animator.SetBool(NameHash.Of(parameter), value);
    private bool Plays(string state) => hero.Animator.GetCurrentState(0).NameHash == NameHash.Of(state);
}
