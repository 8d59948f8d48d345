using System;
using System.Linq;
using Engine;

namespace Vimbrel.Content;

/// <summary>What only the lamp works have: the great lamp with its coils and cables, and those who build lamps.</summary>
public static class WorksParts
{
    private static readonly Vector3 Middle = new(16f, 4.6f, 11.75f);
    private static readonly Color Glowing = new(1f, 0.66f, 0.22f);

    /// <summary>Where the cable with this number ends.</summary>
    public static Vector3 SocketPlace(int number) => new(28.5f, 0f, 2.5f + number * 2f);

    /// <summary>The wall with its hollows, and the lamp on it, dark.</summary>
    public static void GreatLamp(this Scenery works)
    {
        var p = works.Palette;
        var bulb = new Card { Fineness = 0.5f };
        bulb.Lean(0f, 0f, 0).Paint(p.Gold).Cutout(0.1f, RoundCards.Disc(40, 1.95f));
        bulb.Lean(0f, 0f, 1).Paint(new Color(0.62f, 0.56f, 0.50f)).Cutout(0.02f, RoundCards.Disc(40, 1.80f));
        bulb.Lean(0f, -1.9f, 2).Paint(p.Gold).Block(0f, -0.55f, 0f, 1.5f, 0.7f, 0.1f).Paint(p.Wood)
            .Block(0f, -0.42f, -0.03f, 1.6f, 0.09f, 0.1f).Block(0f, -0.18f, -0.03f, 1.6f, 0.09f, 0.1f);
        for (var i = 0; i < HallLight.Coils; i++) bulb.Paint(TownParts.Soot).Coil(i, 3);
        works.Place("Great lamp", bulb.At(0f, 0f, 0f), Vector3.Zero);
        works.Light.Lamp(Middle + Vector3.Back * 1.2f, 5f, new Color(1f, 0.60f, 0.24f), 0.5f);
    }

    /// <summary>A socket with its cable and its coil, which glow once it holds a battery.</summary>
    public static Signal Coil(this Scenery works, int number)
    {
        var socket = works.Socket($"Socket {number + 1}", SocketPlace(number), false,
            [InventoryItemType.BATTERY_01, InventoryItemType.BATTERY_02, InventoryItemType.BATTERY_03, InventoryItemType.BATTERY_04,
                InventoryItemType.BATTERY_05]);
        works.Place($"Cable {number + 1}", new Card { Fineness = 1f }.Cable(number, 0.07f, TownParts.Soot), Vector3.Zero);
        var lit = new Card { Fineness = 0.5f }.Shine(Glowing).Coil(number, 4).At(0f, 0f, 0f).Cable(number, 0.09f, null);
        var glow = works.Place($"Coil {number + 1}", lit, Vector3.Zero).Add<RendererPingable>();
        return socket.Filled.Then(Order.Switch(glow, true).After(0.4f), glow.Object.Voice("Spark").Play.After(0.2f),
            glow.Object.Voice("LampOn").Play.After(0.4f));
    }

    /// <summary>A lantern on a friend's hat. He lends its battery.</summary>
    public static Socket HatLantern(this Scenery works, Vector3 at)
    {
        var p = works.Palette;
        var card = new Card { Fineness = 0.5f }.Paint(p.Gold).Cone(8, 0.30f, 0.30f, 0f, 0.1f).Block(-0.26f, 0.1f, 0f, 0.05f, 0.6f, 0.05f)
            .Block(0.26f, 0.1f, 0f, 0.05f, 0.6f, 0.05f).Cone(8, 0.40f, 0f, 0.7f, 0.95f);
        var lantern = works.Place("Lantern", card, at);
        works.Light.Lamp(at + new Vector3(0f, 0.9f, -0.9f), 5.2f, new Color(1f, 0.70f, 0.34f), 0.9f);
        return lantern.Takes(new Vector3(0f, 0.08f, 0f), new Vector3(0f, -at.y, -2.1f), "OBJECT_LANTERN", givesBack: true,
            [InventoryItemType.BATTERY_05], isFull: true);
    }

    public static NightShift NightShift(this Scenery works, params Vector3[] benches)
    {
        var shift = Machine.Part<NightShift>(null, "Night shift");
        shift.benches = benches;
        shift.workers = [.. benches.Select((_, number) =>
        {
            var look = new Card { Fineness = 0.4f }.Paint(TownParts.Soot).Block(-0.11f, 0f, 0f, 0.06f, 0.26f, 0.06f)
                .Block(0.11f, 0f, 0f, 0.06f, 0.26f, 0.06f).Paint(works.Palette.Gold).Cone(10, 0.17f, 0.2f, 0.24f, 0.42f);
            var face = Views.Rotation;
            Card On(float x, float y, int layer) => look.At(new Vector3(0f, 0.68f, 0f) + face * new Vector3(x, y, layer * -0.03f), face);
            On(0f, 0f, 0).Paint(TownParts.Cream).Cutout(0.1f, RoundCards.Disc(20, 0.30f));
            foreach (var x in (float[])[-0.12f, 0.12f])
                On(x, 0.03f, 1).Shine(new Color(1f, 0.95f, 0.62f)).Cutout(0.01f, RoundCards.Disc(10, 0.1f));
            On(0f, -0.12f, 1).Paint(TownParts.Soot).Cutout(0.01f, new(-0.07f, 0f), new(0.07f, 0f), new(0f, -0.05f));
            var worker = works.Place($"Light bulb {number + 1}", look.At(0f, 0f, 0f), benches[number]);
            worker.SetActive(false);
            return worker.Transform;
        })];
        return shift;
    }

    private static Card Lean(this Card card, float x, float y, int layer) =>
        card.At(Middle + Views.Rotation * new Vector3(x, y, layer * -0.03f), Views.Rotation);

    private static Card Coil(this Card card, int number, int layer)
    {
        card.Lean(-0.96f + number * 0.48f, 0f, layer);
        for (var k = 0; k < 7; k++)
            card.Cutout(0f, new(k % 2 * 0.16f - 0.14f, -0.9f + k * 0.26f), new((k + 1) % 2 * 0.16f - 0.14f, -0.64f + k * 0.26f),
                new((k + 1) % 2 * 0.16f - 0.05f, -0.64f + k * 0.26f), new(k % 2 * 0.16f - 0.05f, -0.9f + k * 0.26f));
        return card;
    }

    /// <summary>Sags from the lamp to its socket; lit ones show every third piece as a spark.</summary>
    private static Card Cable(this Card card, int number, float thick, Color? dark)
    {
        const int pieces = 14;
        Vector3 from = Middle + new Vector3(1.7f, -0.9f + number * 0.4f, -0.1f), to = SocketPlace(number) + Vector3.Up * 0.3f;
        Vector3 Hang(int piece) =>
            Vector3.Lerp(from, to, piece / (float)pieces) + Vector3.Down * (3.2f * piece * (pieces - piece) / (pieces * pieces));
        if (dark is { } color) card.Paint(color);
        for (var k = 0; k < pieces; k++)
            if (dark is not null || k % 3 == number % 3) card.Beam(Hang(k), Hang(k + 1), thick);
        return card;
    }
}
