using System;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Player;

/// <summary>Tests jumps, pushes and slides. They move the hero, and must soon give control back to the player.</summary>
public sealed class JumpAndKnockbackTests : IDisposable
{
    private readonly SteppedGame game = new();
    private readonly PracticeGround ground;

    public JumpAndKnockbackTests()
    {
        ground = game.Build(static () => new PracticeGround(new Vector3(0f, 0f, 6f)));
        game.Step(1.0);
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void Hero_can_run_immediately_after_a_jump()
    {
        var landings = 0;
        PlayerManager.Jumping!.Jump(new Jump(PlayerManager.Position, new Vector3(3f, 0.01f, 0f), 1f, 2f, () => landings++));
        var highest = 0f;
        var seconds = Until(() =>
        {
            highest = MathF.Max(highest, PlayerManager.Position.y);
            return landings > 0;
        });
        Assert.InRange(seconds, 0.48, 0.53);
        Assert.InRange(highest, 0.95f, 1.05f);
        Assert.InRange(Vector3.Distance(PlayerManager.Position, new Vector3(3f, 0f, 0f)), 0f, 0.05f);
        Assert.Equal(PlayerState.None, PlayerManager.State);

        game.Host.FakeInput.Press(Key.D);
        Assert.InRange(Until(static () => PlayerManager.Position.x > 3.25f), 0.05, 0.34);
        game.Step(0.5);
        Assert.Equal(1, landings);
    }

    [Fact]
    public void Hero_faces_the_source_of_a_knockback()
    {
        PlayerManager.KnockBack!.Knockback(new Vector2(1.5f, 0f), 0.4f);
        Assert.InRange(Until(static () => PlayerManager.Position.x > 1.45f), 0.1, 0.2);
        Assert.InRange(Vector3.Dot(PlayerManager.Forward, Vector3.Left), 0.9f, 1.001f);
        Assert.InRange(Until(static () => PlayerManager.State == PlayerState.None), 0.15, 0.3);
        game.Host.FakeInput.Press(Press.Blow);
        game.StepFrames(1);
        Assert.Equal("Body.Fight.Attack01", ground.Hero.Animator.GetNextState(0).ToString());
    }

    [Fact]
    public void Knockback_ends_at_a_wall()
    {
        var wall = new SceneObject("Wall") { Transform = { Position = new Vector3(1f, 0f, 0f) } }.Add<BoxCollider>();
        wall.Size = new Vector3(0.2f, 4f, 6f);
        PlayerManager.KnockBack!.Knockback(new Vector2(3f, 0f), 0.3f);
        Assert.InRange(Until(static () => PlayerManager.State == PlayerState.None), 0.28, 0.34);
        Assert.InRange(PlayerManager.Position.x, 0.5f, 0.65f);
    }

    [Fact]
    public void Hero_recovers_within_half_a_second_after_hitting_a_hard_object()
    {
        var dummy = ground.Dummies[0];
        dummy.Transform.Position = new Vector3(0f, 0f, 1.2f);
        dummy.StrikeEffects.SetBit((int)StrikeEffect2.CombatKnockBack, true);
        game.Host.FakeInput.Press(Press.Blow);
        game.StepFrames(2);
        game.Host.FakeInput.Release(Press.Blow);
        Until(() => dummy.Hits.Count > 0);
        game.StepFrames(1);
        Assert.True(PlayerManager.Fight!.IsRepelling);
        Assert.False(PlayerManager.InState(PlayerState.Attacking));

        // Presses the attack button while the hero is being thrown back. This must have no effect, and he must be able to run immediately
        // afterwards.
        Tap(Press.Blow);
        game.Host.FakeInput.Press(Key.S);
        Assert.InRange(Until(static () => !PlayerManager.Fight!.IsRepelling), 0.3, 0.47);
        Assert.Single(dummy.Hits);
        Assert.InRange(Until(static () => PlayerManager.Movement!.GetSpeed() > 0.8f), 0.0, 0.2);
    }

    [Fact]
    public void Sliding_hero_follows_the_path_to_its_end()
    {
        var arrivals = 0;
        PlayerManager.Slide!.Slide(static t => new Vector3(0f, 1f - t, 4f * t), 2f, () => arrivals++);
        game.Step(0.25);
        Assert.InRange(PlayerManager.Position.z, 1.9f, 2.2f);
        Assert.True(PlayerManager.InState(PlayerState.Sliding));
        // While the hero slides, neither a second slide nor an attack may start.
        PlayerManager.Slide.Slide(static _ => default, 1f, () => arrivals += 10);
        Tap(Press.Blow);
        game.Step(0.4);
        Assert.Equal((1, PlayerState.None), (arrivals, PlayerManager.State));
        Assert.InRange(Vector3.Distance(PlayerManager.Position, new Vector3(0f, 0f, 4f)), 0f, 0.05f);
        Assert.Contains(game.Log, static entry =>
            entry.Message.Contains("Player cannot slide in current state.", StringComparison.Ordinal));
    }

    [Fact]
    public void Hero_who_dies_during_a_jump_stops_moving()
    {
        var landings = 0;
        PlayerManager.Jumping!.Jump(new Jump(PlayerManager.Position, new Vector3(3f, 0f, 0f), 1f, 1f, () => landings++));
        game.Step(0.3);
        PlayerManager.AddState(PlayerState.Dying);
        var at = PlayerManager.Position;
        game.Step(1.0);
        Assert.Equal((0, at), (landings, PlayerManager.Position));
    }

    private void Tap(Key key)
    {
        game.Host.FakeInput.Press(key);
        game.StepFrames(2);
        game.Host.FakeInput.Release(key);
    }

    /// <summary>Runs frames until a condition is true. Returns the seconds that this took.</summary>
    private double Until(Func<bool> hasHappened)
    {
        for (var frame = 0; frame < 300; frame++)
        {
            if (hasHappened()) return frame / 60.0;
            game.StepFrames(1);
        }

        return double.PositiveInfinity;
    }
}
