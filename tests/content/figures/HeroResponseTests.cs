using System;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Tests that the hero's animations respond to input immediately.</summary>
public sealed class HeroResponseTests : IDisposable
{
    private readonly SteppedGame game = new();
    private readonly Figure hero;

    public HeroResponseTests()
    {
        hero = game.Build(static () =>
        {
            var hero = Hero.Build();
            hero.Object.Add<Actor>();
            return hero;
        });
        hero.Animator.SetFloat(NameHash.Of("SwordSheathed"), 0f);
        game.Step(0.5);
    }

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData("AttackTrigger")]
    [InlineData("DodgeStart")]
    [InlineData("Repelled")]
    public void Hero_moves_visibly_in_the_frame_after_a_button_press(string trigger)
    {
        var before = hero.Point("RightHand").Position;
        Set(trigger);
        game.StepFrames(1);
        Assert.InRange(Vector3.Distance(hero.Point("RightHand").Position, before), 0.02f, 0.5f);
    }

    [Theory]
    [InlineData(0, "Attack01", 0.5f)]
    [InlineData(1, "Attack02", 0.5f)]
    [InlineData(3, "ChargeAttack", 1f / 6f)]
    public void Attack_hits_when_the_blade_reaches_the_target(int blow, string state, float partOfArc)
    {
        hero.Animator.Play(NameHash.Of(state));
        game.StepFrames(1);
        var length = hero.Animator.Controller!.layers[0].machines[0].states.Find(found =>
            found.name == state)!.motion.points[0].clip.length;
        var (begin, spread) = (Hero.SwingTimes[blow].x, Hero.SwingTimes[blow].y);
        var hit = MathF.Ceiling(begin * length * 60f) / 60f + begin + spread * partOfArc;
        var (side, frame) = (Side(), 1);
        while (frame < 30 && !(MathF.Abs(side) < 100f && side * Side() <= 0f))
        {
            side = Side();
            game.StepFrames(1);
            frame++;
        }

        Assert.InRange(hit, 0.10f, 0.12f);
        // An enemy is half a metre wide, so the blade touches its side slightly before it points at its centre.
        Assert.InRange(frame / 60f - hit, -0.005f, 0.03f);

        // Returns the angle of the blade's tip in degrees from straight ahead.
        float Side()
        {
            var tip = hero.Object.Transform.InverseTransformPoint(hero.Point("HandPoint").TransformPoint(Vector3.Up));
            return MathF.Atan2(tip.x, tip.z) * (180f / MathF.PI);
        }
    }

    [Theory]
    [InlineData(0.12, 0f)]
    [InlineData(0.3, 0f)]
    [InlineData(0.6, 0f)]
    [InlineData(0.3, 1f)]
    [InlineData(0.6, 1f)]
    public void No_attack_is_lost_however_quickly_the_button_is_pressed(double gap, float pace)
    {
        hero.Animator.SetFloat(NameHash.Of("LocomotionSpeed"), pace);
        foreach (var blow in (string[])["Attack01", "Attack02", "AttackFinal"])
        {
            // If the button is pressed during the previous attack, the next attack is delayed, but never for longer than an attack lasts.
            Set("AttackTrigger");
            for (var frame = 0; frame < 17 && !Begins(blow); frame++) game.StepFrames(1);
            Assert.True(Begins(blow), $"{blow} doesn't start");
            game.Step(gap);
        }

        bool Begins(string state) => hero.Animator.GetNextState(0).NameHash == NameHash.Of(state);
    }

    private void Set(string parameter) => hero.Animator.SetBool(NameHash.Of(parameter), true);
}
