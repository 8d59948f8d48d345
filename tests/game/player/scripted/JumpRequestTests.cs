using System;
using Engine;
using Vimbrel.Content;
using Vimbrel.Tests.Kit;
using Xunit;
using Level = Vimbrel.Tests.Kit.Level;

namespace Vimbrel.Tests.Player;

/// <summary>Tests jumps that the level orders while the hero is busy.</summary>
public sealed class JumpRequestTests : IDisposable
{
    private readonly SteppedGame game = new();
    private readonly PlayerJumpPingable leap, other;
    private int landings, refusals, otherLandings;

    public JumpRequestTests()
    {
        (leap, other) = game.Build(() =>
        {
            new SceneObject("Camera") { Tag = "MainCamera" }.Add<Camera>();
            var stage = new Scenery(Palette.Meadow);
            stage.Floor("Floor", new Vector3(-8f, -1f, -8f), new Vector3(8f, 0f, 8f), stage.Palette.Ground);
            Cast.Hero();
            stage.Finish();
            var leap = new Level(500).Place<PlayerJumpPingable>(position: new Vector3(5f, 0f, 0f));
            var (landed, refused) = (new Level(600).Place<Bell>(), new Level(601).Place<Bell>());
            (landed.WhenRung, refused.WhenRung) = (() => landings++, () => refusals++);
            leap.onJumpCompleted.Add(landed);
            leap.onRefused.Add(refused);
            var (other, otherLanded) = (new Level(700).Place<PlayerJumpPingable>(position: new Vector3(0f, 0f, 5f)),
                new Level(800).Place<Bell>());
            otherLanded.WhenRung = () => otherLandings++;
            other.onJumpCompleted.Add(otherLanded);
            Numbering.Number();
            return (leap, other);
        });
        game.Step(0.5);
    }

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData("a blow", 0.05, 10.0)]
    [InlineData("blow after blow", 0.05, 0.1)]
    [InlineData("a blow that he holds", 10.0, 10.0)]
    public void Jump_requested_during_an_attack_starts_afterwards(string busy, double holds, double every)
    {
        for (var time = 0.0; time < 1.8; time += 1.0 / 60.0)
        {
            if (time % every < holds) game.Host.FakeInput.Press(Press.Blow);
            else game.Host.FakeInput.Release(Press.Blow);
            if (MathF.Abs((float)time - 0.5f) < 0.008f) Tell(leap);
            game.StepFrames(1);
        }

        Assert.True((landings, refusals) == (1, 0), $"{busy}: {landings} landings, {refusals} refusals");
        Assert.Equal(5f, PlayerManager.Position.x, 0.8f);
    }

    [Fact]
    public void Level_is_notified_when_a_requested_jump_is_impossible()
    {
        PlayerManager.AddState(PlayerState.Carrying);
        Tell(leap);
        game.Step(2.2);
        Assert.Equal((0, 1), (landings, refusals));
        PlayerManager.RemoveState(PlayerState.Carrying);
        game.Step(1.0);
        Assert.Equal((0, 1), (landings, refusals));
        Assert.True(PlayerManager.CanAttack);
    }

    [Fact]
    public void Jump_requested_several_times_happens_only_once()
    {
        game.Host.FakeInput.Press(Press.Blow);
        game.StepFrames(3);
        game.Host.FakeInput.Release(Press.Blow);
        for (var frame = 0; frame < 90 && !PlayerManager.InState(PlayerState.Jumping); frame++)
        {
            Tell(leap);
            game.StepFrames(1);
        }

        Tell(leap);
        game.Step(2.0);
        Assert.Equal((1, 0), (landings, refusals));
    }

    [Fact]
    public void Expired_jump_request_does_not_cancel_a_newer_one()
    {
        PlayerManager.AddState(PlayerState.Carrying);
        Tell(leap);
        game.Step(1.5);
        Tell(other);
        game.Step(0.7);
        PlayerManager.RemoveState(PlayerState.Carrying);
        game.Step(1.0);
        Assert.Equal((0, 1, 1), (landings, refusals, otherLandings));
    }

    private static void Tell(PlayerJumpPingable leap) => leap.Ping(null, new PingParameter(), 0f, 0);
}
