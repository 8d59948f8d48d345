using System;
using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content.W02;

/// <summary>Builds the parts that several rooms of the clockwork town share.</summary>
public static class TownParts
{
    /// <summary>Platforms on which purely decorative particles are omitted.</summary>
    public static readonly RuntimePlatformMask Phones = new() { platforms = ["Android", "IOS"] };

    /// <summary>The sounds of the first five notes of the tune, as played by the town's bells.</summary>
    public static readonly string[] Notes = ["BellBb4", "BellG4", "BellA4", "BellEb5", "BellD5"];

    /// <summary>Returns a signal that is sent on the first beat of each bar.</summary>
    public static Signal OnOne(this Scenery town, string name)
    {
        var one = Machine.Part<DialogueEventRelayPingable>(null, name);
        (one.targetDialogueEvent, one.transmit) = (DialogueEvent.ClockworkMusicEvent_BigBeat, true);
        return new Signal(one.activations);
    }

    /// <summary>Adds white rings of steam, which rise on the first beat of each bar.</summary>
    public static void Steam(this Scenery town, params ReadOnlySpan<Vector3> places)
    {
        var one = town.OnOne("Steam");
        for (var i = 0; i < places.Length; i++)
        {
            var rings = Machine.Part<OneShotParticleSystemPingable>(null, $"Steam {i + 1}", places[i]);
            rings.particles = Bursts.Steam!;
            one.Then(Order.To(rings).After(i % 3 * 0.4f));
        }
    }

    /// <summary>
    /// Creates an order that checks whether the wind-up man is at the position with the given number, and a signal that is sent if he is.
    /// The number also represents the story's progress.
    /// </summary>
    public static (Order Ask, Signal IsSo) ManIsAt(string name, byte number) =>
        Conditions.Ask(name, null, Variable.W02_TrainManPositionID.Is(number));

    /// <summary>Returns an order that stores the wind-up man's new position.</summary>
    public static Order ManGoesTo(string name, int number)
    {
        var noted = Machine.Part<VariablePingable>(null, name);
        noted.variable = Variable.W02_TrainManPositionID;
        return Order.Number(noted, number);
    }

    /// <summary>Adds a zone that gently pushes the hero out of an object.</summary>
    public static PushSphere Keep(this SceneObject thing, float radius)
    {
        var foot = thing.Below("Foot");
        foot.Layer = GameLayers.PlayerCollidable;
        var pusher = foot.AddManaged<PushSphere>();
        pusher.radius = radius;
        pusher.power = 2f;
        pusher.gravityMode = PushZone.GravityMode.Push;
        return pusher;
    }

    /// <summary>Adds a red bell, which calls the wind-up man.</summary>
    public static Signal RedBell(this Scenery town, string name, Vector3 at) => town.TownBell(name, at, TownPaint.Signal);

    /// <summary>
    /// Adds a bell on a post and returns the signal for a hit. A red bell calls the wind-up man; a green one rotates the town.
    /// </summary>
    public static Signal TownBell(this Scenery town, string name, Vector3 at, Color color, Transform? under = null) =>
        town.Bell(name, at, color, under).Struck;

    /// <summary>Like <see cref="TownBell"/>, but also returns the transform of the bell.</summary>
    public static (Transform Bell, Signal Struck) Bell(this Scenery town, string name, Vector3 at, Color color, Transform? under = null)
    {
        var card = new Card { Fineness = 0.5f }.Paint(town.Palette.Wood).Block(0f, 0f, 0f, 0.14f, 1.3f, 0.14f)
            .Block(0.2f, 1.24f, 0f, 0.6f, 0.1f, 0.14f);
        if (under is null) town.Light.Shade(at, 0.5f);
        var bell = town.Place(name, card, at, 0f, under);
        if (under is null) town.Solid(bell, new Vector3(-0.1f, 0f, -0.1f), new Vector3(0.1f, 1.3f, 0.1f));
        var body = new SceneObject(name + " body");
        body.Transform.SetParent(bell.Transform, keepWorldPlacement: false);
        body.Transform.LocalPosition = new Vector3(0.3f, 0.8f, 0f);
        var cup = new Card { Fineness = 0.5f }.At(0f, -0.62f, 0f).Paint(town.Palette.Gold).Cone(10, 0.36f, 0.32f, 0f, 0.08f).Paint(color)
            .Cone(10, 0.31f, 0.24f, 0.08f, 0.24f).Cone(10, 0.24f, 0.21f, 0.24f, 0.46f).Cone(10, 0.21f, 0.06f, 0.46f, 0.62f);
        var swings = new Moving(town.Place(name + " cup", cup, new Vector3(0.42f, 1.24f, 0f), 0f, bell.Transform), default,
            new Vector3(0f, 0f, 38f), there: 0.12f, back: 1.3f).Ease(Interpolation.QuadraticEaseOut, Interpolation.ElasticEaseIn);
        return (bell.Transform, town.Strikeable(body, default, new Vector3(1f, 1.4f, 1f), StrikeEffect2.HitSpark).Struck
            .Then(bell.Voice("HitTin").Play).Opens(swings).Closes(swings, 0.13f));
    }

    /// <summary>Adds the keyhole in the wind-up man's hat. It only accepts his key.</summary>
    /// <param name="keepsKey">Whether the hero keeps the key after using it.</param>
    /// <param name="from">Positions from which the hero can reach the keyhole, relative to it.</param>
    /// <returns>The signal that the key has been turned, and the component that accepts the key.</returns>
    public static (Signal Turned, ItemReceiverPingable Takes) Keyhole(this Scenery town, Vector3 at, bool keepsKey,
        params ReadOnlySpan<Vector3> from)
    {
        var keyhole = new SceneObject("Keyhole") { Transform = { Position = at } };
        var hand = keyhole.Add<UseableObject>();
        (hand.useType, hand.CanBeUsed) = (UseType.Grab, false);
        keyhole.Add<ItemReceiver>();
        var takes = keyhole.Add<ItemReceiverPingable>();
        var key = new ItemActivator { playerKeepsItem = keepsKey };
        key.items.collection = [InventoryItemType.WIND_UP_KEY];
        takes.itemActivations = [key];
        var reach = Starters.Reach(keyhole, from[0], "OBJECT_KEYHOLE", "ACTION_TURN");
        // The prompt also appears while the hero stands on the keyhole.
        reach.range = MathF.Max(reach.range, from[0].Length + 0.1f);
        for (var i = 1; i < from.Length; i++) Starters.PlaceBefore(reach.interactNodesParent!, $"Place {i + 1}", from[i]);
        return (new Signal(key.insertTriggers).Then(keyhole.VoiceFor("KeyWind", 1.2f)), takes);
    }

    /// <summary>Adds a floor pattern of large squares with thin lines, like a page of a maths exercise book.</summary>
    /// <param name="size">Edge length of a square in metres.</param>
    /// <param name="paper">The colour of most squares.</param>
    /// <param name="other">The colour that is mixed into some squares.</param>
    /// <param name="isBoard">Whether the two colours alternate, as on a chessboard.</param>
    public static void Squares(this Scenery town, Vector3 low, Vector3 high, float size, Color paper, Color other, Color line,
        bool isBoard = false)
    {
        var chance = Scenery.ChanceOf("Squares", low);
        var card = new Card { Fineness = 0.5f }.Paint(line).Box(low with { y = 0f }, high with { y = 0.012f });
        const float gap = 0.025f;
        for (var row = 0; low.z + row * size < high.z - gap; row++)
        {
            for (var column = 0; low.x + column * size < high.x - gap; column++)
            {
                float x = low.x + column * size, z = low.z + row * size, turns = (row + column) % 2;
                card.Paint(Color.Lerp(paper, other, isBoard ? 0.15f * chance.Value + 0.8f * turns : chance.Value * chance.Value))
                    .Box(new Vector3(x + gap, 0f, z + gap),
                        new Vector3(Math.Min(x + size, high.x) - gap, 0.022f, Math.Min(z + size, high.z) - gap));
            }
        }

        town.Place("Squares", card, new Vector3(0f, high.y, 0f));
    }

    /// <summary>Adds a railing of iron posts with brass knobs, which marks the edge of the walkable ground.</summary>
    public static void Railing(this Scenery town, string name, Vector3 from, Vector3 to)
    {
        const float height = 0.5f;
        var way = to - from;
        var card = new Card { Fineness = 0.8f }.Paint(Color.Lerp(town.Palette.Roofs[0], TownPaint.Soot, 0.3f));
        foreach (var y in (float[])[0.2f, 0.42f]) card.Beam(from + Vector3.Up * y, to + Vector3.Up * y, 0.05f);
        var posts = Math.Max(1, (int)(way.Length / 1.3f));
        for (var i = 0; i <= posts; i++)
        {
            var at = Vector3.Lerp(from, to, (float)i / posts);
            card.Paint(Color.Lerp(town.Palette.Roofs[0], TownPaint.Soot, 0.3f)).Block(at.x, at.y, at.z, 0.1f, height, 0.1f)
                .Paint(town.Palette.Gold).At(at.x, at.y + height, at.z).Cone(6, 0.05f, 0.09f, 0f, 0.07f).Cone(6, 0.09f, 0f, 0.07f, 0.16f)
                .At(0f, 0f, 0f);
        }

        town.Place(name, card, Vector3.Zero);
    }

    /// <summary>Adds a small house, as high as the hero's chest. Houses that rotate look the same from all four sides.</summary>
    public static Card TinyHouse(this Card card, Palette palette, Vector3 at, Vector3 size, int look, bool turns = false)
    {
        Color wall = palette.Walls[look % palette.Walls.Length], roof = palette.Roofs[(look + look / 3) % palette.Roofs.Length];
        float top = size.y + size.x * (turns ? 0.5f : 0.42f);
        for (var side = 0; side < 4; side++)
        {
            float half = (side % 2 == 0 ? size.x : size.z) / 2f, deep = (side % 2 == 0 ? size.z : size.x) / 2f, eaves = half + 0.08f,
                hang = deep + 0.08f;
            card.At(at, Quaternion.Euler(0f, side * 90f, 0f)).Paint(wall)
                .Side(new(-half, 0f, -deep), new(-half, size.y, -deep), new(half, size.y, -deep), new(half, 0f, -deep));
            // A house that doesn't rotate has a roof with two slopes, so two of its walls are gables.
            card.Paint(Color.Lerp(roof, Color.White, 0.07f * side));
            if (turns) card.Side(new(-eaves, size.y, -hang), new(0f, top, 0f), new(eaves, size.y, -hang));
            else if (side % 2 == 1)
                card.Side(new(-eaves, size.y, -hang), new(-eaves, top, 0f), new(eaves, top, 0f), new(eaves, size.y, -hang));
            else
                card.Paint(Color.Lerp(wall, Color.White, 0.12f))
                    .Side(new(-half, size.y, -deep), new(0f, top - 0.05f, -deep), new(half, size.y, -deep));
            if (!turns && side > 0) continue;
            for (var i = 0; i < 2; i++)
            {
                float left = half * (i * 0.76f - 0.64f), right = left + half * 0.52f;
                card.Shine(palette.Window).Side(new(left, size.y * 0.42f, -deep - 0.01f), new(left, size.y * 0.82f, -deep - 0.01f),
                    new(right, size.y * 0.82f, -deep - 0.01f), new(right, size.y * 0.42f, -deep - 0.01f));
            }
        }

        return card.At(0f, 0f, 0f);
    }

    /// <summary>
    /// Adds a row of small houses along the edge of a room. Rows at the front must be low, so that they don't hide the hero.
    /// </summary>
    public static void HouseRow(this Scenery town, string name, Vector3 from, Vector3 to, float height, float deep = 1.5f)
    {
        var chance = Scenery.ChanceOf(name, from);
        var (card, way) = (new Card { Fineness = 1f }, to - from);
        var look = chance.Range(0, 6);
        for (var gone = 0f; gone < way.Length - 0.8f;)
        {
            var wide = Math.Min(chance.Range(1.3f, 2.1f), way.Length - gone);
            card.TinyHouse(town.Palette, from + way.Normalized * (gone + wide / 2f), new Vector3(wide - 0.12f,
                height * chance.Range(0.8f, 1.15f), deep), look++);
            // Light that falls out of the windows of the house.
            town.Light.Lamp(from + way.Normalized * (gone + wide / 2f) + new Vector3(0f, 0.6f, -deep / 2f - 0.5f), 1.9f, town.Palette.Lamp,
                0.6f);
            gone += wide;
        }

        town.Place(name, card, Vector3.Zero);
    }

    /// <summary>Adds dark roofs with onlookers at the lower edge of the screen, low enough not to hide the level.</summary>
    public static void RoofsInFront(this Scenery town, string name, Vector3 from, float width, Color color)
    {
        var chance = Scenery.ChanceOf(name, from);
        var card = new Card { Fineness = 2f };
        for (var x = 0f; x < width - 0.5f;)
        {
            float wide = Math.Min(chance.Range(1.5f, 2.6f), width - x), high = chance.Range(0.7f, 1.1f), z = chance.Range(0f, 0.3f);
            card.At(x + wide / 2f, 0f, z).Paint(Color.Lerp(color, Color.White, chance.Range(0f, 0.08f)))
                .Cutout(0.1f, new(-wide / 2f, -3f), new(-wide / 2f, high * 0.4f), new(0f, high), new(wide / 2f, high * 0.4f),
                    new(wide / 2f, -3f));
            if (chance.Value < 0.5f) card.Block(wide * 0.24f, 0.3f, 0.05f, 0.24f, high * 0.85f, 0.1f);
            else if (chance.Value < 0.5f) Cat(card.At(x + wide * 0.32f, high * 0.72f, z - 0.02f));
            x += wide;
        }

        town.Place(name, card.At(0f, 0f, 0f), from);

        static void Cat(Card card) => card
            .Cutout(0f, new(-0.17f, -0.1f), new(-0.12f, 0.2f), new(0f, 0.3f), new(0.1f, 0.2f), new(0.16f, -0.1f))
            .Cutout(0f, new(-0.11f, 0.26f), new(-0.12f, 0.5f), new(-0.05f, 0.42f), new(0.05f, 0.42f), new(0.12f, 0.5f), new(0.11f, 0.26f))
            .Cutout(0f, new(0.12f, -0.1f), new(0.3f, 0.04f), new(0.34f, 0.26f), new(0.37f, 0.05f), new(0.24f, -0.12f));
    }

    /// <summary>Creates fine floating dust. The caller decides on which platforms it is omitted.</summary>
    public static SceneObject Specks(this Scenery scenery, string name, Vector3 at, Vector3 room, Color color)
    {
        var thing = new SceneObject(name) { Transform = { Position = at } };
        var specks = thing.Add<ParticleSystem>();
        specks.Shape = ParticleShape.Box(room);
        specks.Space = ParticleSpace.World;
        specks.MaxParticles = 40;
        specks.EmissionRate = 6f;
        specks.StartLifetime = new ParticleNumber(4f, 7f);
        specks.StartSpeed = new ParticleNumber(0.05f, 0.25f);
        specks.StartSize = new ParticleNumber(0.04f, 0.10f);
        specks.StartRotation = new ParticleNumber(0f, 360f);
        specks.StartColor = new ParticleColor(color, Color.Lerp(color, Color.White, 0.3f));
        specks.SizeOverLifetime = new Curve(new CurveKey(0f, 0f), new CurveKey(0.3f, 1f), new CurveKey(1f, 0f));
        specks.Renderer.SharedMaterial = CutPaper.Material("Speck", static (x, y) => 0.8f - MathF.Abs(x) - MathF.Abs(y) * 0.7f);
        return thing;
    }

    /// <summary>Adds two rows of saw-tooth roofs behind the level, and the chimney with the stoker on top.</summary>
    public static void TownBehind(this Scenery scenery, float left, float right, float far, float height, float chimneyX, float size)
    {
        var sky = scenery.Palette.Sky;
        for (var row = 1; row >= 0; row--)
        {
            var count = (int)((right - left) / (1.5f + row * 0.6f));
            var edge = new Vector2[count * 2 + 1];
            for (var i = 0; i < edge.Length; i++)
                edge[i] = new Vector2(left + (i / 2 + i % 2 * 0.06f + row * 0.4f) * (right - left) / count,
                    (i % 2 == 0 ? 0.5f : 1.15f) + row * 0.75f);
            scenery.Place("Roofs", new Card { Fineness = 3f }.Paint(Color.Lerp(scenery.Palette.Roofs[0], sky[1], 0.25f + row * 0.35f))
                .Skyline(0.1f, -4f, edge), new Vector3(0f, height - 0.7f - row, far + 1f + row * 1.4f));
        }

        var brick = Color.Lerp(scenery.Palette.Walls[0], sky[2], 0.35f);
        var card = new Card { Fineness = 2f }.Paint(brick).Cutout(0.2f, new(-0.62f, -4f), new(-0.40f, 3f), new(0.40f, 3f), new(0.62f, -4f));
        for (var i = 0; i < 4; i++)
            card.Paint(Color.Lerp(brick, Color.White, 0.25f)).Block(0f, 0.4f + i * 0.65f, -0.02f, 1.06f - i * 0.05f, 0.08f, 0.04f);
        card.Paint(TownPaint.Soot).At(0f, 0f, -0.03f)
            .Cutout(0.3f, new(-0.54f, 2.8f), new(-0.54f, 3.05f), new(0.54f, 3.05f), new(0.54f, 2.8f))
            .Shine(new Color(1f, 0.60f, 0.26f)).At(0.20f, 3.12f, 0.1f).Cutout(0.02f, RoundCards.Disc(14, 0.30f));
        card.Paint(TownPaint.Soot).At(-0.1f, 3.05f, -0.05f)
            .Cutout(0.05f, new(-0.15f, 0f), new(-0.07f, 0.42f), new(0.07f, 0.42f), new(0.15f, 0f))
            .At(-0.1f, 3.56f, -0.05f).Cutout(0.05f, RoundCards.Disc(10, 0.11f)).At(-0.1f, 3.3f, -0.08f)
            .Beam(Vector3.Zero, new Vector3(0.55f, 0.26f, 0f), 0.05f).Block(0.6f, 0.24f, 0f, 0.16f, 0.16f, 0.04f);
        var chimney = scenery.Place("Chimney", card, new Vector3(chimneyX, height - 2.3f, far + 3f));
        chimney.Transform.LocalScale = Vector3.One * size;
    }
}
