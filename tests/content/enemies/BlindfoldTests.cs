using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Each attack can be heard coming, above the music of any fight.</summary>
public sealed class BlindfoldTests
{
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
}
