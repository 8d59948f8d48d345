/*
 * Plays through a chest hidden behind a breakable wall: the hero is stopped by the stones, strikes
 * them down, walks through and pulls the drawer open. The order matters, because each step relies
 * on the state that the one before has left.
 */
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class HiddenChestTests
{
    [Fact]
    public void Chest_behind_loose_stones_can_be_opened()
    {
        using var game = new SteppedGame();
        WholeGame.LaunchWithoutLevel(game);
        var drawer = game.Build(static () =>
        {
            var room = new Scenery(Palette.Meadow);
            room.Floor("Floor", new Vector3(-6f, -1f, -5f), new Vector3(6f, 0f, 6f), room.Palette.Ground, walk: false);
            // The floor itself is built with walk: false, and this area ends at z = 1.9, just
            // before the chest at z = 2.
            room.Walk("Floor", -5f, -4f, 5f, 1.9f, 0f);
            var drawer = room.HiddenChest("Secret", new Vector3(1f, 0f, 2f), 0);
            Cast.Hero().Object.Transform.Position = new Vector3(-2f, 0f, -2f);
            room.Eye(new Vector3(0f, 0f, 0f), 6f);
            room.Finish();
            Numbering.Number();
            return drawer.Transform;
        });
        game.StepFrames(5);
        SaveManager.Instance.Load(preload: false);
        var player = new Rehearsal(game);
        player.Until(static () => PlayerManager.CanWalk, "the hero can walk");

        player.Go(1f, 0.8f);
        player.Steer(Vector3.Forward);
        player.Wait(1.0);
        player.Steer(default);
        // After a second of walking forward from z = 0.8, he must still be in front of the stones.
        Assert.InRange(Rehearsal.Hero.z, 0.7f, 1.8f);
        player.StrikeFrom(1f, 0.9f, Vector3.Forward, static () => !SceneObject.Find("Secret wall")!.Get<BoxCollider>()!.Enabled,
            "the stones have fallen");
        player.Go(1f, 2.4f);
        player.Wait(0.5);
        // Measured just before use, so only the drawer's own movement towards smaller z counts.
        var shut = drawer.Position.z;
        player.Use();
        player.Until(() => drawer.Position.z < shut - 0.4f, "the drawer is open");
        Assert.Equal("", string.Join('\n', game.Log));
    }
}
