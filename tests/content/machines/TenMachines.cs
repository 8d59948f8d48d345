using Engine;
using Vimbrel.Tests.Kit;

namespace Vimbrel.Content.Tests;

/// <summary>
/// A small room of connected machines, written as explained in content/README.md. The hero opens a gate, finds a battery in a chest, lights
/// a lamp, breaks a wall and crosses the water.
/// </summary>
internal static class TenMachines
{
    public static void Build()
    {
        var room = new Scenery(Palette.Meadow);
        var colors = room.Palette;
        room.Floor("Yard", new Vector3(-12f, -1f, -3f), new Vector3(4f, 0f, 4f), colors.Ground);
        room.Floor("Landing", new Vector3(10f, -1f, -3f), new Vector3(15f, 0f, 4f), colors.Ground);
        room.Water(new Vector3(4f, -1f, -3f), new Vector3(10f, -0.3f, 4f), 8);

        var gate = room.LiftGate("Gate", new Vector3(-7f, 0f, 0f), 90f);
        room.Wall("Wall behind the gate", new Vector3(-7f, 0f, 1.5f), new Vector3(-7f, 0f, 3.8f), 1.4f);
        room.Wall("Wall before the gate", new Vector3(-7f, 0f, -3f), new Vector3(-7f, 0f, -1.5f), 1.4f);
        room.Lever("Gate lever", new Vector3(-9f, 0f, 1.6f)).Opens(gate);

        var chest = room.Chest("Chest", new Vector3(-4.6f, 0f, 2.4f), stars: 2);
        room.Item("Battery", InventoryItemType.BATTERY_01, new Vector3(-3f, 0f, 1.6f), chest.Opened);

        var lamp = room.NightLantern("Lamp", new Vector3(-0.4f, 0f, 3f), isLit: false);
        var socket = room.Socket("Socket", new Vector3(-2f, 0f, -1f), givesBack: false, InventoryItemType.BATTERY_01);
        socket.Filled.Then(lamp.Kindle);

        room.Wall("Wall behind the stones", new Vector3(1f, 0f, 1f), new Vector3(1f, 0f, 3.8f), 1.4f);
        room.Wall("Wall before the stones", new Vector3(1f, 0f, -3f), new Vector3(1f, 0f, -1f), 1.4f);
        room.CrackedWall("Loose stones", new Vector3(1f, 0f, 0f), 90f);

        var ferry = room.Ferry("Ferry", new Vector3(4f, 0f, 0f), new Vector3(10f, 0f, 0f), seconds: 2f);
        room.Lever("Lever", new Vector3(13f, 0f, 1f)).Begins.Closes(ferry);

        var hero = Cast.Hero();
        hero.Object.Transform.Position = new Vector3(-11f, 0f, 0f);
        room.Eye(hero, 6f, new Vector3(-4f, 0f, 0.5f), new Vector3(8f, 0f, 0.5f));
        room.Finish();
        Numbering.Number();
    }
}
