using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class TenMachinesTests
{
    [Fact]
    public void Sample_room_with_ten_machines_can_be_finished()
    {
        using var game = new SteppedGame();
        WholeGame.LaunchWithoutLevel(game);
        game.Build(() =>
        {
            TenMachines.Build();
            return 0;
        });
        game.StepFrames(5);
        SaveManager.Instance.Load(preload: false);
        var player = new Rehearsal(game);
        player.Until(static () => PlayerManager.CanWalk, "the hero can walk");

        // Like a real player, the simulated one waits until an icon shows what the hero can do.
        player.Go(-9f, 1f);
        player.Wait(0.5);
        player.Use();
        player.Until(static () => Height("Gate") > 2f, "the lever has opened the gate");
        player.Go(-6f, 0f);
        player.Go(-4.6f, 1.2f);
        player.Wait(0.5);
        player.Use();
        player.Until(static () => SceneObject.Find("Battery")!.Transform.Position.y > -0.1f, "the battery comes out of the chest");
        player.Go(-3f, 1f);
        player.Wait(0.5);
        player.Use();
        player.Until(static () => InventoryManager.Instance!.ContainsInventoryItem(InventoryItemType.BATTERY_01), "he has the battery");
        player.Go(-2f, -1.9f);
        player.Press(DeviceControl.Action4);
        player.Wait(0.5);
        player.Use();
        var lamp = SceneObject.Find("Lamp glass")!.Get<NightLamp>()!;
        player.Until(() => lamp.isLit, "the battery lights the lamp");

        player.StrikeFrom(0f, 0f, Vector3.Right, static () => !SceneObject.Find("Loose stones")!.Get<BoxCollider>()!.Enabled,
            "the wall has fallen");
        player.Go(3.4f, 0f);
        player.Go(5f, 0f);
        player.Until(static () => Rehearsal.Hero.x > 8.4f, "the ferry carries him over");
        player.Wait(0.5);
        player.Go(13f, 0f);
        player.Wait(0.5);
        player.Use();
        player.Until(static () => SceneObject.Find("Ferry")!.Transform.Position.x < 5.2f, "the lever sends the ferry back");

        // Without the ferry, the hero must not be able to walk into the water.
        player.Go(10.6f, 0f);
        player.Steer(Vector3.Left);
        player.Wait(1.0);
        Assert.InRange(Rehearsal.Hero.x, 9.9f, 11f);
        Assert.Equal("", string.Join('\n', game.Log));
    }

    private static float Height(string name) => SceneObject.Find(name)!.Transform.Position.y;
}
