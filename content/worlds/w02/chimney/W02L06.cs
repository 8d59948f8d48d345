using System;
using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content;

/// <summary>The chimney: send it back. Floor by floor, up to where the day is kept from ending.</summary>
public sealed class W02L06() : Level(Palette.Clockwork with
{
    Daylight = 0.68f,
    LightWash = new(1.14f, 0.86f, 0.70f),
    MiddleWash = new(0.76f, 0.54f, 0.58f),
    ShadeWash = new(0.42f, 0.30f, 0.46f),
})
{
    private const float Sill = 2.6f;

    private Scenery town = null!;

    public override string Name => "W02_L06";

    protected override void Build(Scenery scenery)
    {
        town = scenery;
        town.Backdrop(new Vector3(10f, 0f, 60f));
        town.Piston();
        foreach (var (left, near, right, far) in ((float, float, float, float)[])
            [(1f, 1f, 17f, 4f), (1f, 4f, 18f, 6f), (2f, 6f, 16f, 8f), (3f, 8f, 15f, 9f), (6f, 9f, 13f, 10.4f)])
            town.Walk($"Piston {near:0}", left, near, right, far, 0f);
        foreach (var x in (float[])[3.5f, 9.5f, 15.5f]) town.Light.Lamp(new Vector3(x, 3.2f, 10f), 5f, new Color(1f, 0.42f, 0.16f), 0.6f);
        Fight();
        town.Entrance(SceneEntryPoint.W02_L06_E01, new Vector3(1.6f, 0f, 2.5f), new Vector3(4f, 0f, 2.5f)).Then(town.Objective("OBJECTIVE_W02_09", 0));
        town.Checkpoint("Checkpoint", new Vector3(4f, 0f, 4f), new Vector3(2f, 1.6f, 2f));
        var hero = Cast.Hero();
        hero.Object.Transform.SetPlacement(new Vector3(4f, 0f, 2.5f), Quaternion.Euler(0f, 30f, 0f));
        Cast.Companion().Transform.Position = new Vector3(3f, 0f, 2f);
        town.Eye(hero, 7f, new Vector3(9.5f, 0f, 9f));
        Sounds.Chimney.MakeMood("Chimney");
    }

    private void Fight()
    {
        var stoker = town.Stoker(new Vector3(9.5f, Sill, 11f));
        var body = stoker.Add<RigidBody>();
        body.IsKinematic = true;
        var moves = stoker.AddManaged<ControlledTransform>();
        moves.rigidbody = body;
        var thrower = town.Thrower("Shovel", default, Bombs.Bomb);
        thrower.Transform.SetParent(stoker.Transform, keepWorldPlacement: false);
        thrower.Transform.LocalPosition = new Vector3(0f, 1f, 0f);
        thrower.randomnessRadius = 0.4f;
        Order JumpsTo(string name, Vector3 at, float height)
        {
            var place = Machine.Part<TransformJumpPingable>(null, name, at);
            (place.controlledTransform, place.height, place.duration) = (moves, height, 0.7f);
            return Order.To(place);
        }

        // Whoever is hit comes up at another window.
        var flees = Machine.Part<CycleRelayPingable>(null, "Next window");
        flees.targets = Array.ConvertAll([15.5f, 3.5f, 9.5f], static x => new BehaviourTriggerCollection($"Window {x:0}"));
        for (var i = 0; i < flees.targets.Length; i++)
            new Signal(flees.targets[i]).Then(JumpsTo($"Window {i}", new Vector3(i == 0 ? 15.5f : i == 1 ? 3.5f : 9.5f, Sill, 11f), 0.8f));
        var back = new Signal(thrower.onReturnedToSender).Then(Order.To(flees), stoker.Voice("HitToy").Play);

        // Twice as often from the second floor on.
        PingableTimer slow = Shovels("Shovels", thrower), quick = Shovels("Shovels again", thrower);
        Order[] rest = [Order.Control(slow, PlayControls.Stop), Order.Control(quick, PlayControls.Stop)];
        Order[] work = [Order.Control(slow, PlayControls.Play), Order.Control(quick, PlayControls.Play).After(3.2f)];
        var begins = Machine.Part<PingSelf>(null, "He begins");
        new Signal(begins.pingThis).Then(work[0]);

        SceneObject upper = new("Second floor"), lower = new("Third floor");
        lower.Transform.SetParent(upper.Transform);
        town.ChimneyWall(lower.Transform);
        var floors = Array.ConvertAll([upper, lower], static part => new Moving(part, Vector3.Down * ChimneyParts.Floor, there: 5f));
        var falls = Machine.Part<PingableRelay>(null, "He falls");
        falls.transmit = false;
        var marks = town.Count("Sent back", back, 2, 5);
        for (var i = 0; i < 2; i++)
        {
            marks[i].Then(rest).Opens(floors[i], 1f).Then(floors[i].Object.Voice("Steam").Play, floors[i].Object.Voice("LiftRun").Play.After(1f));
            floors[i].Opened.Then(work).Then(floors[i].Object.Voice("LiftRun").Stop);
        }

        floors[1].Opened.Then(Order.Switch(falls, true), Order.Switch(flees, false));
        back.Then(Order.To(falls));
        Dizzy(stoker, new Signal(falls.targets), rest, work, JumpsTo("Down", new Vector3(9.5f, 0f, 8.6f), 2f), JumpsTo("Up", new Vector3(9.5f, Sill, 11f), 1.5f));
    }

    /// <summary>Swings his shovel again and again: a ring shows where the coal will land, and then it comes.</summary>
    private static PingableTimer Shovels(string name, ThrowBombsPingable thrower)
    {
        var timer = Machine.Part<PingableTimer>(null, name);
        timer.delay = 6.4f;
        new Signal(timer.targets).Then(Order.Reset(thrower), Order.To(thrower).After(1f));
        return timer;
    }

    /// <summary>On the rim he loses his balance when it comes back. Down here the sword counts.</summary>
    private void Dizzy(SceneObject stoker, Signal falls, Order[] rest, Order[] work, Order down, Order up)
    {
        var climbs = Machine.Part<PingableRelay>(null, "He climbs up again");
        climbs.transmit = false;
        var body = town.Strikeable(stoker, new Vector3(0f, 0.9f, 0f), new Vector3(1.3f, 1.8f, 1.3f), StrikeEffect2.HitSpark);
        var asleep = Machine.Part<PingSelf>(null, "Out of reach");
        new Signal(asleep.pingThis).Then(body.Rest);
        falls.Then(rest).Then(down, body.Wake.After(0.8f), Order.Switch(climbs, true).After(0.5f), Order.To(climbs).After(6f));
        new Signal(climbs.targets).Then(body.Rest, up, Order.Switch(climbs, false)).Then(work);

        var blows = town.Count("Blows", body.Struck, 2, 4, 6);
        foreach (var pair in blows.AsSpan(0, 2)) pair.Then(Order.To(climbs));
        SixOClock(blows[2].Then(Order.Switch(climbs, false), body.Rest).Then(rest), stoker);
    }

    /// <summary>Nobody shovels. It strikes six, and a friend's hat comes up over the rim.</summary>
    private void SixOClock(Signal over, SceneObject stoker)
    {
        var won = Machine.Part<VariablePingable>(null, "The day may end");
        won.variable = Variable.PlagueDefeated;
        var mask = Machine.Part<InventoryPingable>(null, "The mask");
        mask.giveItem = InventoryItemType.PLAGUEMASK;
        over.Then(Order.Number(won, 1), TownParts.ManGoesTo("He comes for everybody", 6), Order.To(mask).After(2f),
            town.Checkpoint("Checkpoint at six", new Vector3(14f, 0f, 3f), Vector3.One));
        var chime = stoker.Voice("TowerChime").Play;
        for (var i = 0; i < 6; i++) over.Then(chime.After(1f + i * 0.9f));

        var look = new Card { Fineness = 0.5f }.Paint(TownParts.Ink).Cone(32, 1.5f, 1.6f, -0.2f, 0f).At(0f, 0.01f, 0f).Paint(TownParts.Signal).Ring(1.05f, 1.25f, 32);
        var hat = new Moving(town.Place("Hat", look.At(0f, 0f, 0f), new Vector3(18.9f, -6f, 3f)), Vector3.Up * 6f, there: 4f);
        town.Walk("On the hat", 16.8f, 2f, 20f, 4f, 0f);
        var railing = town.Railing("Railing at the edge", new Vector3(17.2f, 0f, 3f), 2.4f, 90f);
        over.Opens(hat, 7f);
        hat.Opened.Opens(railing);
        town.Exit("Down on the hat", new Vector3(18.4f, 0f, 2f), new Vector3(20f, 2f, 4f), SceneEntryPoint.W00_L00_E03);
    }
}
