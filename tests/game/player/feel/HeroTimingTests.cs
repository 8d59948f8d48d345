using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Player;

/// <summary>
/// Tests how fast the hero responds to input at 30, 60 and 144 frames per second. Times are in milliseconds after the frame that reads the
/// input, with a tolerance of one frame at 30 fps.
/// </summary>
public sealed class HeroTimingTests
{
    private const double Picture = 34;

    public static TheoryData<double> Rates => [60, 30, 144];

    [Theory]
    [MemberData(nameof(Rates))]
    public void Attack_hits_at_the_right_time_and_distance(double rate)
    {
        // One recording contains three attacks, a dodge to the side and a charged attack.
        var take = Take.Of(rate, 7.5, [
            .. Press.Tap(0, Press.Blow), .. Press.Tap(0.3, Press.Blow), .. Press.Tap(0.6, Press.Blow),
            new(2, Key.D, true), .. Press.Tap(2.5, Press.Dart), new(2.5, Key.D, false),
            new(4.5, Press.Blow, true), new(6.1, Press.Blow, false)], new Vector3(0f, 0f, 2.3f), new Vector3(3f, 0f, 0.9f));
        // A charge starts with a normal attack, which also turns the hero to the nearest enemy.
        Assert.Equal([1, 1, 2, 1, 3], take.Hits.Select(static hit => hit.Amount));
        Near(117, take.Hits[0].At);
        Near(117, take.Hits[1].At - 0.3);
        Near(217, take.Hits[2].At - 0.6);
        Near(117, take.Hits[3].At - 4.5);
        Near(117, take.Hits[4].At - 6.1);

        foreach (var (press, what) in ((double, string)[])[(0, "Attack01"), (0.3, "Attack02"), (0.6, "AttackFinal"), (2.5, "Dodge"),
            (6.1, "ChargeAttack")])
            Near(0, take.Events.First(done => done.What == what).At - press);
        Near(450, take.Events.First(static done => done.What == "Dodge over").At - 2.5);
        // In the idle animation the bones move only by millimetres, so the first large movement belongs to the attack.
        Near(0, take.FirstLeap(0));
        Assert.InRange(take.At(0.3).At.z - take.At(0).At.z, 0.35f, 0.5f);
        Assert.InRange(take.At(3).At.x - take.At(2.5).At.x, 2.7f, 3.4f);
        Assert.All(take.Shots, static shot =>
            Assert.True(shot.State != "Body.Dodge" || (shot.Flags & PlayerState.Dodging) != 0, "The hero isn't protected during a dodge."));

        void Near(double expected, double seconds, double tolerance = Picture) =>
            Assert.InRange(seconds * 1000, expected - tolerance, expected + tolerance);
    }

    [Theory]
    [MemberData(nameof(Rates))]
    public void Hero_starts_and_stops_running_quickly_enough(double rate)
    {
        var take = Take.Of(rate, 4.4, [
            new(0, Key.W, true), new(1, Key.W, false),
            new(2, Key.W, true), new(3, Key.W, false), new(3, Key.S, true),
            .. Press.Tap(3.8, Press.Blow)]);
        Assert.InRange(take.WhenFaster(3.78, 0), 80, 150 + Picture);
        Assert.InRange(take.WhenSlower(0.3, 1), 100, 180 + Picture);
        Assert.InRange(take.At(1.6).At.z - take.At(1).At.z, 0.1f, 0.45f);
        // After a change of direction the hero must first lose his old speed.
        var furthest = take.Shots.Where(static shot => shot.Time > 3).MaxBy(static shot => shot.At.z)!;
        Assert.InRange(furthest.At.z - take.At(3).At.z, 0f, 0.2f);
        Assert.InRange(take.WhenFaster(3.78, furthest.Time) + (furthest.Time - 3) * 1000, 80, 230);
        Assert.InRange(take.WhenFaster(3.78, 4) + 200, 200, 350 + Picture);
    }

    /// <summary>
    /// The second of two presses must always take effect, either immediately or after the current action. Only presses at nearly the same
    /// time are excluded.
    /// </summary>
    [Theory]
    [InlineData(Press.Blow, Press.Blow, 0.03, 0.28)]
    [InlineData(Press.Blow, Press.Dart, 0.03, 0.05)]
    [InlineData(Press.Dart, Press.Blow, 0.05, 0.42)]
    [InlineData(Press.Dart, Press.Dart, 0.05, 0.42)]
    public void Second_button_press_during_an_attack_or_dodge_is_never_lost(Key first, Key second, double least, double longest)
    {
        const double apart = 1.6;
        var orders = new List<Press>();
        var presses = new List<double>();
        for (var gap = least; gap < 0.6; gap += 0.0333)
        {
            // The hero runs back and forth between the presses, so that he stays on the floor.
            var begin = presses.Count * apart;
            orders.AddRange([.. Press.Tap(begin - 0.3, presses.Count % 2 == 0 ? Key.W : Key.S), .. Press.Tap(begin, first),
                .. Press.Tap(begin + gap, second)]);
            presses.Add(begin + gap);
        }

        var take = Take.Of(60, presses.Count * apart, orders);
        var begun = take.Events.Where(static done => !done.What.EndsWith("over", StringComparison.Ordinal)).ToList();
        foreach (var (index, press) in presses.Index())
        {
            var answers = begun.Where(done => done.At >= index * apart - 0.01 && done.At < (index + 1) * apart - 0.3).ToList();
            Assert.True(answers.Count == 2, $"{answers.Count} of 2 presses obeyed, {(press - index * apart) * 1000:0} ms apart.");
            Assert.Equal(second == Press.Dart, answers[1].What == "Dodge");
            Assert.InRange(answers[1].At - press, -0.02, longest);
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Three_button_presses_cause_three_attacks_at_any_rhythm(bool runs)
    {
        double[] rhythms = [0.15, 0.25, 0.35, 0.45, 0.55, 0.7];
        var orders = new List<Press>();
        foreach (var (index, rhythm) in rhythms.Index())
        {
            var (begin, way) = (index * 4.0, index % 2 == 0 ? Key.W : Key.S);
            if (runs) orders.AddRange([new(begin - 0.5, way, true), new(begin + 3 * rhythm, way, false)]);
            for (var blow = 0; blow < 3; blow++) orders.AddRange(Press.Tap(begin + blow * rhythm, Press.Blow));
        }

        var take = Take.Of(60, rhythms.Length * 4.0, orders);
        var begun = take.Events.Where(static done => !done.What.EndsWith("over", StringComparison.Ordinal))
            .Select(static done => done.What);
        Assert.Equal([.. Enumerable.Repeat((string[])["Attack01", "Attack02", "AttackFinal"], rhythms.Length)
            .SelectMany(static blow => blow)], begun);
    }
}
