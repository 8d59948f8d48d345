using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>
/// Tests that players can see each attack in time. A hero who leaves soon after the first sign must be spared, and one who stays must be
/// hit.
/// </summary>
public sealed class FairnessTests
{
    /// <summary>Reaction time in seconds that even slow players achieve if attentive.</summary>
    private const double Reaction = 0.35;

    private const double Patience = 25;

    [Theory]
    [MemberData(nameof(Opponents.All), MemberType = typeof(Opponents))]
    public void Attack_can_be_avoided_at_every_frame_rate(string foe)
    {
        using var arena = new Arena();
        foreach (var rate in (int[])[30, 60, 144])
        {
            foreach (var goes in (bool[])[false, true])
            {
                var sign = Opponents.Attack(arena, foe, seed: 5);
                for (var passed = 0.0; !sign(); passed += 1.0 / rate)
                {
                    Assert.True(passed < Patience, $"{foe} never attacks.");
                    arena.Game.Step(1.0 / rate, 1.0 / rate);
                }

                PlayerManager.Health!.Health = 5;
                arena.Game.Step(Reaction, 1.0 / rate);
                if (goes) Opponents.Known[foe].Escape(arena, rate, new Sight(new Care((float)Reaction)));
                arena.Game.Step(Opponents.Known[foe].BlowLasts, 1.0 / rate);
                Assert.True(PlayerManager.Health.Health == 5 == goes,
                    $"{foe} at {rate}: {PlayerManager.Health.Health} hearts, he goes: {goes}");
            }
        }
    }
}
