using System;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class PondRehearsal
{
    [Fact]
    public void Acorns_wake_the_swans_and_each_swan_leads_on()
    {
        using var game = new SteppedGame();
        game.Host.Arguments = ["vimbrel", "W01_L05"];
        WholeGame.Launch();
        var player = new Rehearsal(game);
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk, "he has walked in");
        player.Go(5.5f, 4.8f);
        player.Use();
        player.Until(static () => Has(1), "the acorn is in the bag");
        Give(16.3f);
        SaveManager.Instance.Save(force: true);
        player.Fall();

        player.Go(16.3f, 5f);
        player.Go(25.8f, 5.2f);
        player.Go(24f, 8f);
        player.Go(26f, 9.4f);
        player.Face(28f, 9.8f);
        player.Use();
        player.Until(static () => Rehearsal.Hero.z > 15f && PlayerManager.IsIdle, "the swan has brought him to the hill", 15.0);
        player.Go(32.4f, 15.4f);
        player.Face(29f, 14.4f);
        player.Use();
        player.Until(static () => Rehearsal.Hero.z < 10f && PlayerManager.IsIdle, "and back", 15.0);

        for (var cup = 1; cup < 3; cup++)
        {
            InventoryManager.Instance!.AddInventoryItem(InventoryItemType.NUT, silent: true);
            Give(16.3f + cup * 2.2f);
        }

        player.Go(22f, 6f);
        player.Go(26f, 5.2f);
        player.Face(28f, 5.2f);
        player.Wait(2.0);
        player.Use();
        player.Until(static () => Rehearsal.Hero.x > 34f && PlayerManager.IsIdle, "the last swan leads to the loom", 15.0);
        player.Go(38f, 5.4f);
        player.Steer(Vector3.Right);
        player.Until(static () => SceneManager.IsUnderWay, "the way out is taken");

        void Give(float cup)
        {
            player.Go(cup, 7.2f);
            player.Face(cup, 8.6f);
            player.Press(DeviceControl.Action4);
            player.Wait(0.5);
            player.Use();
            player.Until(static () => Has(0), "the cup has the acorn");
            player.Wait(1.0);
        }
    }

    private static bool Has(int acorns) => InventoryManager.Instance!.Items.Count == acorns;
}
