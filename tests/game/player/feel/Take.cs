using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;

namespace Vimbrel.Tests.Player;

/// <summary>The hero's state in one frame, as the player sees it.</summary>
public sealed record Shot(double Time, Vector3 At, Vector3[] Bones, string State, PlayerState Flags);

/// <summary>
/// Records the hero's movements while timed inputs are simulated. All times are in seconds. Time 0 is the frame in which the inputs
/// scheduled for 0 are read.
/// </summary>
public sealed class Take
{
    private static readonly string[] Bones = ["Hips", "Chest", "Head", "LeftHand", "RightHand", "LeftShin", "RightShin", "LeftFoot",
        "RightFoot"];

    public List<Shot> Shots { get; } = [];

    /// <summary>The start and end times of attacks and dodges.</summary>
    public List<(double At, string What)> Events { get; } = [];

    public List<(double At, int Amount)> Hits { get; } = [];

    public static Take Of(double rate, double seconds, IEnumerable<Press> orders, params Vector3[] dummies)
    {
        const double settling = 1;
        using var game = new SteppedGame();
        var ground = game.Build(() => new PracticeGround(dummies));
        var (hero, take) = (ground.Hero, new Take());
        PlayerManager.Sword!.ForceSheath = false;
        var frame = 0.0;
        foreach (var state in (string[])["Attack01", "Attack02", "AttackFinal", "ChargeAttack", "Dodge"])
        {
            PlayerManager.AddStateEnterListener(state, () => take.Events.Add((frame, state)));
            PlayerManager.AddStateExitListener(state, () => take.Events.Add((frame, state + " over")));
        }

        var bones = Array.ConvertAll(Bones, hero.Point);
        var waiting = new Queue<Press>(orders.OrderBy(static order => order.At));
        for (var time = -settling; time < seconds - 1e-9; time += 1 / rate)
        {
            Press.Give(game, waiting, time);
            frame = time;
            game.Host.Step(1 / rate);
            take.Shots.Add(new Shot(time, hero.Object.Transform.DrawnPosition(),
                Array.ConvertAll(bones, static bone => bone.DrawnPosition()), hero.Animator.GetCurrentState(0).ToString(),
                PlayerManager.State));
        }

        // Subtracts one frame, because the time of a hit is measured at the end of a frame, but the time of an image at its beginning.
        foreach (var dummy in ground.Dummies) take.Hits.AddRange(dummy.Hits.Select(hit => (hit.At - settling - 1 / rate, hit.Amount)));
        return take;
    }

    /// <summary>Returns the seconds from a given moment until a bone first moves faster than in the idle animation.</summary>
    public double FirstLeap(double since)
    {
        for (var i = 1; i < Shots.Count; i++)
            for (var bone = 0; Shots[i].Time >= since - 1e-6 && bone < Bones.Length; bone++)
                if (Vector3.Distance(Shots[i].Bones[bone], Shots[i - 1].Bones[bone]) > 0.02f) return Shots[i].Time - since;
        return double.NaN;
    }

    public Shot At(double time) => Shots.First(shot => shot.Time >= time - 1e-6);

    /// <summary>Returns the milliseconds from a given moment until the hero exceeds a speed in metres per second.</summary>
    public double WhenFaster(double speed, double since) => When(since, pace => pace > speed);

    public double WhenSlower(double speed, double since) => When(since, pace => pace < speed);

    private double When(double since, Func<double, bool> isReached) => Shots.Zip(Shots.Skip(1))
        .Where(pair => pair.Second.Time > since + 1e-6
            && isReached(Vector3.Distance(pair.Second.At, pair.First.At) / (pair.Second.Time - pair.First.Time)))
        .Select(pair => (pair.Second.Time - since) * 1000)
        .DefaultIfEmpty(double.NaN).First();
}
