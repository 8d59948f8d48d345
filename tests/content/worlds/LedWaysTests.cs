using System;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Wherever something carries the hero, he gets to its end, also when the game is closed in its midst.</summary>
public sealed class LedWaysTests
{
    [Theory]
    [InlineData(SceneEntryPoint.W01_L05_E01, "Swan of the hill, near side", 32f, 15.4f)]
    [InlineData(SceneEntryPoint.W03_L01_E01, "Top of the banister", -4f, 2f)]
    public void Whoever_goes_on_tomorrow_rides_or_may_take_hold_again(SceneEntryPoint room, string seat, float x, float z)
    {
        using var game = new SteppedGame();
        WholeGame.Launch();
        MenuHand.PassTitle(game, "pad").Choose("MENUITEM_NEWGAME");
        WholePlayTests.Arrive(game, "W00_L01");
        var player = new Rehearsal(game);
        player.Enter(room);
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk, "he has walked in");
        foreach (var moment in (double[])[0.1, 0.25, 0.45, 0.7, 1.2, 3.0])
        {
            var (thing, place) = Find();
            thing.CanBeUsed = true;
            PlayerManager.Position = place;
            player.Wait(0.5);
            player.Use();
            player.Wait(moment - 0.05);
            SaveManager.Instance.Save(force: true);
            player.Wait(0.05);

            player = WholePlayTests.Tomorrow(game);
            player.Wait(0.5);
            (thing, place) = Find();
            if (PlayerManager.IsIdle)
            {
                player.Until(() => thing.CanBeUsed, $"he may take hold again after {moment} s");
                player.Use();
            }

            player.Until(() => PlayerManager.IsIdle && ((Rehearsal.Hero - new Vector3(x, 0f, z)) with { y = 0f }).Length < 1.5f,
                $"he has come over, saved after {moment} s");
        }

        (Useable, Vector3) Find()
        {
            var thing = SceneObject.Find(seat)!;
            return (thing.Get<Useable>()!, thing.Get<Interactable>()!.interactNodesParent!.GetChild(0).Position);
        }
    }
}
