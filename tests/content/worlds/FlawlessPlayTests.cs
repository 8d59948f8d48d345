using System;
using Engine;
using Vimbrel.Tests;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Tests that every attack can be avoided, also in combination with others.</summary>
public sealed class FlawlessPlayTests
{
    /// <summary>The tested rooms, each with the number of hearts that the hero has when he reaches it.</summary>
    private static readonly (string Room, int Hearts, Action<Rehearsal, Action<string>> Plays)[] Fights =
    [
        ("W01_L06", 7, LoomRehearsal.Play), ("W02_L04", 8, LockRehearsal.Play), ("W02_L06", 9, ChimneyRehearsal.Play),
        ("W03_L02", 10, LakeRehearsal.Play), ("W03_L03", 11, StageRehearsal.Play),
    ];

    [LongFact]
    public void Perfect_player_loses_at_most_two_hearts_per_room_at_every_frame_rate()
    {
        foreach (var rate in (int[])[30, 60, 144])
            foreach (var (room, hearts, plays) in Fights)
            {
                var lost = Play(room, hearts, plays, rate);
                Assert.True(lost <= 2, $"{room} at {rate}: {lost} hearts lost");
            }
    }

    private static int Play(string room, int hearts, Action<Rehearsal, Action<string>> plays, int rate)
    {
        using var game = new SteppedGame();
        WholeGame.Launch(room);
        var player = new Rehearsal(game, 1.0 / rate);
        player.Until(static () => PlayerManager.PlayerExists, "he is there");
        (PlayerManager.Health!.maxHealth, PlayerManager.Health.Health) = (hearts, hearts);
        var (lost, before) = (0, hearts);
        player.AfterFrame = () =>
        {
            if (PlayerManager.Health is not { } health) return;
            lost += Math.Max(0, before - health.Health);
            before = health.Health;
        };
        plays(player, static _ => { });
        return lost;
    }
}
