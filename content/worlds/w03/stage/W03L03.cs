using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

namespace Vimbrel.Content.W03;

/// <summary>The last stage, with five bars of a xylophone. The tune shows where the next tooth will fall.</summary>
public sealed class W03L03() : Level(Palette.Hollow with { Lamp = HollowParts.Warm, Window = HollowParts.Warm })
{
    private const float Gap = 2.2f;

    /// <summary>The notes of the tune, as numbers of the xylophone's bars, counted from the left.</summary>
    internal static readonly int[] Tune = [3, 1, 2, 5, 4];

    private static readonly string[] Notes = ["ToyF4", "ToyG4", "ToyA4", "ToyC5", "ToyD5"];

    /// <summary>Start of each line in the second verse of the toad's song, in seconds after the start of the verse.</summary>
    private static readonly float[] Lines = [0f, 4.5f, 8.25f, 12f];

    /// <summary>Colour of the stage's boards, which are the only warm floor in the hollow.</summary>
    private static readonly Color Planks = new(0.80f, 0.56f, 0.48f);

    private Scenery stage = null!;
    private Band band = null!;
    private Moving[] glows = [];
    private Order[] listen = [];

    public override string Name => "W03_L03";

    protected override void Build(Scenery scenery)
    {
        (stage, band) = (scenery, Sounds.LastStage.MakeMood("LastStage", Stem.Melody));
        listen = stage.Objective("OBJECTIVE_W03_03", 43, spokenAfter: 1f);
        Ground();
        stage.Ride(band);
        var bars = Bars();
        var toad = stage.Toad("Toad", new Vector3(0f, 0f, 3.6f));
        Song(toad, new ToadFight(stage, toad, band).Begin(), bars);
        Doors();

        var hero = Cast.Hero();
        hero.Object.Transform.SetPlacement(new Vector3(StageRide.Begins - 4f, 0f, 0f), Quaternion.Euler(0f, 90f, 0f));
        Cast.Companion().Transform.Position = new Vector3(StageRide.Begins - 5f, 0f, 0.6f);
        stage.Eye(hero, 5.8f);
        stage.View("On the stage", new Vector3(-10.9f, -1f, -4f), new Vector3(11f, 3f, 9f), new Vector3(0f, 0f, 1f), 6.8f);
        stage.MoonlitNight(hero, 0.26f);

        // Three knocks announce the start of a play, as in theatres.
        var knocks = new SceneObject("Three knocks").Speaker("Knocks", Sounds.Of("Knock"));
        knocks.Object.Add<PlayAudioOnStart>().audioSource = knocks;
    }

    internal static Vector3 Bar(int number) => new((number - 3) * Gap, 0f, 0f);

    /// <summary>Adds the stage below the child's bed: boards, footlights and warm light.</summary>
    private void Ground()
    {
        var palette = stage.Palette;
        stage.Floor("Stage", new Vector3(-11f, -3f, -4f), new Vector3(11f, 0f, 6f), Color.Lerp(palette.Wood, palette.Path, 0.45f),
            walk: false).MadeOf(SubstanceType.Wood);
        stage.Walk("Stage", -11.2f, -3.6f, 10.4f, 5.4f, 0f);
        stage.Walk("Below the fringe", -10.2f, 5f, 9.8f, 8f, 0f);
        var cans = new Card { Fineness = 1f };
        for (var i = 0; i < 6; i++)
            cans.Paint(palette.Gold).At(-9f + i * 3.6f, 0f, -3.75f).Cone(8, 0.26f, 0.2f, 0f, 0.22f).Shine(HollowParts.Warm)
                .Cone(8, 0.17f, 0.17f, 0.22f, 0.24f)
                .At(0f, 0f, 0f);
        stage.Place("Footlights", cans, Vector3.Zero);
        stage.Pit();
        var chance = Scenery.ChanceOf("Boards of the stage", Vector3.Zero);
        var boards = new Card { Fineness = 0.6f };
        for (var x = -10.9f; x < 10.8f; x += 1.09f)
            for (var z = -3.9f; z < 5.8f;)
            {
                var far = Math.Min(5.9f, z + chance.Range(2.6f, 5f));
                boards.Paint(Color.Lerp(Planks, palette.Wood, 0.5f * chance.Value))
                    .Box(new Vector3(x, 0f, z), new Vector3(x + 1.05f, 0.01f, far - 0.04f));
                z = far;
            }

        stage.Place("Boards", boards, Vector3.Zero);
        for (var i = 0; i < 6; i++) stage.Light.Lamp(new Vector3(-9f + i * 3.6f, 0.4f, -3.4f), 4.8f, HollowParts.Warm, 1f);
        foreach (var x in (float[])[-3.4f, 0f, 3.4f]) stage.Light.Lamp(new Vector3(x, 3f, 0.6f), 6f, HollowParts.Warm, 0.5f);
        stage.Light.Lamp(new Vector3(0f, 0.3f, 5.8f), 6f, new Color(1f, 0.92f, 0.7f), 0.6f);
    }

    /// <summary>
    /// Adds the five xylophone bars. A bar lights up when its note sounds, which is 1.5 seconds after the event that makes a tooth fall
    /// onto the bar.
    /// </summary>
    private Target[] Bars()
    {
        Color[] colors = [new(0.28f, 0.46f, 0.82f), new(0.86f, 0.26f, 0.24f), new(0.93f, 0.70f, 0.28f), new(0.30f, 0.68f, 0.46f),
            new(0.94f, 0.92f, 0.90f)];
        stage.Place("Frame of the bars", new Card { Fineness = 0.5f }.Paint(Color.Lerp(stage.Palette.Wood, stage.Palette.Gold, 0.25f))
            .Beam(new Vector3(-5.7f, 0.01f, 1.2f), new Vector3(5.7f, 0.01f, 0.8f), 0.16f)
                .Beam(new Vector3(-5.7f, 0.01f, -1.2f), new Vector3(5.7f, 0.01f, -0.8f), 0.16f)
            .Block(-5.7f, -0.02f, 0f, 0.3f, 0.1f, 2.9f).Block(5.7f, -0.02f, 0f, 0.3f, 0.1f, 2.1f), Vector3.Zero);
        var bars = new Target[colors.Length];
        glows = new Moving[colors.Length];
        for (var i = 0; i < colors.Length; i++)
        {
            var size = new Vector3(1f, 0f, 1.45f - i * 0.1f);
            var card = new Card { Fineness = 0.5f }.Paint(colors[i]).Box(-size, size with { y = 0.06f }).Paint(stage.Palette.Stone);
            foreach (var side in (float[])[-1f, 1f]) card.At(0f, 0f, side * (size.z - 0.2f)).Cone(8, 0.09f, 0.09f, 0.06f, 0.1f);
            // A lighter edge, where the xylophone bar is worn.
            card.At(0f, 0f, 0f).Paint(Color.Lerp(colors[i], Color.White, 0.35f)).Box(new Vector3(-0.92f, 0.06f, -size.z + 0.08f),
                new Vector3(-0.76f, 0.064f, size.z - 0.08f));
            var bar = stage.Place($"Bar {i + 1}", card, Bar(i + 1));
            bars[i] = stage.Strikeable(bar, new Vector3(0f, 0.6f, 0f), new Vector3(1.7f, 1.2f, 1.6f), StrikeEffect2.HitSpark);
            var light = new Card { Fineness = 0.5f }.Shine(Color.Lerp(colors[i], Color.White, 0.55f))
                .Box(-size * 0.86f, size with { x = 0.86f, y = 0.02f });
            glows[i] = new Moving(stage.Place($"Glow {i + 1}", light, Bar(i + 1) + Vector3.Down * 0.5f), Vector3.Up * 0.56f, there: 0.03f);
            // The light of a xylophone bar is switched off before the bar can be hit again. Otherwise, this delayed order would also end
            // the light of the next hit.
            bars[i].Struck.Then(glows[i].Open, glows[i].Close.After(0.22f), bar.Voice(Notes[i]).Play);
        }

        var notes = Machine.Part<CycleRelayPingable>(null, "Notes");
        notes.targets = Array.ConvertAll(Tune, static _ => new BehaviourTriggerCollection());
        for (var i = 0; i < Tune.Length; i++)
            new Signal(notes.targets[i]).Then(glows[Tune[i] - 1].Open.After(1.5f), glows[Tune[i] - 1].Close.After(1.9f));
        On("Note", DialogueEvent.ToothFall, true).Signal.Then(Order.To(notes));
        On("First note", DialogueEvent.FearofLossEvent, true).Signal.Then(Order.Number(notes, 0));
        return bars;
    }

    /// <summary>Sets up the song after the fight. The player joins in by hitting any five xylophone bars.</summary>
    private void Song(Creep toad, Signal isBeaten, Target[] bars)
    {
        const string line = "SPEAK_TOAD_02";
        const float speaks = 3.1f;
        isBeaten.Then(Order.To(toad.Tell(CreepAction.Land)).After(2.4f), Order.To(toad.Tell(CreepAction.Talk)).After(2.5f),
            toad.Object.Says(line, isSaved: true).After(speaks), listen[0]);
        // Hits on the bars count only after the toad's line. Otherwise, the song of a quick player would interrupt the line.
        var struck = Machine.Part<PingableRelay>(null, "A bar is struck");
        struck.transmit = false;
        isBeaten.Then(Order.Switch(struck, true).After(speaks + Speech.LengthOf(line)));
        foreach (var bar in bars) bar.Struck.Then(Order.To(struck));
        var played = stage.Count("Five notes", new Signal(struck.targets), 5)[0];
        Hums(toad, isBeaten, played);
        played.Then(Order.Switch(struck, false), Order.To(toad.Tell(CreepAction.Sing)),
            toad.Object.GetInChildren<SkinnedRenderer>()!.SingsAlong(Sounds.LastStage.Stems[(int)Stem.Melody]));

        var fringe = stage.Place("Fringe", Fringe(), new Vector3(0f, 0f, 6.1f));
        Barriers.Shut(fringe, new Vector3(0f, 1.5f, 0f), new Vector3(22f, 3f, 0.3f));
        var rises = new Moving(fringe, Vector3.Up * 5f, there: 4f);

        var fingers = new Moving(stage.Place("Small fingers", Fingers(), new Vector3(0f, -1.4f, -0.1f), 0f, fringe.Transform),
            new Vector3(0f, 1.4f, -0.24f), there: 0.9f);

        // The second verse of the song starts with one of the next bars of the music, after the toad has taken a breath. Six of eight bars
        // have one of these two events. The last line comes with the morning light.
        var (waits, verse) = On("Second verse", DialogueEvent.ToothFall, false);
        waits.additionalEvents = [DialogueEvent.FearofLossEvent];
        played.Then(Order.Switch(waits, true).After(0.8f));
        verse.Then(Order.Switch(waits, false)).Opens(fingers, Lines[2] - 1.6f).Opens(rises, Lines[2])
            .Then(Array.ConvertAll(Morning(), static order => order.After(Lines[2])))
            .Then(stage.Checkpoint("Morning", new Vector3(0f, 0f, 2f), default, 0f).After(Lines[3] + 1f));
        for (var i = 0; i < Lines.Length; i++)
            verse.Then(toad.Object.Says($"SONG_W3L03_FEAROFLOSS_ENCOUNTER02_INTROSONG_0{i + 1}").After(Lines[i]));
        stage.Photograph(CollectibleType.Marriage, new Vector3(2.6f, 0f, 4f), rises.Opened);
        rises.Opened.Then(stage.Objective("OBJECTIVE_W00_LIGHT", 44, spokenAfter: 6f));
    }

    /// <summary>
    /// Makes the toad hum the tune while the xylophone bars light up, and then look at the hero, until the player joins in.
    /// </summary>
    private void Hums(Creep toad, Signal isBeaten, Signal played)
    {
        const float note = 0.5f;
        var (waits, hums) = On("He hums, and waits", DialogueEvent.FearofLossStomp, false);
        // Makes the toad hum some seconds after the fight. If the player has already joined in by then, the toad is singing and must not
        // hum.
        var begins = Machine.Part<PingableRelay>(null, "Nobody has played along yet");
        new Signal(begins.targets).Then(Order.Switch(waits, true)).Then(stage.Objective("OBJECTIVE_W03_SONG", 43));
        isBeaten.Then(Order.To(begins).After(8f));
        var tune = toad.Object.Voice("ToadHums");
        hums.Then(tune.Play);
        for (var i = 0; i < Tune.Length; i++)
            hums.Then(glows[Tune[i] - 1].Open.After(i * note), glows[Tune[i] - 1].Close.After(i * note + 0.35f));

        FaceTargetPingable knight = Turn("He looks at the knight"), hall = Turn("He looks at the hall");
        knight.includePlayerInTargets = true;
        hall.targets = [new SceneObject("Hall") { Transform = { Position = new Vector3(0f, 0f, -30f) } }.Transform];
        hums.Then(Order.Switch(knight, true).After(Tune.Length * note + 0.6f));
        played.Then(tune.Stop, Order.Switch(begins, false), Order.Switch(waits, false), Order.Switch(knight, false),
            Order.Switch(hall, true), Order.Switch(hall, false).After(1.5f));

        FaceTargetPingable Turn(string name)
        {
            var turn = Machine.Part<FaceTargetPingable>(toad.Transform, name);
            turn.controlledTransform = toad.Get<CreepMovement>()!.model;
            turn.speed = 90f;
            turn.lockX = true;
            turn.lockZ = true;
            return turn;
        }
    }

    /// <summary>
    /// Adds the child's room behind the fringe at the back of the stage. Returns the orders that let the morning light in.
    /// </summary>
    private Order[] Morning()
    {
        var sun = new Color(0.80f, 0.60f, 0.32f);
        stage.Floor("Child's room", new Vector3(-11f, -3f, 6f), new Vector3(11f, 0f, 22f), new Color(1f, 0.78f, 0.48f), walk: false);
        // A line of light is visible below the fringe at the back of the stage from the start.
        var shine = new Card { Fineness = 2f }.Shine(sun).Box(new Vector3(-11f, -0.5f, 6f), new Vector3(11f, 0.01f, 6.6f));
        // Sunlight on the floor, as through a window with four panes.
        foreach (var x in (float[])[-5.2f, 0.2f])
            foreach (var z in (float[])[6.8f, 9.4f])
                shine.Side(new Vector3(x, 0.01f, z), new Vector3(x + 0.8f, 0.01f, z + 2.3f), new Vector3(x + 5.8f, 0.01f, z + 2.3f),
                    new Vector3(x + 5f, 0.01f, z));
        stage.Place("Sunshine", shine, Vector3.Zero);

        var lamp = new SceneObject("Morning sun") { Transform = { Position = new Vector3(0f, 0.5f, 7.5f) } }.Add<NightLamp>();
        (lamp.radius, lamp.isLit) = (19f, false);
        lamp.rays = Rays.Around(lamp.Transform, Vector3.Zero, 12f, sun with { a = 0.8f });
        var shines = lamp.Object.Add<EnablePingable>();
        shines.target = lamp;
        return [Order.Switch(shines, true), .. stage.Hour("Morning comes", stage.Palette, Palette.Meadow, 5f)];
    }

    /// <summary>Returns the mesh of a child's fingers, which lift the fringe at the back of the stage from outside.</summary>
    private static Card Fingers()
    {
        // These colours are brighter than normal, because the sun shines on the fingers.
        Color skin = new(1.5f, 1.16f, 0.94f), shade = new(1.3f, 0.92f, 0.74f), nail = new(1.6f, 1.4f, 1.24f);
        var card = new Card { Fineness = 0.5f };
        foreach (var side in (float[])[-1f, 1f])
            for (var i = 0; i < 4; i++)
            {
                const float half = 0.15f;
                var (x, tip) = (side * (1.3f + i * 0.36f), i is 1 or 2 ? 1.05f : 0.9f);
                card.At(x, 0f, 0f).Paint(Color.Lerp(skin, shade, i % 2 * 0.4f))
                    .Cutout(0.1f, new(-half, 0.1f), new(-half, tip), new(half, tip), new(half, 0.1f))
                    .At(x, tip, 0f).Cutout(0.1f, RoundCards.Disc(14, half)).Paint(nail).At(x, tip, -0.02f)
                    .Cutout(0.01f, RoundCards.Disc(10, half * 0.6f));
            }

        return card.At(0f, 0f, 0f);
    }

    private Card Fringe()
    {
        var card = new Card { Fineness = 0.8f };
        BelowTheBed.Quilt(card, stage.Palette, -11f, 11f, 0.45f, 6f);
        return card;
    }

    internal static (DialogueEventRelayPingable Relay, Signal Signal) On(string name, DialogueEvent moment, bool isOn)
    {
        var relay = Machine.Part<DialogueEventRelayPingable>(null, name);
        (relay.targetDialogueEvent, relay.transmit) = (moment, isOn);
        return (relay, new Signal(relay.activations));
    }

    private void Doors()
    {
        // The xylophone bars that carry the hero stay at the stage after the first ride. When he returns later, he can't ride again, so he
        // is moved directly onto the stage.
        var dark = Machine.Part<ScreenFadePingable>(null, "Past the ride");
        var there = Machine.Part<PlayerWarpPingable>(null, "On the stage again", new Vector3(-7.6f, 0f, 0f));
        there.warpCamera = true;
        // Prevents the hero from moving while the screen fades. If he left the level during the fade, he would be moved to the stage on his
        // next visit.
        var holds = Machine.Part<PlayerStatePingable>(null, "Taken past the ride");
        stage.Entrance(SceneEntryPoint.W03_L03_E01, new Vector3(StageRide.Begins - 6.8f, 0f, 0f),
            new Vector3(StageRide.Begins - 4f, 0f, 0f)).Then(listen)
            .Then(stage.If("He knows the ride", [Variable.PhoneDefeatState.IsNot(0)], Order.Switch(holds, true), Order.Switch(dark, true),
                Order.To(there).After(1f), Order.Switch(dark, false).After(1.3f), Order.Switch(holds, false).After(1.3f)));
        stage.Exit("To the bridge", new Vector3(StageRide.Begins - 9f, -1f, -2f), new Vector3(StageRide.Begins - 7.7f, 2f, 2f),
            SceneEntryPoint.W03_L02_E02);
        stage.Checkpoint("Before the ride", new Vector3(StageRide.Begins - 3f, 0f, 0f), new Vector3(4f, 1.6f, 1f));
        stage.Checkpoint("At the stage", new Vector3(-9.6f, 0f, 0f), new Vector3(11f, 1.6f, 1.2f));
        var won = Machine.Part<VariablePingable>(null, "He has sung");
        won.variable = Variable.PhoneDefeatState;
        stage.Exit("Into the morning", new Vector3(-11f, -1f, 7.2f), new Vector3(11f, 2f, 8.6f), SceneEntryPoint.W00_L00_E04).Begins
            .Then(stage.If("Nobody has bowed yet", [Variable.PhoneDefeatState.Is(0)], Order.Number(won, 1)));
    }
}
