/*
 * Compares simulated players in repeated fights to show that sound alone warns of attacks well
 * enough. One test counts lost hearts for players who see, only hear or ignore warnings; another
 * lets a listener dodge single attacks; the last compares the loudness of warnings and hits. The
 * fights run in an `Arena` without a picture, and seeds vary them.
 */
using System;
using System.Runtime.CompilerServices;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Tests that players can hear each attack in time, even during the music of a fight.</summary>
public sealed class AttackSoundTests
{
    /// <summary>
    /// Fights are repeated until a simulated player who sees the enemy has lost this many hearts. Only then are there enough hits for a
    /// comparison with a player who only hears the enemy.
    /// </summary>
    private const int Enough = 3;

    [Theory]
    [MemberData(nameof(Opponents.All), MemberType = typeof(Opponents))]
    public void Fighting_by_sound_alone_costs_no_more_hearts_than_fighting_by_sight(string foe)
    {
        using var arena = new Arena();
        var (seeing, hearing, heedless) = (0, 0, 0);
        // The three players meet the same seeds, so their sums are comparable. Rounds go on until
        // the seeing player has lost enough hearts; seed 100 ends the test with a failure.
        for (var seed = 1; seeing < Enough; seed++)
        {
            Assert.True(seed < 100, $"{foe} never hurts the hero.");
            seeing += Opponents.Fight(arena, foe, seed, new Sight(Care.Ordinary, seed));
            hearing += Opponents.Fight(arena, foe, seed, new ClosedEyes());
            heedless += Opponents.Fight(arena, foe, seed, new Heedless());
        }

        // The division drops the remainder: if the heedless player loses 7 hearts, the listener
        // may lose at most 3.
        Assert.True(hearing <= seeing && hearing <= heedless / 2,
            $"{foe}: {hearing} hearts lost by sound, {seeing} by sight, {heedless} without avoiding attacks.");
    }

    [Theory]
    [MemberData(nameof(Opponents.All), MemberType = typeof(Opponents))]
    public void Attack_can_be_avoided_by_a_player_who_only_hears_it(string foe)
    {
        using var arena = new Arena();
        for (var seed = 1; seed <= 3; seed++)
        {
            Opponents.Attack(arena, foe, seed);
            var ears = new ClosedEyes();
            // Runs until a warning was heard within the last second, for at most 1500 frames,
            // which are 25 seconds.
            for (var frames = 0; ears.SinceWarning() > 1f; frames++)
            {
                Assert.True(frames < 25 * 60, $"{foe} is never heard.");
                arena.Game.StepFrames(1);
            }

            // Refills the hearts only now, so that damage from before the warning doesn't count.
            // The reaction time passes before the hero moves.
            PlayerManager.Health!.Health = 5;
            arena.Game.Step(ClosedEyes.Reaction);
            var opponent = Opponents.Known[foe];
            opponent.Escape(arena, 60, ears);
            if (opponent.IsHeardEarly) opponent.Escape(arena, 60, ears);
            arena.Game.Step(opponent.BlowLasts);
            Assert.Equal(5, PlayerManager.Health.Health);
        }
    }

    [Theory]
    [InlineData("SpiderAttack", "SpiderBite")]
    [InlineData("SpiderRear", "SpitSplat")]
    [InlineData("RatAim", "RatSneeze")]
    [InlineData("TentacleAim", "TentacleSlam")]
    [InlineData("BossLoom", "BossCrush")]
    [InlineData("BombThrow", "BombBurst")]
    [InlineData("ToothFall", "ToothHit")]
    public void Warning_sound_of_an_attack_is_louder_than_the_sound_of_its_hit(string warning, string blow)
    {
        Assert.True(Loudness(warning) > Loudness(blow), $"{warning} {Loudness(warning):0.0} LUFS, {blow} {Loudness(blow):0.0}");

        static double Loudness(string sound)
        {
            // Measures only the first take of a sound, so further takes don't affect the result.
            var take = Sounds.Of(sound)[0];
            var samples = new float[take.FrameCount];
            take.Read(samples, 0);
            return Hearing.Loudest(samples, samples, take.SampleRate);
        }
    }

    /// <summary>Simulates a player who attacks, but ignores all warnings.</summary>
    private sealed class Heedless() : Sight(Care.Full)
    {
        /// <summary>
        /// Accepts only tuples whose second item is the text "open"; null and other objects are
        /// ignored. A tuple with fewer than two items would throw.
        /// </summary>
        public override bool Notices(object what, float patience = 0f) => what is ITuple sign && sign[1] is "open";
    }
}
