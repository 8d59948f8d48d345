using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Each attack can be heard coming, above the music of any fight.</summary>
public sealed class BlindfoldTests
{
    [Theory]
    [InlineData("Dancer", "Dancer", "Dancer")]
    [InlineData("Spitter", "Spitter")]
    public void Who_only_hears_them_is_spared_at_least_half_of_what_hits_the_heedless(params string[] foes)
    {
        using var arena = new Arena();
        var (heedless, hearing) = (0, 0);
        for (var seed = 1; seed <= 24; seed++)
        {
            heedless += Fight(new Heedless());
            hearing += Fight(new ClosedEyes());

            int Fight(Sight sight)
            {
                arena.Begin(seed, foes);
                arena.LetDown(foes.Length);
                arena.Game.StepFrames(2);
                var hits = 0;
                PlayerManager.Health!.WasHit += () => hits++;
                arena.Fight(sight: sight);
                Assert.False(arena.IsFighting);
                return hits;
            }
        }

        Assert.True(heedless > 0 && hearing <= heedless / 2, $"Hit {hearing} times; who heeds nothing {heedless}.");
    }

    [Theory]
    [InlineData("Tooth")]
    [InlineData("Toad")]
    [InlineData("Bomb")]
    [InlineData("Rat")]
    [InlineData("Tentacle")]
    [InlineData("Dancer")]
    public void There_is_time_to_go_once_it_is_heard_above_the_music(string foe)
    {
        using var arena = new Arena();
        for (var seed = 1; seed <= 3; seed++)
        {
            arena.Begin(seed, "Dancer");
            FairnessTests.Begin(arena, foe);
            var ears = new ClosedEyes();
            for (var frames = 0; ears.SinceWarning() > 1f; frames++)
            {
                Assert.True(frames < 25 * 60, $"{foe} is never heard.");
                arena.Game.StepFrames(1);
            }

            PlayerManager.Health!.Health = 5;
            arena.Game.Step(ClosedEyes.Reaction);
            FairnessTests.Go(arena, foe, 60);
            // It draws breath for long: he runs until it has sneezed.
            if (foe == "Rat") FairnessTests.Go(arena, foe, 60);
            arena.Game.Step(foe == "Toad" ? 3.4 : 1.6);
            Assert.Equal(5, PlayerManager.Health.Health);
        }
    }

    private sealed class Heedless() : Sight(Care.Full)
    {
        public override bool Notices(object what, float patience = 0f) => false;
    }
}
