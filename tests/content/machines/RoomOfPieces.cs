using System.IO;
using Engine;
using Vimbrel.Tests.Kit;

namespace Vimbrel.Content.Tests;

/// <summary>A long room with one of each piece that the hero can push, step on, hit, carry or find.</summary>
internal sealed class RoomOfPieces
{
    public required Block Crate { get; init; }
    public required StepFloor Stones { get; init; }
    public required Socket Socket { get; init; }
    public required Moving Gate { get; init; }
    public required Moving Lid { get; init; }
    public required Moving Hatch { get; init; }
    public required Moving Arch { get; init; }
    public required Wind Wind { get; init; }

    /// <summary>Builds the room, with new templates for each game.</summary>
    /// <param name="isPlayed">Whether a simulated player controls the hero. Otherwise the test moves him.</param>
    public static RoomOfPieces Build(SteppedGame game, bool isPlayed = true)
    {
        var workshop = new Workshop(Path.Combine(Path.GetTempPath(), "vimbrel-pieces"));
        Effects.Add(workshop);
        StepFloors.Add(workshop);
        HealthFlowers.Add(workshop);
        return game.Build(() =>
        {
            var room = new Scenery(Palette.Meadow);
            room.Floor("Floor", new Vector3(-14f, -1f, -5f), new Vector3(16f, 0f, 6f), room.Palette.Ground);
            var gate = room.LiftGate("Gate", new Vector3(-9.5f, 0f, 3f));
            room.Lever("Lever", new Vector3(-11.5f, 0f, 1f)).Opens(gate);

            room.Item("Battery", InventoryItemType.BATTERY_01, new Vector3(-9f, 0f, -1.5f));
            var socket = room.Socket("Socket", new Vector3(-6.5f, 0f, 0f), givesBack: true, InventoryItemType.BATTERY_01);
            var lid = room.LiftGate("Lid", new Vector3(-6f, 0f, 3f));
            socket.Filled.Opens(lid);

            var box = new Card().Paint(room.Palette.Wood).Box(Vector3.One * -0.5f, Vector3.One * 0.5f);
            var crate = room.Pushable("Crate", box, new Vector3(-2.5f, 0f, 0f), Vector3.One, "OBJECT_PUSHABLEBOX");
            var hatch = room.LiftGate("Hatch", new Vector3(-2.5f, 0f, 3f));
            crate.Reaches(2, 0).Opens(hatch);

            var stones = room.StepFloor("Stones", new Vector3(3f, 0f, 1f), StepLayout.Practice);
            var arch = room.LiftGate("Arch", new Vector3(3f, 0f, 5f));
            hatch.Opened.Then(stones.ShowWay);
            stones.Danced.Opens(arch);
            room.HealthFlower("Flower", new Vector3(7f, 0f, 1f));
            var wind = room.Wind("Wind", new Vector3(10.5f, 0f, 0f), new Vector3(3f, 2f, 5f));
            room.Photograph(CollectibleType.Kettle, new Vector3(13f, 0f, -1f));
            room.HangingPhotograph(CollectibleType.Kettle, new Vector3(13f, 0.6f, 3f));

            room.Floor("Island", new Vector3(18f, -1f, -5f), new Vector3(22f, 0f, 0f), room.Palette.Ground);
            room.Ring("Ring", new Vector3(15f, 0f, -3f)).JumpsTo(room.Ring("Far ring", new Vector3(19.5f, 0f, -3f)));

            (isPlayed ? Cast.Hero().Object.Transform : Vimbrel.Tests.Kit.Level.Hero()).Position = new Vector3(-12f, 0f, -2f);
            room.Eye(new Vector3(1f, 0f, 0.5f), 7.6f);
            room.Finish();
            Numbering.Number();
            return new RoomOfPieces
            {
                Crate = crate, Stones = stones, Socket = socket, Gate = gate, Lid = lid, Hatch = hatch, Arch = arch, Wind = wind
            };
        });
    }
}
