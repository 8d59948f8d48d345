using System;
using System.Linq;
using Engine;
using Vimbrel.Tests.Audio;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Player;

public sealed class FightRulesTests : IDisposable
{
    private readonly SteppedGame game = new();
    private PracticeGround ground = null!;

    public void Dispose() => game.Dispose();

    [Fact]
    public void Dodging_protects_the_hero_from_all_damage_except_darkness()
    {
        Build();
        Hold(Press.Dart, 0.05);
        var health = PlayerManager.Health!;
        health.Hit(1, DamageType.Physical);
        Assert.Equal(5, health.Health);
        health.Hit(1, DamageType.Darkness);
        Assert.Equal(4, health.Health);
        // After a hit the hero can't be hurt for a second, unless the call overrides that.
        game.Step(0.6);
        health.Hit(1);
        Assert.Equal(4, health.Health);
        health.Hit(1, overrideDamageTime: true);
        Assert.Equal(3, health.Health);
    }

    [Fact]
    public void Being_hit_interrupts_a_charged_attack()
    {
        Build(new Vector3(0f, 0f, 1.5f));
        game.Host.FakeInput.Press(Press.Blow);
        game.Step(1.2);
        Assert.True(PlayerManager.Fight!.IsCharging);
        PlayerManager.Health!.Hit(1);
        game.Step(1.0);
        Assert.False(PlayerManager.Fight.IsCharging);
        game.Host.FakeInput.Release(Press.Blow);
        game.Step(0.5);
        Assert.Equal([1], ground.Dummies[0].Hits.Select(static hit => hit.Amount));
        Assert.Equal(PlayerState.None, PlayerManager.State);
    }

    /// <summary>
    /// Objects with the effect KnockBack throw the hero back only outside of fights; those with CombatKnockBack always do.
    /// </summary>
    [Theory]
    [InlineData(StrikeEffect2.KnockBack, false, true)]
    [InlineData(StrikeEffect2.KnockBack, true, false)]
    [InlineData(StrikeEffect2.CombatKnockBack, true, true)]
    public void Hitting_a_hard_object_throws_the_hero_back(StrikeEffect2 effect, bool isFighting, bool expected)
    {
        Build();
        var post = PracticeGround.Dummy.Stand(new Vector3(0f, 0f, 1.2f), isFighting);
        post.StrikeEffects.SetBit((int)effect, true);
        game.StepFrames(2);
        var wasRepelled = false;
        PlayerManager.AddStateEnterListener("Repelled", () => wasRepelled = true);
        Hold(Press.Blow, 0.05);
        game.Step(0.4);
        Assert.Single(post.Hits);
        Assert.Equal(expected, wasRepelled);
    }

    /// <summary>The first attack swings from the hero's left to his right.</summary>
    [Theory]
    [InlineData(-0.7f)]
    [InlineData(0.7f)]
    public void Sword_that_hurts_something_does_not_bounce_off_a_hard_object(float side)
    {
        Build(new Vector3(-side, 0f, 1.2f));
        var post = PracticeGround.Dummy.Stand(new Vector3(side, 0f, 1.2f), fights: false);
        post.StrikeEffects.SetBit((int)StrikeEffect2.CombatKnockBack, true);
        game.StepFrames(2);
        Hold(Press.Blow, 0.05);
        for (var frame = 0; frame < 40; frame++)
        {
            game.StepFrames(1);
            Assert.False(PlayerManager.Fight!.IsRepelling);
        }

        Assert.Single(ground.Dummies[0].Hits);
        Assert.Empty(post.Hits);
    }

    [Fact]
    public void Dodge_cancels_an_attack_that_has_just_begun()
    {
        Build(new Vector3(1.2f, 0f, 0f));
        Hold(Press.Blow, 0.05);
        game.Host.FakeInput.Press(Press.Dart);
        game.Step(0.6);
        game.Host.FakeInput.Release(Press.Dart);
        Assert.Empty(ground.Dummies[0].Hits);

        PlayerManager.Position = new Vector3(0f, 0.01f, 0f);
        PlayerManager.Rotation = Quaternion.Identity;
        Hold(Press.Blow, 0.05);
        game.Step(0.4);
        Assert.Single(ground.Dummies[0].Hits);
        Assert.InRange(Vector3.Dot(PlayerManager.Forward, Vector3.Right), 0.9f, 1.001f);
    }

    /// <summary>
    /// A dodge must start as soon as the button is pressed, without waiting for the next physics step, because physics steps are rare
    /// during slow motion.
    /// </summary>
    [Theory]
    [InlineData(0.05f)]
    [InlineData(0.4f)]
    public void Dodge_starts_immediately_during_slow_motion(float timeScale)
    {
        Build(new Vector3(0f, 0f, 2.3f));
        var fight = PlayerManager.Fight!;
        (fight.timeScaleFinalAttack, fight.lengthOfFinalAttackTimeScale) = (timeScale, 0.3f);
        for (var blow = 0; blow < 3; blow++)
        {
            Hold(Press.Blow, 0.05);
            if (blow < 2) game.Step(0.25);
        }

        for (var frame = 0; frame < 30 && Time.Scale == 1f; frame++) game.StepFrames(1);
        Assert.Equal(timeScale, Time.Scale);
        game.Host.FakeInput.Press(Press.Dart);
        game.StepFrames(1, 0.05);
        Assert.Equal(1f, Time.Scale);
        game.StepFrames(2);
        Assert.True(PlayerManager.InState(PlayerState.Dodging));
    }

    [Fact]
    public void Button_press_that_ends_a_pause_causes_no_attack()
    {
        Build(new Vector3(0f, 0f, 1.2f));
        TimeManager.Instance.PauseGame();
        game.StepFrames(5);
        TimeManager.Instance.UnPauseGame();
        Hold(Press.Blow, 0.03);
        game.Step(0.5);
        Assert.Empty(ground.Dummies[0].Hits);
    }

    [Fact]
    public void Hero_draws_his_sword_to_attack_and_sheathes_it_later()
    {
        Build();
        var sword = PlayerManager.Sword!;
        Assert.True(sword.Sheathed);
        Hold(Press.Blow, 0.05);
        Assert.Equal("HandPoint", sword.sword.Transform.Parent!.Name);
        // The hero sheathes his sword after four to seven seconds, but this period starts again whenever he looks at the blade.
        for (var second = 0; second < 150 && !sword.Sheathed; second++) game.Step(1.0);
        Assert.Equal("BackPoint", sword.sword.Transform.Parent!.Name);

        sword.ForceVisibility = false;
        Hold(Press.Blow, 0.05);
        Assert.Equal(PlayerState.None, PlayerManager.State);
    }

    [Fact]
    public void Unsheathing_sound_does_not_play_if_the_sword_is_already_drawn()
    {
        Build();
        var draws = Sounds.Source(0f, Sounds.Clip(0f, Sound.Rate / 10));
        PlayerManager.Sword!.drawSound = draws;
        Hold(Press.Blow, 0.05);
        Assert.True(draws.IsPlaying);
        game.Step(1.0);
        Assert.False(draws.IsPlaying);
        Hold(Press.Blow, 0.05);
        Assert.False(draws.IsPlaying);
    }

    private void Build(params Vector3[] dummies)
    {
        ground = game.Build(() => new PracticeGround(dummies));
        game.Step(0.5);
    }

    private void Hold(Key key, double seconds)
    {
        game.Host.FakeInput.Press(key);
        game.Step(seconds);
        game.Host.FakeInput.Release(key);
    }
}
