using System;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class EnemyAnimationTests : IDisposable
{
    private readonly SteppedGame game = new();
    private Animator animator = null!;
    private Actor actor = null!;

    public void Dispose() => game.Dispose();

    [Fact]
    public void Rat_animations_play_in_the_correct_order()
    {
        Play(Foes.Rat);
        Set("InCombat");
        game.Step(0.1);
        Assert.True(Plays("Burrowed"));
        Set("ReadyToSurface");
        game.Step(1.1);
        Assert.True(Plays("Targeting"));

        // The turning clip rotates the rat by 53 degrees to the right in half a second.
        animator.SetFloat(NameHash.Of("TargetDirection"), 1f);
        var heading = animator.Transform.Forward;
        game.Step(0.5);
        Assert.Equal(53f, Vector3.SignedAngle(heading, animator.Transform.Forward, Vector3.Up), 0.5f);
        animator.SetFloat(NameHash.Of("TargetDirection"), 0f);

        Set("WindUp");
        game.Step(1.2);
        Set("TargetLocked");
        game.Step(0.3);
        Assert.Equal(["Sneeze"], actor.Calls);
        Set("CanBurrow");
        game.Step(2.6);
        Assert.Equal(["Sneeze", "Jump"], actor.Calls);
        Assert.True(Plays("Burrowed"));
        Set("Alive", false);
        game.Step(0.2);
        Assert.True(Plays("Dead"));
    }

    [Fact]
    public void Tentacle_hits_the_ground_four_metres_ahead_and_gets_stuck()
    {
        var tentacle = Play(Foes.Tentacle);
        Set("Show");
        game.Step(1.4);
        Assert.True(Plays("Idle"));
        Assert.InRange(tentacle.Point("Head").Position.y, 3f, 4.2f);
        Set("Attack");
        while (!Plays("Attack")) game.StepFrames(1);
        while (animator.GetCurrentState(0).NormalizedTime < 0.943) game.StepFrames(1);
        var head = tentacle.Point("Head").Position;
        Assert.InRange(head.z, 3.4f, 4.3f);
        Assert.InRange(head.y, -0.3f, 0.5f);
        game.Step(1);
        Assert.True(Plays("Weak"));
        Set("Hide");
        game.Step(1.6);
        Assert.True(Plays("Hidden"));
        Assert.True(tentacle.Point("Head").Position.y < -0.5f);
    }

    [Fact]
    public void Spider_animations_play_in_the_correct_order()
    {
        var spider = Play(Foes.Spider);
        Assert.True(Plays("Frozen"));
        Set("Spawn");
        while (!Plays("Spawn")) game.StepFrames(1);
        while (animator.GetCurrentState(0).NormalizedTime < 0.8) game.StepFrames(1);
        Assert.InRange(spider.Point("LeftFoot1").Position.y, -0.05f, 0.1f);
        game.Step(0.5);
        Assert.True(Plays("Locomotion"));
        Set("WebAttack");
        game.Step(1.5);
        Assert.True(Plays("WebAttack"));
        Set("WebAttack", false);
        game.Step(0.4);
        Assert.True(Plays("Locomotion"));
        Set("Weak");
        game.Step(0.5);
        Assert.True(spider.Point("Body").Up.y < -0.8f);
        Set("Weak", false);
        game.Step(0.3);
        Assert.True(Plays("RecoverFromWeak"));
        game.Step(1);
        Set("Escape");
        game.Step(2.4);
        Assert.True(Plays("Escape"));
        Assert.True(spider.Point("Body").Position.y > 8f);
    }

    [Theory]
    [InlineData(2, "CrushToStanding", 0.9)]
    [InlineData(3, "CrushToBack", 0.8486364)]
    public void Toad_hits_the_ground_at_the_right_time_in_its_landing_animation(int kind, string state, double impact)
    {
        var boss = Play(Foes.Boss);
        animator.SetInteger(NameHash.Of("GroundState"), kind);
        Set("OnGround");
        while (!Plays(state)) game.StepFrames(1);
        var length = kind == 2 ? 1.0 : 1.867;
        while (animator.GetCurrentState(0).NormalizedTime * length < impact - 0.1) game.StepFrames(1);
        Assert.True(boss.Point("Hips").Position.y > 1.5f);
        while (animator.GetCurrentState(0).NormalizedTime * length < impact) game.StepFrames(1);
        Assert.InRange(boss.Point("Hips").Position.y, 0.3f, 0.9f);

        game.Step(1.5);
        Set("OnGround", false);
        if (kind == 3)
        {
            Assert.True(Plays("CrushVulnerable"));
            game.Step(0.5);
            Assert.True(Plays("CrushGetUp"));
        }

        game.Step(3);
        Assert.True(Plays("Hidden"));
    }

    [Fact]
    public void Toad_has_different_animations_for_singing_and_talking()
    {
        Play(Foes.Boss);
        animator.SetInteger(NameHash.Of("GroundState"), 1);
        Set("OnGround");
        game.Step(2);
        foreach (var (kind, state) in ((int, string)[])[(0, "Landed"), (2, "Sing"), (1, "Talk"), (0, "Landed")])
        {
            animator.SetInteger(NameHash.Of("LandedState"), kind);
            game.Step(0.6);
            Assert.True(Plays(state));
        }

        Set("OnGround", false);
        game.Step(0.5);
        Assert.True(Plays("Hiding"));
    }

    private Figure Play(Func<Figure> make)
    {
        var (figure, listener) = game.Build(() =>
        {
            var made = make();
            return (made, made.Object.Add<Actor>());
        });
        (animator, actor) = (figure.Animator, listener);
        game.StepFrames(2);
        return figure;
    }

    private void Set(string parameter, bool value = true) => animator.SetBool(NameHash.Of(parameter), value);
    private bool Plays(string state) => animator.GetCurrentState(0).NameHash == NameHash.Of(state);
}
