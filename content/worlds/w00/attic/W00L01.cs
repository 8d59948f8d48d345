using System;
using Engine;
using QuenbyCore.Identifiable;
using static ObjectiveData;

namespace Vimbrel.Content.W00;

/// <summary>
/// The attic, the game's first room. The hero leaves his box, climbs over a trunk and enters the toy theatre from behind.
/// </summary>
public sealed class W00L01() : Level(Night)
{
    /// <summary>Blue and dusty colours. Only the lamp, the moon and the gap in the curtain are warm.</summary>
    private static readonly Palette Night = Palette.Dusk with
    {
        Daylight = 0.55f,
        Underfoot = SubstanceType.Wood,
        Ground = new Color(0.40f, 0.38f, 0.46f),
        Path = new Color(0.66f, 0.56f, 0.50f),
        Wood = new Color(0.42f, 0.32f, 0.32f),
    };

    /// <summary>Height of the trunk in metres.</summary>
    private const float Lid = 2f;

    /// <summary>Seconds after which players who haven't found the cranks behind the theatre get a hint.</summary>
    private const float Patience = 30f;

    private Scenery attic = null!;
    private Transform actor = null!;

    public override string Name => "W00_L01";

    protected override void Build(Scenery scenery)
    {
        attic = scenery;
        Room();
        Box();
        Book();
        Theatre(Trunk());
        Arrivals();

        var hero = Cast.Hero();
        hero.Object.Transform.SetPlacement(new Vector3(2.6f, 0f, 5f), Quaternion.Euler(0f, 90f, 0f));
        attic.Eye(hero, 4.8f, front: 2.6f);
        attic.HandColoured();
        attic.Miniature(4.8f, 6.6f);
        // The magic lantern stands at the front edge of the book, so that it doesn't hide the position where the crank's knob belongs.
        attic.MagicLantern(new Vector3(28.9f, 0.3f, 2.95f), new Vector3(28.9f, 2.3f, 6f));
        attic.ToyCamera(actor, new Vector3(-1.3f, 0f, 0.1f));
        Sounds.Title.MakeMood("Attic", Stem.Colour).Let(Stem.Strings, 1f);
    }

    private void Room()
    {
        attic.Floor("Floor", new Vector3(0f, -1f, 1.5f), new Vector3(13.5f, 0f, 8.3f), Night.Ground);
        attic.Boards(new Vector3(-16f, 0f, -7f), new Vector3(44f, 0f, 8.7f));
        attic.Rafters(new Vector3(-16f, 0f, 8.6f), 60f, 13f);
        attic.AtticDoor(new Vector3(10f, 0f, 8.4f), 5.6f);
        attic.RoundWindow(new Vector3(16.6f, 6.1f, 8.3f), 1.5f);
        attic.Light.Lamp(new Vector3(16.6f, 5f, 4.5f), 6f, new Color(0.62f, 0.74f, 1f), 0.9f);
        attic.Rug(new Vector3(8.9f, 0f, -1.3f), new Vector2(4.7f, 2.5f));
        attic.EmptyAlbum(new Vector3(10f, 0f, 0.2f), -6f);
        attic.RedThread(new(13.6f, 0.18f), new(14.6f, -0.4f), new(16.4f, 0.3f), new(18.2f, -0.3f), new(19.9f, 0.5f), new(20.6f, 2.2f),
            new(21.9f, 3.1f), new(22.6f, 4.4f), new(23f, 5.9f));
        attic.Scissors(new Vector3(2.2f, 0f, -2f), 62f);
        attic.CuttingSheet(new Vector3(26.4f, 0f, -3.3f), -5f);
        attic.Luggage(new Vector3(-3.6f, 0f, 6.2f));
        attic.Moonbeam(new Vector3(16.6f, 6.1f, 8f), new Vector3(15.6f, 0f, -2.4f), 1.9f);
        attic.Kite(new Vector3(3.2f, 4.9f, 8.3f));
    }

    /// <summary>
    /// Builds the box in which the game starts. A crank opens its lid, which sinks again if the player lets go too early.
    /// </summary>
    private void Box()
    {
        attic.BoxBottom(new Vector3(0.1f, 0f, 1.6f), new Vector3(6.6f, 0f, 7.4f));
        attic.CartonWall("Back of the box", new Vector3(0.1f, 0f, 7.4f), new Vector3(6.6f, 0f, 7.4f), 2.3f);
        attic.CartonWall("Side of the box", new Vector3(0.1f, 0f, 1.6f), new Vector3(0.1f, 0f, 7.4f), 2.3f);
        attic.CartonWall("Front of the box", new Vector3(0.1f, 0f, 1.6f), new Vector3(6.6f, 0f, 1.6f), 0.5f);

        attic.Drawings(new Vector3(0.2f, 0f, 7.26f));
        attic.Tissue(new Vector3(2.5f, 0.09f, 4.7f), 1.3f);

        var panel = new Card { Fineness = 0.6f }.Paint(new Color(0.78f, 0.62f, 0.44f))
            .Box(new Vector3(-0.07f, 0f, -2.8f), new Vector3(0.07f, 2.3f, 2.8f));
        panel.Paint(new Color(0.86f, 0.78f, 0.60f)).Box(new Vector3(-0.09f, 0.9f, -2.82f), new Vector3(0.09f, 1.2f, 2.82f));
        var shut = attic.Place("Lid", panel, new Vector3(6.65f, 0f, 4.5f));
        Barriers.Shut(shut, new Vector3(0f, 1.1f, 0f), new Vector3(0.3f, 2.2f, 5.8f));
        var lid = new Moving(shut, Vector3.Up * 2.15f, there: 2f, back: 3f);
        attic.Crank("Crank", new Vector3(5.4f, 0f, 6.7f)).Raises(lid);
        lid.Opened.Then(attic.Objective("OBJECTIVE_W00_BOOK", 2, spokenAfter: 15f)).Then(attic.SomebodyPasses(new Vector3(10f, 0f, 8.4f)));
    }

    /// <summary>Adds a book that the hero pushes onto a dashed square, to climb from there onto the trunk.</summary>
    private void Book()
    {
        var size = new Vector3(2f, 1f, 2f);
        var card = AtticThings.Book(attic, Color.Lerp(Night.Water, Night.Cloth, 0.25f), size).Lower(0.5f);
        var book = attic.Pushable("Book", card, new Vector3(8.5f, 0f, 5f), size, "OBJECT_BOOK", BlockWays.Crosswise);
        attic.CrayonSquare(new Vector3(11.5f, 0f, 4f), new Vector3(13.45f, 0f, 6f));
        attic.Walk("On the book", 11.85f, 4.75f, 13.15f, 5.25f, 1f);

        var there = book.Reaches(2, 0);
        // When the book is in place, the objective is cleared, and the hero can jump onto the book from a ring on the floor. The jump also
        // starts slightly outside the drawn ring, in case he walks against the book there.
        var done = Machine.Part<ObjectivePingable>(null, "The book lies there");
        (done.LOCALIZATION_objective, done.progress) = ("", 3);
        there.Then(Order.Switch(done, false));
        attic.CrayonRing(new Vector3(12.5f, 0f, 2.6f), 0.6f, Vector3.Forward);
        var floor = attic.Ring("Ring on the floor", new Vector3(12.5f, 0f, 2.9f), 0.75f, there, drawn: false);
        // After pushing the book, the hero stands behind it. This jump point lets him jump onto the book when he walks on.
        var behind = attic.Ring("Behind the book", new Vector3(10.72f, 0f, 5f), 0.45f, there, drawn: false);
        var cover = attic.Ring("Ring on the book", new Vector3(12.5f, 1f, 5f), 0.4f, there, drawn: false);
        var trunk = attic.Ring("Ring on the trunk", new Vector3(14.15f, Lid, 4.5f), 0.4f, there);
        floor.JumpsTo(cover, height: 1.6f);
        behind.JumpsTo(cover, height: 1.6f);
        // The hero should only jump back from the trunk if he runs to the left, so the jump back accepts a smaller range of directions than
        // the jump onto the trunk.
        cover.JumpsTo(trunk, height: 1.6f, angle: 150f, back: 80f);
    }

    /// <summary>
    /// Adds the trunk with the sword, and a ruler that hangs on three threads. When all are cut, the ruler falls and becomes a bridge.
    /// </summary>
    /// <returns>The signal that the hero can reach the theatre.</returns>
    private Signal Trunk()
    {
        attic.Trunk(new Vector3(13.5f, 0f, 0.9f), new Vector3(19.6f, Lid, 7.9f));
        attic.Pincushion(new Vector3(16.9f, Lid, 6.4f));
        var sword = attic.SwordInCushion(new Vector3(16.9f, Lid + 0.75f, 6.3f));
        attic.Checkpoint("Night light", new Vector3(16.9f, Lid, 4f), new Vector3(8f, 1.6f, 1.4f));
        sword.Begins.Then(attic.Objective("OBJECTIVE_W00_THREADS", 3, spokenAfter: 3f));
        var glow = Machine.Part<PlayerSwordGlowPingable>(null, "Sword glows");
        sword.Begins.Then(Order.Switch(glow, true).After(0.5f), Order.Switch(glow, false).After(2.4f), Flash(TouchControlType.Attack));
        attic.Cobweb(new Vector3(19.1f, Lid, 1.9f), 1.5f);

        var rule = new Card { Fineness = 0.5f }.Paint(Night.Gold).Box(new Vector3(-0.65f, -0.08f, 0f), new Vector3(0.65f, 0.01f, 5.35f))
            .Paint(Night.Wood);
        for (var z = 0.1f; z < 5.3f; z += 0.2f) rule.Box(new Vector3(0.25f, 0.01f, z), new Vector3(0.65f, 0.016f, z + 0.03f));
        var ruler = attic.Drawbridge("Ruler", new Vector3(19.6f, Lid, 1.9f), 90f, 4.9f, 1.3f, drop: Lid, look: rule);
        var counted = Machine.Part<PingableCounter>(null, "Weights");
        counted.counterTarget = 3;
        new Signal(counted.targets).Opens(ruler);
        foreach (var (name, at, color, sound) in ((string, Vector3, Color, StrikeEffect2)[])
            [("Cork", new(18.5f, Lid, 6.3f), Night.Path, StrikeEffect2.SoundHitWood),
                ("Button", new(18.5f, Lid, 4.2f), Night.Cloth, StrikeEffect2.SoundHitPlastic),
                ("Key", new(15.9f, Lid, 1.9f), Night.Gold, StrikeEffect2.SoundHitMetal)])
        {
            var weight = attic.HangingThing(name, new Card { Fineness = 0.4f }.Paint(color).Cone(10, 0.24f, 0.2f, -0.2f, 0.22f),
                at + Vector3.Up * 0.95f, sound);
            weight.Struck.Then(Order.To(counted));
        }

        return ruler.Opened;
    }

    /// <summary>
    /// Adds two cranks behind the theatre. The near one loses its knob at the first turn; the far one needs this knob to open the stage
    /// door.
    /// </summary>
    private void Theatre(Signal canBeReached)
    {
        attic.Floor("Behind the theatre", new Vector3(19.6f, -1f, -0.6f), new Vector3(33.4f, 0f, 5.9f), Night.Ground);
        attic.CrayonFence(new Vector3(19.9f, 0f, -0.85f), 15f);
        attic.TheatreBack(new Vector3(20.6f, 0f, 6f), 11f, doorway: 5.4f, gap: 2.4f);
        // The tin with the old toys lies next to the hero's path, so that the toys don't block it.
        var tin = new Vector3(33f, 0f, 0.9f);
        attic.Tin(tin, 24f);
        actor = attic.AddFirstTries(tin);
        attic.AddOldToys(tin);
        // Two books next to the path. They are deep enough to stop a badly aimed crank knob, which then rolls back onto the path.
        foreach (var (x, color) in ((float, Color)[])[(26.9f, Night.Leaves), (28.9f, Night.Cloth)])
        {
            var card = AtticThings.Book(attic, color, new Vector3(1.9f, 0.3f, 1.6f));
            var book = attic.Place($"Book at {x:0}", card, new Vector3(x, 0f, 3.5f));
            attic.Solid(book, new Vector3(-0.95f, 0f, -0.8f), new Vector3(0.95f, 0.3f, 0.8f));
        }

        var wrong = attic.Crank("Wrong crank", new Vector3(22.2f, 0f, 5.75f));
        var (knob, hopsOff) = attic.Knob(new Vector3(22.2f, 0.95f, 5.3f), new Vector3(24.4f, 0.26f, 5.1f));
        wrong.Begins.Then(wrong.Object.Voice("HandleBreak").Play.After(0.35f), hopsOff.After(0.4f), wrong.LetGo.After(0.5f));
        var right = attic.Crank("Right crank", new Vector3(29.2f, 0f, 5.7f), usable: false);
        // Each crank has to be turned: the wrong one to get its knob, the right one with this knob. In between, the objective is about the
        // knob. It is announced when the knob has landed on the floor, because players don't know it before.
        var turn = Machine.Part<ObjectivePingable>(null, "A crank of the theatre is to be turned");
        (turn.LOCALIZATION_objective, turn.progress, turn.options.playerAction) = ("OBJECTIVE_W00_CRANK", 4, InputType.Interact);
        var helps = Machine.Part<PingableRelay>(null, "Hint to turn a crank");
        new Signal(helps.targets).Then(Order.Switch(turn, true));
        canBeReached.Then(Order.Switch(turn, false), Order.To(helps).After(Patience));
        wrong.Begins.Then(Order.Switch(helps, false), attic.Hint("OBJECTIVE_W00_KNOB", 4, after: 1.2f));
        attic.Lacks(right, knob).Then(wrong.Rest, Order.Switch(turn, false));
        attic.CrayonSquare(new Vector3(28.55f, 0f, 4.5f), new Vector3(29.85f, 0f, 5.4f));

        // The stage door is slightly in front of the wall above it, because it is still visible there when it is open.
        var sheet = new Card { Fineness = 0.6f }.Paint(Color.Lerp(Night.Path, Night.Wood, 0.2f))
            .Box(new Vector3(-0.9f, 0f, -0.03f), new Vector3(0.9f, 2.5f, 0.1f)).Paint(Night.Gold)
            .Box(new Vector3(-0.9f, 0.1f, -0.08f), new Vector3(0.9f, 0.22f, -0.03f));
        // Light bulbs on both sides of the stage door. They are covered by frames, which rise with the door and reveal one bulb after
        // another.
        var bulbs = new Card { Fineness = 0.4f };
        foreach (var x in (float[])[-1.08f, 1.08f])
        {
            sheet.Paint(Color.Lerp(Night.Path, Night.Wood, 0.5f))
                .Box(new Vector3(x - 0.17f, 0.05f, -0.42f), new Vector3(x + 0.17f, 2.45f, -0.36f));
            bulbs.Paint(Night.Gold).Box(new Vector3(x - 0.15f, 0.06f, -0.24f), new Vector3(x + 0.15f, 2.4f, -0.2f))
                .Shine(new Color(1f, 0.84f, 0.5f));
            for (var i = 0; i < 5; i++) bulbs.At(x, 0.34f + i * 0.44f, -0.28f).Cutout(0.04f, RoundCards.Disc(12, 0.11f)).At(0f, 0f, 0f);
        }

        attic.Place("Bulbs beside the stage door", bulbs, new Vector3(26f, 0f, 6f));
        var panel = attic.Place("Stage door", sheet, new Vector3(26f, 0f, 6f));
        Barriers.Shut(panel, new Vector3(0f, 1.2f, 0.1f), new Vector3(1.8f, 2.4f, 0.3f));
        right.Raises(new Moving(panel, Vector3.Up * 2.3f, there: 2f, back: 3f));
        attic.Floor("Doorway", new Vector3(25.1f, -1f, 5.9f), new Vector3(26.9f, 0f, 8f), Night.Ground);
        // The crank's knob jumps out again if it rolls under the stage door, where it would be invisible.
        AtticMachines.HopsFrom("Knob is under the door", new Vector3(26f, 0f, 7f), 0.8f, knob, "Knob comes out again",
            new Vector3(25.6f, 0.26f, 4.9f));
    }

    private void Arrivals()
    {
        var wakes = attic.Entrance(SceneEntryPoint.W00_L01_E01, new Vector3(2.6f, 0f, 5f), new Vector3(2.7f, 0f, 5f));
        wakes.Then(Order.Switch(Machine.Part<PlayerSwordPingable>(null, "No sword yet"), false),
            Order.Switch(Machine.Part<PlayerCanAttackPingable>(null, "He can't strike yet"), false));
        wakes.Then(attic.Objective("OBJECTIVE_W00_BOX", 0));
        wakes.Then(attic.Hint("OBJECTIVE_W00_CRANK", 1, after: 17f));
        wakes.Then(Blanket()).Then(Flash(TouchControlType.TouchStick).After(1f), Flash(TouchControlType.Interact).After(9f));
        attic.Entrance(SceneEntryPoint.W00_L01_E02, new Vector3(26f, 0f, 5f), new Vector3(26f, 0f, 4.7f));
        attic.Exit("Stage door leads in", new Vector3(25.4f, 0f, 6.6f), new Vector3(26.6f, 2f, 7.8f), SceneEntryPoint.W00_L00_E01,
            map: false);
    }

    /// <summary>
    /// Adds the photograph that covers the hero like a blanket at the start. A draught carries it through the room into the theatre, to
    /// show the player the way.
    /// </summary>
    private Order[] Blanket()
    {
        const float seconds = 7f, leaves = 2.6f;
        var way = Ways.Line("Draught way", (new(2.35f, 0.35f, 4.8f), new(-1f, 0f, 0f)), (new(9f, 3.6f, 5.4f), new(-3f, 0.6f, 0f)),
            (new(16.5f, 4.2f, 5f), new(-3f, -0.8f, 0f)), (new(23f, 2f, 5.8f), new(-2f, 0.8f, -0.8f)));
        var (_, drifts) = attic.Drifting("Blanket", CollectibleType.RuziPlay, way, seconds);
        var follows = Machine.Part<CameraBehaviourPingable>(null, "Eye follows the draught");
        // While the camera follows the photograph, the hero stays visible at the left edge, in case the player already starts to walk.
        (follows.priority, follows.cameraTarget) = (20f, Looks.At(follows.Transform, new Vector3(11f, 1.6f, 4.6f), 6.6f, 1.6f));
        return [.. Array.ConvertAll(drifts, static order => order.After(leaves)), Order.Switch(follows, true).After(leaves + 0.3f),
            Order.Switch(follows, false).After(leaves + seconds + 0.5f)];
    }

    /// <summary>Creates an order that highlights a touch control. It has no effect with other input devices.</summary>
    private static Order Flash(TouchControlType control)
    {
        var flash = Machine.Part<FlashTouchControlPingable>(null, $"Show {control}");
        flash.control = control;
        return Order.Amount(flash, 2f);
    }
}
