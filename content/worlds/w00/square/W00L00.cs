using System.Collections.Generic;
using Engine;

namespace Vimbrel.Content.W00;

/// <summary>The town square, the centre of the game. Its doors lead to the acts, and the collected pictures hang on a line.</summary>
public sealed class W00L00() : Level(Palette.Dusk)
{
    /// <summary>Height of the upper street in metres.</summary>
    private const float Terrace = 0.8f;

    /// <summary>
    /// Half the width of the shaft below the star, which is the platform of the lift. The paving around the star hides the edges of the
    /// shaft.
    /// </summary>
    private const float Shaft = 0.74f;

    private const float River = -0.41f;

    /// <summary>
    /// Seconds after an arrival in which the hero can't leave the square, so that a button that is still held has no effect.
    /// </summary>
    private const float Settles = 6f;

    /// <summary>Seconds from a knock to the answer. It must come before the hero has walked to the next door.</summary>
    private const float Pause = 0.2f;

    private readonly List<SceneObject> shutters = [];
    private readonly List<(Order Wake, Order Sleep)> neighbours = [];
    private Scenery town = null!;
    private Vector3 lastPeg;
    private Band band = null!;
    private SceneObject[] players = [];
    private PassingNight night = null!;
    private Order giantGreets;

    /// <summary>Silences the neighbour who is speaking.</summary>
    private PingableRelay hushes = null!;

    /// <summary>All objects with which the hero can leave the square.</summary>
    private readonly List<UsePingable> waysOut = [];

    private UsePingable knocks = null!;
    private VariablePingableRelay comesUp = null!;
    private SceneObject moon = null!, star = null!;
    private SceneObject mill = null!, hall = null!, bakery = null!, tailors = null!, bookshop = null!, smithy = null!;

    public override string Name => "W00_L00";

    protected override void Build(Scenery scenery)
    {
        town = scenery;
        Distance();
        Ground();
        Crossings();
        Town();
        Square();
        (band, players) = town.Bandstand(new Vector3(-6.7f, 0f, -3f), Sounds.Square);
        town.FallingLeaves(new Vector3(0f, 5f, 0f), new Vector3(26f, 1f, 12f));
        lastPeg = town.PictureLine(Terrace);
        Doors();
        Webs();
        knocks = town.AddStageLift(star);
        waysOut.Add(knocks);
        Arrivals();
        Night();
        Stage();
    }

    private void Distance()
    {
        var sky = town.Palette.Sky;
        town.Backdrop(new Vector3(0f, 0f, 34f));
        moon = town.Moon(new Vector3(9.1f, 3.3f, 10.6f), 1.45f, new Color(1f, 0.90f, 0.66f));
        town.Hills(new Vector3(2f, -2.0f, 13f), 46f, 4.0f, Color.Lerp(sky[2], sky[1], 0.35f), 4);
        town.Hills(new Vector3(-3f, -1.2f, 11f), 46f, 3.6f, Color.Lerp(sky[3], sky[2], 0.45f), 9);
        town.Hills(new Vector3(0f, -0.3f, 9f), 46f, 2.9f, Color.Lerp(town.Palette.Leaves, sky[3], 0.55f), 2, firs: true);
        town.Cloud(new Vector3(-8.9f, 2.3f, 11.5f), 3.8f, Color.Lerp(sky[1], sky[2], 0.2f));
        town.Cloud(new Vector3(11.6f, 2.9f, 10.2f), 3.0f, Color.Lerp(sky[1], sky[2], 0.4f));
        foreach (var (x, y) in ((float, float)[])[(-10.4f, 3.7f), (-8.2f, 4.2f), (-6.9f, 3.4f), (6.9f, 4.0f), (11.0f, 4.1f)])
            town.Star(new Vector3(x, y, 11.2f), 0.26f);
    }

    private void Ground()
    {
        var palette = town.Palette;
        // The floor consists of four pieces around the hole for the lift's shaft.
        foreach (var (name, low, high) in ((string, Vector2, Vector2)[])
            [("Square", new(-14f, -5.9f), new(14f, -3.35f - Shaft)),
                ("Square, left", new(-14f, -3.35f - Shaft), new(-Shaft, Shaft - 3.35f)),
                ("Square, right", new(Shaft, -3.35f - Shaft), new(14f, Shaft - 3.35f)),
                    ("Square, behind", new(-14f, Shaft - 3.35f), new(14f, -1f))])
            town.Floor(name, new Vector3(low.x, -3f, low.y), new Vector3(high.x, 0f, high.y), palette.Ground, walk: false);
        town.Floor("Terrace", new Vector3(-14f, -1f, 1.4f), new Vector3(14f, Terrace, 9f), palette.Ground, walk: false);
        town.Water(new Vector3(-14f, -1f, -1.1f), new Vector3(14f, -0.42f, 1.5f), 6);
        town.Walk("Square", -8.6f, -5.4f, 8.6f, -1.35f, 0f);
        town.Walk("Terrace", -9.5f, 1.75f, 8.6f, 3.9f, Terrace);

        star = town.Rosette(new Vector3(0f, 0f, -3.35f), 1.75f, palette.Path, palette.PathAccent);
        town.Paving(new Vector3(-8.2f, 0f, -3.95f), new Vector3(-1.95f, 0f, -2.45f), 0.36f, palette.Path, palette.PathAccent, 0.9f);
        town.Paving(new Vector3(1.95f, 0f, -3.95f), new Vector3(8.2f, 0f, -2.45f), 0.36f, palette.Path, palette.PathAccent, 0.9f);
        town.Paving(new Vector3(2.95f, 0f, -2.4f), new Vector3(4.25f, 0f, -1.02f), 0.34f, palette.Path, palette.PathAccent);
        town.Paving(new Vector3(-4.9f, 0f, -2.4f), new Vector3(-3.5f, 0f, -1.02f), 0.34f, palette.Path, palette.PathAccent);
        town.Paving(new Vector3(-9.5f, 0f, 2.0f) + Vector3.Up * Terrace, new Vector3(9.5f, Terrace, 3.9f), 0.38f, palette.Path,
            palette.PathAccent, 1.4f);

        foreach (var x in (float[])[-4.2f, 3.6f])
            town.Paving(new Vector3(x - 0.66f, Terrace, 1.42f), new Vector3(x + 0.66f, Terrace, 1.98f), 0.28f, palette.Path,
                palette.PathAccent);

        // The stone wall of the quay on the far side of the river.
        foreach (var (left, right) in ((float, float)[])[(-14f, -5.05f), (-3.35f, 2.75f), (4.45f, 14f)])
            town.Wall("Quay", new Vector3(left, -0.6f, 1.42f), new Vector3(right, -0.6f, 1.42f), Terrace + 0.62f, 0.12f);
    }

    private void Crossings()
    {
        town.Steps("Steps", new Vector3(3.6f, 0f, -1f), new Vector3(3.6f, Terrace, 0.1f), 1.5f, 4);
        town.Bridge("Upper bridge", new Vector3(3.6f, Terrace, 0.1f), new Vector3(3.6f, Terrace, 1.4f), 1.5f);
        town.Bridge("Lower bridge", new Vector3(-4.2f, Terrace, 1.4f), new Vector3(-4.2f, 0f, -1f), 1.5f);
        // A shortcut: the hero can jump over the river.
        town.Ring("Ring on the quay", new Vector3(1.3f, 0f, -2f), 0.45f, leads: Vector3.Forward).JumpsTo(
            town.Ring("Ring on the street", new Vector3(1.3f, Terrace, 2.3f), 0.45f, leads: Vector3.Back), height: 2.2f, speed: 5.5f);
        town.Walk("Foot of the steps", 3.15f, -1.35f, 4.05f, -1f, 0f);
        town.Walk("Head of the bridge", 3.15f, 1.4f, 4.05f, 1.75f, Terrace);
        town.Walk("Foot of the lower bridge", -4.65f, -1.35f, -3.75f, -1f, 0f);
        town.Walk("Head of the lower bridge", -4.65f, 1.4f, -3.75f, 1.75f, Terrace);
    }

    private void Town()
    {
        const float row = 4.9f;
        bakery = House("Bakery", new Vector3(-9.4f, Terrace, row), 8f, new Vector3(2.3f, 1.6f, 1.9f), 1);
        House("Inn", new Vector3(-6.5f, Terrace, row + 0.3f), 0f, new Vector3(2.6f, 2.3f, 2f), 0);
        smithy = House("Smithy", new Vector3(-3.6f, Terrace, row), -4f, new Vector3(2.1f, 1.5f, 1.8f), 2);
        hall = House("Town hall", new Vector3(-0.7f, Terrace, row + 0.5f), 0f, new Vector3(2.5f, 2.5f, 2f), 3);
        tailors = House("Tailor", new Vector3(2.3f, Terrace, row), 5f, new Vector3(2.2f, 1.7f, 1.8f), 1);
        bookshop = House("Bookshop", new Vector3(5.0f, Terrace, row + 0.2f), -3f, new Vector3(2.1f, 2.2f, 1.9f), 2);
        town.Smoke(new Vector3(-5.85f, Terrace + 3.85f, row + 0.7f));
        town.Smoke(new Vector3(2.85f, Terrace + 3.1f, row + 0.4f));
        mill = town.Mill("Mill", new Vector3(8.3f, Terrace, row + 0.2f), -8f, 1.15f, 0);
        foreach (var (x, size) in ((float, float)[])[(-11.2f, 1.5f), (-8.0f, 1.25f), (-5.0f, 1.2f), (-2.4f, 1.35f), (0.9f, 1.3f),
            (3.7f, 1.4f), (6.6f, 1.3f), (10.2f, 1.3f)])
            town.Fir(new Vector3(x, Terrace, 7.0f), size);
        town.Fir(new Vector3(-11.4f, Terrace, 4.6f), 1.3f);
        town.Fir(new Vector3(10.9f, Terrace, 4.4f), 1.2f);
        town.Fir(new Vector3(12.2f, Terrace, 5.4f), 1.5f);
        // The posts are high enough for the garlands between them to pass above the characters.
        float[] posts = [-7.9f, -2.0f, 1.6f, 6.4f];
        string[] notes = ["ToyA4", "ToyF4", "ToyG4", "ToyD5"];
        for (var i = 0; i < posts.Length; i++)
        {
            // Each lantern plays one of the first notes of the tune when it is hit.
            var post = new SceneObject($"Lantern {i + 1}") { Transform = { Position = new Vector3(posts[i], Terrace, 2f) } };
            town.Lantern(post.Transform.Position, 2.1f);
            town.Strikeable(post, Vector3.Up * 0.9f, new Vector3(0.7f, 1.8f, 0.7f), StrikeEffect2.HitSpark).Struck
                .Then(post.Voice(notes[i]).Play);
        }

        for (var i = 0; i + 1 < posts.Length; i++)
            town.Garland(new Vector3(posts[i], Terrace + 2.8f, 2f), new Vector3(posts[i + 1], Terrace + 2.8f, 2f), 0.24f);
        town.Bush(new Vector3(-5.1f, Terrace, 4.4f), 0.8f);
        town.Bush(new Vector3(0.9f, Terrace, 4.5f), 0.8f, town.Palette.Blossom);
        town.Bush(new Vector3(3.7f, Terrace, 4.4f), 0.75f);
    }

    private SceneObject House(string name, Vector3 at, float degrees, Vector3 size, int look)
    {
        var house = town.House(name, at, degrees, size, look);
        shutters.Add(town.Shutters(house, size, look));
        return house;
    }

    private void Square()
    {
        town.Tree(new Vector3(-9.6f, 0f, -2.2f), 1.15f, town.Palette.LeavesAccent);
        town.Tree(new Vector3(9.7f, 0f, -2.5f), 1.2f, Color.Lerp(town.Palette.LeavesAccent, town.Palette.Gold, 0.5f));
        town.Fir(new Vector3(-11.4f, 0f, -3.4f), 1.1f);
        town.Fir(new Vector3(11.6f, 0f, -3.6f), 1.2f);
        town.Lantern(new Vector3(2.4f, 0f, -1.6f));
        town.Lantern(new Vector3(-2.6f, 0f, -1.6f));
        town.Lantern(new Vector3(7.4f, 0f, -1.7f));
        town.Bush(new Vector3(-0.9f, 0f, -1.35f), 0.7f);
        town.Bush(new Vector3(0.2f, 0f, -1.3f), 0.85f, town.Palette.Blossom);
        town.Boat(new Vector3(-0.6f, -0.4f, 0.25f), 12f, 0.62f, Color.Lerp(town.Palette.Cloth, town.Palette.Path, 0.15f));
        town.Boat(new Vector3(8.6f, -0.4f, 0.1f), -14f, 0.5f, town.Palette.Path);
        town.Grass(new Vector3(-8.5f, 0f, -2.35f), new Vector3(-5.1f, 0f, -1.15f), 26);
        town.Grass(new Vector3(-3.3f, 0f, -1.9f), new Vector3(2.8f, 0f, -1.1f), 30);
        town.Grass(new Vector3(4.5f, 0f, -2.3f), new Vector3(9.5f, 0f, -1.1f), 36);
        town.Grass(new Vector3(2f, 0f, -5.3f), new Vector3(10.5f, 0f, -4.1f), 60);
        town.Grass(new Vector3(-10.5f, 0f, -5.3f), new Vector3(-2f, 0f, -4.6f), 50);
        town.Grass(new Vector3(-10f, Terrace, 3.95f), new Vector3(10f, Terrace, 4.3f), 60);
        // Adds grass between the bridges, but not at their ends.
        foreach (var (left, right) in ((float, float)[])[(-10f, -5.1f), (-3.3f, 2.7f), (4.5f, 10f)])
            town.Grass(new Vector3(left, Terrace, 1.6f), new Vector3(right, Terrace, 1.95f), (int)((right - left) * 3f));
        town.Flowers(new Vector3(8.2f, 0f, -4.4f), 0.8f, 16);
        town.Flowers(new Vector3(-3.1f, 0f, -4.6f), 0.6f, 10);
        town.Flowers(new Vector3(3.4f, 0f, -4.7f), 0.7f, 12);
    }

    /// <summary>Sets up the changes after each act: the time of day, and the characters who have come.</summary>
    private void Night()
    {
        night = new PassingNight(town, moon, River);
        (var giant, giantGreets) = town.SleepingGiant(new Vector3(3.65f, 1.1f, 7.7f));
        night.Brings("The meadow is over", [Variable.SpiderQueenDefeated.IsNot(0)], town.FromTheMeadow(River));
        night.Brings("He isn't alone any more", [Variable.SpiderQueenDefeated.IsNot(0)], LittleLamp.ComesLater(Cast.Companion()));
        night.Brings("The town is over", [Variable.PlagueDefeated.IsNot(0)],
            town.FromTheTown(new Vector3(6.1f, 0f, -1.75f), giant));
        var (rises, lifts) = town.Later("Mist", town.RiverMist(River));
        night.Brings("Mist in the small hours", [Variable.PlagueDefeated.IsNot(0), Variable.PhoneDefeatState.Is(0)], rises);
        night.Brings("Mist has gone", [Variable.PhoneDefeatState.IsNot(0)], lifts);
        night.Brings("It is later than six", [Variable.PlagueDefeated.IsNot(0)], town.ClockGoes(hall));
        foreach (var (act, isOver) in ((int, Variable)[])[(1, Variable.SpiderQueenDefeated), (2, Variable.PlagueDefeated)])
        {
            // The hero's costume gets a souvenir of each act: a pressed flower and a stamp.
            var dress = Machine.Part<PlayerAppearancePingable>(null, $"Keepsake {act}");
            night.Brings($"He keeps something of act {act}", [isOver.IsNot(0)], Order.Number(dress, act).After(2f));
        }

        var (walk, strollers) = town.EveningWalk(Terrace);
        night.Brings("An evening walk", [Variable.SpiderQueenDefeated.IsNot(0)], walk);
        night.Sleepers.AddRange(strollers);
        // In the last hour before sunrise, the shutters are closed and the bandstand is empty.
        var (shut, open) = town.Later("Closed shutters", [.. shutters]);
        night.Sleepers.Add((open, shut));
        night.Sleepers.AddRange(neighbours);
        night.Brings("The band sits in its stand", [], town.Later("Band", players));
        Vector3[] stones = new Vector3[8];
        for (var i = 0; i < stones.Length; i++)
        {
            var (sin, cos) = System.MathF.SinCos((i + 0.5f) * System.MathF.Tau / 8f);
            stones[i] = new Vector3(sin * 1.36f, -0.03f, cos * 1.36f - 3.35f);
        }

        town.PlayfulStones("Stones round the star", 0.27f, stones);
        Pot("Drum flower's pot", new Vector3(-8.5f, 0f, -4.3f), town.DrumFlower, town.Palette.Roofs[0], Variable.W01_L04_DrumFlower);
        Pot("Horn flower's pot", new Vector3(-4.9f, 0f, -4.4f), town.HornFlower, town.Palette.Roofs[1], Variable.W01_L04_ZuduruzevoFlower);

        void Pot(string name, Vector3 at, System.Func<Vector3, Color, SceneObject> flower, Color color, Variable hasPlayed)
        {
            var card = new Card { Fineness = 0.4f }.Paint(town.Palette.LeavesAccent).Cone(9, 0.18f, 0.27f, 0f, 0.34f)
                .Paint(town.Palette.Wood)
                .Cone(9, 0.23f, 0.23f, 0.34f, 0.35f);
            town.Solid(town.Place(name, card, at), new Vector3(-0.2f, 0f, -0.2f), new Vector3(0.2f, 0.4f, 0.2f));
            var grown = flower(at + Vector3.Up * 0.32f, color);
            grown.Transform.LocalScale = Vector3.One * 0.4f;
            night.Brings($"{name}: it has played", [hasPlayed.IsNot(0)], town.Later($"{name}: flower", grown).Come);
            // Plays the note of the musical flower in the pot when the hero comes near.
            var sings = Machine.Part<VariableActivatableRelay>(null, $"{name} sings", at);
            sings.conditions.conditions = [hasPlayed.IsNot(0)];
            new Signal(sings.onActivateSatisfied).Then(sings.Object.Voice("TentacleNote").Play);
            town.Area($"Near {name}", at - new Vector3(1.1f, 0f, 1.1f), at + new Vector3(1.1f, 2f, 1.1f)).Begins.Then(Order.Follow(sings));
        }
    }

    /// <summary>Sets up the doors. Those of the mill and the town hall lead to the acts; at the others, a voice answers.</summary>
    private void Doors()
    {
        var palette = town.Palette;
        hushes = Machine.Part<PingableRelay>(null, "The neighbours fall silent");
        Leads(Door("Mill door", mill, new Vector2(0f, -0.99f), palette.Roofs[0], "OBJECT_MILL"), SceneEntryPoint.W01_L01_E01,
            town.Entrance(SceneEntryPoint.W00_L00_E02, new Vector3(8.3f, Terrace, 3.8f), new Vector3(7.9f, Terrace, 2.6f)));
        Leads(Door("Town hall's door", hall, new Vector2(0.5625f, -1.09f), palette.Roofs[4 % palette.Roofs.Length],
            "OBJECT_TOWNHALL"),
            SceneEntryPoint.W02_L01_E01,
            town.Entrance(SceneEntryPoint.W00_L00_E03, new Vector3(-0.2f, Terrace, 3.8f), new Vector3(-0.2f, Terrace, 2.6f)),
            Variable.SpiderQueenDefeated);

        var baker = Door("Baker's door", bakery, new Vector2(0.5175f, -1.04f), palette.Roofs[2 % palette.Roofs.Length],
            "OBJECT_BAKER");
        string[] bread = ["SPEAK_BAKER_01", "SPEAK_BAKER_02", "SPEAK_BAKER_03", "SPEAK_BAKER_04"];
        Variable[] acts = [Variable.SpiderQueenDefeated, Variable.PlagueDefeated, Variable.PhoneDefeatState];
        for (var act = 0; act < bread.Length; act++)
        {
            // Each line requires that its act is completed and the next one isn't, so that the baker only speaks the line for the last
            // completed act.
            var over = act > 0 ? acts[act - 1].IsNot(0) : acts[0].Is(0);
            baker.Knocked.Then(town.If($"Bread {act}", act is 0 or 3 ? [over] : [over, acts[act].Is(0)], Replies(baker.Thing, bread[act]))
                .After(Pause));
        }

        var tailor = Door("Tailor's door", tailors, new Vector2(0.495f, -0.99f), palette.Roofs[2 % palette.Roofs.Length],
            "OBJECT_TAILOR");
        Answers(tailor.Knocked, "Tailor",
            town.If("The loose thread hangs", [Variable.PhoneDefeatState.IsNot(CurtainCall.Over)],
                Replies(tailor.Thing, "SPEAK_TAILOR_01")),
            town.If("The loose thread is gone", [Variable.PhoneDefeatState.Is(CurtainCall.Over)],
                Replies(tailor.Thing, "SPEAK_TAILOR_02")));
        var books = Door("Bookseller's door", bookshop, new Vector2(-0.4725f, -1.04f), palette.Roofs[3 % palette.Roofs.Length],
            "OBJECT_BOOKSELLER");
        Answers(books.Knocked, "Bookseller",
            town.If("The last page is missing", [Variable.PhoneDefeatState.Is(0)], Replies(books.Thing, "SPEAK_BOOKSELLER_01")),
            town.If("The last page is drawn", [Variable.PhoneDefeatState.IsNot(0)], Replies(books.Thing, "SPEAK_BOOKSELLER_02")));
    }

    /// <summary>
    /// Adds a door at which the hero can knock. The neighbour who is still speaking then stops, because his words would otherwise seem to
    /// come from this door.
    /// </summary>
    private (Signal Knocked, Moving Leaf, SceneObject Thing) Door(string name, SceneObject house, Vector2 place, Color color, string title)
    {
        var door = town.KnockDoor(name, house, place, color, title);
        new Signal(door.Thing.Get<Interactable>()!.onInteractStartAnimation).Then(Order.To(hushes));
        return door;
    }

    /// <summary>Makes a neighbour answer a knock, except while the whole town sleeps.</summary>
    private void Answers(Signal knocked, string who, params Order[] answers)
    {
        var awake = Machine.Part<PingableRelay>(null, $"{who} is awake");
        knocked.Then(Order.To(awake).After(Pause));
        new Signal(awake.targets).Then(answers);
        neighbours.Add((Order.Switch(awake, true), Order.Switch(awake, false)));
    }

    /// <summary>Creates an order that makes a neighbour say a line until the hero knocks again.</summary>
    private Order Replies(SceneObject door, string line)
    {
        var says = door.Says(line);
        new Signal(hushes.targets).Then(says.Undone);
        return says;
    }

    /// <summary>Sets up the blacksmith's door, whose cobweb falls down when the hero knocks; nobody answers.</summary>
    private void Webs()
    {
        var door = Door("Blacksmith's door", smithy, new Vector2(-0.4725f, -0.99f),
            town.Palette.Roofs[3 % town.Palette.Roofs.Length],
            "OBJECT_BLACKSMITH");
        var web = town.Place("Web on the door", new Card { Fineness = 0.4f }.Cobweb(new Vector2(0.8f, 0.95f)), new Vector3(0f, 0f, -0.1f),
            0f,
            door.Thing.Transform);
        var falls = new Moving(web, Vector3.Down * 0.9f, new Vector3(70f, 0f, 0f), 0.6f);
        var use = door.Thing.Get<UsePingable>()!;
        door.Knocked.Then(falls.Open.After(0.5f), web.Voice("HitWeb").Play.After(0.5f), Order.Switch(use, false).After(0.6f));
        var hung = Machine.Part<GeometrySquareWebsFixer>(null, "Has anybody knocked?");
        hung.doorKnockInteraction = door.Thing.Get<UseableRelay>();
        new Signal(hung.enable).Then(falls.Jump(1f));
    }

    /// <summary>
    /// Makes a door take the hero to a level when he knocks. If the given act isn't completed yet, a voice tells him to wait.
    /// </summary>
    /// <param name="comesHome">Raised when the hero comes back through this door, which then closes behind him.</param>
    private void Leads((Signal Knocked, Moving Leaf, SceneObject Thing) door, SceneEntryPoint to, Signal comesHome, Variable? once = null)
    {
        waysOut.Add(door.Thing.Get<UsePingable>()!);
        comesHome.Then(door.Leaf.Close.After(0.5f));
        var name = door.Thing.Name;
        var bars = Machine.Part<BlackBarsPingable>(door.Thing.Transform, name + " bars");
        var holds = Machine.Part<PlayerStatePingable>(door.Thing.Transform, name + " holds him");
        var leads = Machine.Part<ChangeLevelPingable>(door.Thing.Transform, name + " leads on");
        leads.entryPoint = to;
        Order[] goes = [Order.Switch(bars, true), Order.Switch(holds, true), door.Leaf.Open, Order.Switch(holds, false).After(0.9f),
            Order.To(leads).After(0.92f)];
        if (once is { } act)
        {
            door.Knocked.Then(town.If(name + " opens", [act.IsNot(0)], goes).After(0.7f));
            door.Knocked.Then(town.If(name + " stays shut", [act.Is(0)], Replies(door.Thing, "SPEAK_DOOR_01")).After(Pause));
        }
        else
        {
            door.Knocked.Then(town.If(name + " opens", [], goes).After(0.7f));
        }
    }

    private void Arrivals()
    {
        var mill = town.Objective("OBJECTIVE_W00_MILL", 5);
        var hall = town.Objective("OBJECTIVE_W00_TOWNHALL", 20);
        var below = town.Objective("OBJECTIVE_W00_STAR", 40);
        var arrives = town.Entrance(SceneEntryPoint.W00_L00_E01, new Vector3(0f, 0f, -5.1f), new Vector3(0f, 0f, -5.2f));

        // The prompter whispers the next objective when the hero enters the square or comes near the prompter's box.
        town.PromptersBox(new Vector3(0f, 0f, -6.3f));
        var box = town.Area("Near the prompter", new Vector3(-1.1f, 0f, -5.6f), new Vector3(1.1f, 2f, -4.8f));
        var comes = Machine.Part<LevelStartRelay>(null, "Somebody comes in");
        Order[] whispers =
        [
            town.If("To the mill", [Variable.SpiderQueenDefeated.Is(0)], mill),
            town.If("To the town hall", [Variable.SpiderQueenDefeated.IsNot(0), Variable.PlagueDefeated.Is(0)], hall),
            town.If("To the star", [Variable.PlagueDefeated.IsNot(0), Variable.PhoneDefeatState.Is(0)], below),
        ];
        foreach (var whisper in whispers)
        {
            box.Begins.Then(whisper);
            new Signal(comes.onStart).Then(whisper.After(4f));
        }

        var back = new SceneObject("Way back into the attic") { Transform = { Position = new Vector3(0f, 0f, -5.9f) } };
        var used = back.Add<UseableRelay>();
        used.useType = UseType.Interact;
        Starters.Reach(back, new Vector3(0f, 0f, 0.6f), "EMPTY", "ACTION_EXITLEVEL");
        var wayBack = back.Add<UsePingable>();
        wayBack.useable = used;
        waysOut.Add(wayBack);
        var down = Machine.Part<SceneLoaderPingable>(back.Transform, "Down the prompter's box");
        down.saveMode = SceneLoaderPingable.SaveMode.SaveAndWrite;
        down.fadeSettings = down.Object.FadesToBlack(1f);
        (down.sceneLoad.mode, down.sceneLoad.entryPoint) = (SplashScreenSceneLoad.SplashScreenSceneLoadMode.EntryPoint,
            SceneEntryPoint.W00_L01_E02);
        // The exit to the attic is disabled for a moment after its use, so that a second press of the button has no effect.
        new Signal(used.activations).Then(Order.Switch(wayBack, false), Order.To(down).After(0.5f), Order.Switch(wayBack, true).After(1f));
        // After an arrival, the exit to the attic and the lift are disabled for a few seconds, because the player may still press buttons
        // while the curtain opens.
        comesUp = Machine.Part<VariablePingableRelay>(null, "He has just come up");
        comesUp.conditions.conditions = [Variable.PhoneDefeatState.IsNot(1), Variable.PhoneDefeatState.IsNot(2)];
        foreach (var near in (UsePingable[])[wayBack, knocks])
            new Signal(comesUp.onPingSatisfied).Then(Order.Switch(near, false), Order.Switch(near, true).After(Settles));
        arrives.Then(Order.Reset(comesUp), Order.To(comesUp));
    }

    /// <summary>Adds the curtain, the footlights and the game's name.</summary>
    private void Stage()
    {
        town.Footlights(new Vector3(0f, 0f, -5.9f), 52f);
        // Curtains that never open, at the sides of wide screens.
        foreach (var side in (float[])[-1f, 1f])
        {
            town.Curtain(new Vector3(side * 26f, 0f, -4.75f), side, 13f);
            town.Floor("Apron", new Vector3(side * 20f - 6f, -3f, -5.9f), new Vector3(side * 20f + 6f, 0f, -4.5f), town.Palette.Ground,
                walk: false);
        }

        // Adds one lamp that lights the hero in front of the curtain, and three that light the game's name.
        town.Light.Lamp(new Vector3(0f, 2.2f, -6.6f), 4.2f, town.Palette.Lamp, 1.1f);
        foreach (var x in (float[])[-5f, 0f, 5f]) town.Light.Lamp(new Vector3(x, 11f, -8.6f), 7.5f, new Color(1f, 0.86f, 0.62f), 1.1f);

        var hero = Cast.Hero();
        hero.Object.Transform.SetPlacement(new Vector3(0f, 0f, -5.1f), Quaternion.Euler(0f, 180f, 0f));
        // The view reaches high enough to show the houses while the hero stands at the footlights.
        var opening = town.Eye(hero, 5.4f, new Vector3(-3.2f, 0f, 1.4f), new Vector3(3.2f, 0f, 4.6f), margin: 0.74f).Object.Add<Opening>();
        (opening.left, opening.right) = (town.Curtain(new Vector3(-13f, 0f, -4.75f), -1f, 13f),
            town.Curtain(new Vector3(13f, 0f, -4.75f), 1f, 13f));
        opening.title = town.Name("VIMBREL", new Vector3(0f, 11f, -5.3f), 2.05f, 28f);
        opening.rings = opening.Object.Add<AudioSource>();
        (opening.rings.Clip, opening.rings.Group) = (Sounds.Curtain[0], Mixing.Foes);

        // Plays the opening scene only once per game.
        var once = Machine.Part<PingSelf>(null, "First evening");
        new Signal(once.pingThis).Then(Order.To(opening));

        // The photograph from the attic flies over the roofs to the mill's door, to show the hero where to go.
        var way = Ways.Line("Over the roofs", (new(-11f, 7.2f, 5.6f), new(-3f, 0f, 0f)), (new(0f, 7.4f, 5.4f), new(-3f, 0.6f, 0f)),
            (new(8.2f, 1.3f, 3.75f), new(-0.6f, 2.4f, 0f)));
        new Signal(once.pingThis).Then(System.Array.ConvertAll(town.Drifting("Runaway", CollectibleType.RuziPlay, way, 4.6f).Drifts,
            static order => order.After(3.2f)));
        var call = new CurtainCall(town, Terrace);
        // The orders that block all exits. They also cancel the delayed orders of an earlier arrival, which would unblock an exit before
        // the hero has bowed.
        Order[] shuts = [Order.Reset(comesUp), .. waysOut.ConvertAll(static way => Order.Switch(way, false))],
            opens = [.. waysOut.ConvertAll(static way => Order.Switch(way, true).After(Settles))];
        call.Prepare(lastPeg, night, band, giantGreets, shuts);
        town.MorningAfterCall(call, opening, night, band, opens);
    }
}
