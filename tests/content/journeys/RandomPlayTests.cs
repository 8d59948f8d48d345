using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;
using static PlayerState;

namespace Vimbrel.Content.Tests;

/// <summary>Whatever is pressed and whatever happens to the hero, he must stand on firm ground and soon respond to input again.</summary>
public sealed class RandomPlayTests
{
    /// <summary>Maximum duration of each state, in seconds of game time.</summary>
    private static readonly (PlayerState State, double Longest)[] Limits =
        [(Jumping, 1.2), (Sliding, 1.2), (Dodging, 0.6), (KnockedBack, 1), (AutoWalking, 6), (Interacting, 5), (Attacking, 6), (Waiting, 2),
            (Dying, 4)];

    private readonly Dictionary<PlayerState, double> since = [];

    /// <summary>The latest states, for error messages.</summary>
    private readonly Queue<(double At, string What)> story = new();

    private SteppedGame game = null!;
    private RandomPlayer player = null!;
    private Random random = null!;
    private double seconds, lastFree;
    private PlayerState seen;

    [Theory]
    [InlineData(1, 60)]
    [InlineData(2, 30)]
    [InlineData(3, 144)]
    public void Player_can_still_control_the_hero_after_a_minute_of_random_input(int seed, double rate) => Play(seed, rate, minutes: 1);

    [LongFact]
    public void Player_can_still_control_the_hero_after_an_hour_of_random_input()
    {
        foreach (var seed in SteppedGame.ManySeeds) Play(seed, (seed % 3) switch { 0 => 30, 1 => 60, _ => 144 }, minutes: 6);
        Assert.Equal(Jumping | Sliding | Dodging | KnockedBack | AutoWalking | Interacting | Attacking | Dying | Pushed, seen);
    }

    private void Play(int seed, double rate, int minutes)
    {
        using var steps = game = new SteppedGame();
        WholeGame.LaunchWithoutLevel(game);
        SceneManager.EntryPoint = SceneEntryPoint.W00_L00_E01;
        Scenes.Build("W00_L00", static () => _ = new Playground());
        (player, random) = (new RandomPlayer(game, seed), new Random(seed));
        (seconds, lastFree) = (0, 0);
        SharedRandom.Seed(seed);
        since.Clear();
        // Two dodges can follow each other within one frame, so the start of each state is recorded by an event.
        PlayerManager.SubscribeStateHandler((state, previous) =>
        {
            seen |= state;
            foreach (var (flag, _) in Limits)
                if ((state & ~previous).IsAny(flag)) since[flag] = Time.NowPrecise;
        });
        game.Step(1);
        try
        {
            for (var (frame, delta) = (0, 1 / rate); seconds < minutes * 60; frame++)
            {
                player.Advance(delta);
                seconds += delta;
                game.Host.Step(delta);
                if (frame % (int)rate == 0) Surprise();
                Note();
                Judge();
            }
        }
        catch (Exception error)
        {
            var lately = string.Join('\n', story.Select(static done => $"{done.At:0.00} {done.What}"));
            throw new InvalidOperationException(
                $"Seed {seed}, {rate} frames per second, after {seconds:0.00} s at {PlayerManager.Position}: {error.Message}\n{lately}",
                error);
        }

        Assert.DoesNotContain(game.Log, static entry => entry.Level == LogLevel.Error
            || entry.Message.Contains("NavMesh", StringComparison.Ordinal));
    }

    /// <summary>
    /// Called once per second. Sometimes moves or heals the hero, and about once a minute saves and loads the game, even while he is in the
    /// air.
    /// </summary>
    private void Surprise()
    {
        switch (random.Next(60))
        {
            case < 3:
                var goal = random.Next(2) == 0 ? new Vector3(-4.5f, 0f, 2f) : new Vector3(0f, 1f, 6f);
                PlayerManager.Jumping!.Jump(new Jump(PlayerManager.Position, goal, 1.4f, 1.2f, null));
                break;
            case 3 when PlayerManager.CanSlide:
                var from = PlayerManager.Position;
                PlayerManager.Slide!.Slide(t => Vector3.Lerp(from, new Vector3(1f, 0f, -3f), t), 1.5f, null);
                break;
            case 4 or 5:
                PlayerManager.Health!.Heal(3);
                break;
            case 6:
                SaveManager.Instance.Save(force: true, () => SaveManager.Instance.Load(preload: false));
                break;
            case 7:
                SceneManager.SetBack(Way.LoadCheckpoint);
                break;
        }
    }

    private void Note()
    {
        var animator = PlayerManager.Animator!;
        var now = $"{PlayerManager.State}, {PlayerManager.Interact!.interactionState}, "
            + $"{animator.GetCurrentState(0)} > {animator.GetNextState(0)}";
        if (now == story.LastOrDefault().What) return;
        story.Enqueue((seconds, now));
        if (story.Count > 15) story.Dequeue();
    }

    private void Judge()
    {
        var (at, state) = (PlayerManager.Position, PlayerManager.State);
        Assert.True(at.IsFinite && PlayerManager.Forward.IsFinite
            && float.IsFinite(PlayerManager.Movement!.GetSpeed()), "The hero's position, direction or speed is NaN or infinite.");
        Assert.True(Enum.GetValues<PlayerState>()
            .All(flag => flag is All || !state.IsAll(flag) || (state & ~flag) == 0 || CanBe(state)),
            $"These states must not be combined: {state}.");
        foreach (var (flag, longest) in Limits)
            if (state.IsAny(flag))
                Assert.True(Time.NowPrecise - since.GetValueOrDefault(flag) < longest, $"The hero is stuck in the state {flag}.");

        if (state.IsAny(Jumping | Sliding | Dying)) return;
        // Maximum distance of the hero from the navmesh. It is larger while he walks to an object automatically, because he may then cut a
        // corner.
        var astray = state.IsAny(AutoWalking | Interacting) ? 0.2f : 0.05f;
        Assert.True(Navigation.FindNearest(at, 0.5f, out var nearest)
            && VectorUtility.DistanceXZ(nearest.Position, at) < astray, "The hero has left the navmesh.");
        Assert.True(MathF.Abs(nearest.Position.y - at.y) < 0.25f, $"The hero is {at.y - nearest.Position.y:0.00} m above the ground.");

        if (PlayerManager.CanWalk) lastFree = seconds;
        Assert.True(seconds - lastFree < 7, "The player has lost control of the hero.");
    }

    /// <summary>
    /// Whether the hero can be in all given states at the same time, so that entering one of them doesn't end the others.
    /// </summary>
    private static bool CanBe(PlayerState state) =>
        Enum.GetValues<PlayerState>().Any(last => last is not (All or None) && state.IsAll(last) && state.ChangeState(last) == state);
}
