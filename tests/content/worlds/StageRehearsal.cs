using System;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class StageRehearsal
{
    [Fact]
    public void The_toad_falls_five_times_and_sings()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W03_L03");
        var player = new Rehearsal(game, 1.0 / 30.0);
        Play(player, static _ => { });

        // Whoever has left a picture behind comes to it again.
        player.Arrive();
        player.Enter(SceneEntryPoint.W03_L03_E01);
        player.Until(static () => PlayerManager.CanWalk && Rehearsal.Hero.x > -9f, "he is on the stage again");
        player.Wait(1.0);
        player.Go(2.6f, 3.2f);
    }

    /// <param name="player">Who plays on it.</param>
    /// <param name="look">Hears where a picture would be worth it.</param>
    internal static void Play(Rehearsal player, Action<string> look)
    {
        Ride(player, look);
        var toad = SceneObject.Find("Toad")!.Get<Creep>()!;
        // Nobody can play when he is beaten: that would be another test.
        player.AfterFrame = static () => PlayerManager.Health?.Heal(1);
        player.Go(-1f, -2.5f);
        look("bars");
        for (var fall = 0; fall < 5; fall++)
        {
            if (fall is 3 or 4)
                for (var stop = 1; stop < 4; stop++)
                {
                    var x = (stop - 3) * 2.2f;
                    player.StrikeFrom(x, -1.2f, Vector3.Forward, () => Tambourine > x + 1f, $"the tambourine hops from bar {stop}");
                    player.Wait(0.5);
                }

            if (fall is 1 or 2)
            {
                player.Go(-4.4f, 0f);
                player.Until(() => toad.CurrentAction is not null, "the drum rolls", 30.0);
                player.Wait(0.3);
            }

            player.Go(-0.5f, -2.8f);
            player.Until(() => toad.State == CreepState.Vulnerable, $"he lies on his back, fall {fall}", 60.0);
            if (fall == 0) look("on his back");
            var place = toad.Transform.Position;
            player.StrikeFrom(place.x, place.z - 1.7f, Vector3.Forward, () => toad.State != CreepState.Vulnerable, $"blow {fall}");
            look("hit");
            player.Wait(1.0);
        }

        player.Wait(6.0);
        look("talks");
        for (var i = 0; i < 5; i++)
        {
            player.Go(0f, -1.6f);
            player.Face(0f, 0f);
            player.Strike();
        }

        player.Until(static () => SceneObject.Find("Fringe")!.Transform.Position.y > 4.9f, "the fringe is up", 40.0);
        look("morning");
        player.Go(1.1f, 1.8f);
        player.Go(1.9f, 4.8f);
        player.Go(0f, 5.6f);
        player.Steer(Vector3.Forward);
        player.Until(static () => SceneManager.IsUnderWay, "the way out is taken");
    }

    /// <summary>Steps onto the bars, and off them at the stage.</summary>
    internal static void Ride(Rehearsal player, Action<string> look)
    {
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk && Rehearsal.Hero.x > -61.5f, "he has walked in");
        player.Go(-55f, 0f);
        foreach (var (x, what) in ((float, string)[])[(-45f, "tree"), (-33f, "friend"), (-21f, "stair")])
        {
            player.Until(() => Rehearsal.Hero.x > x, $"he rides past {x}", 40.0);
            look(what);
        }

        player.Until(static () => SceneObject.Find("Riding bars")!.Transform.Position.x > -13.05f, "the bars have docked", 30.0);
        player.Wait(0.3);
        player.Go(-8f, 0f);
    }

    private static float Tambourine => SceneObject.Find("Tambourine")!.Transform.Position.x;
}
