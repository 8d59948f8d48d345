using System;
using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content.W00;

/// <summary>
/// Builds the last scene, after the applause. A child's hand pulls the loose thread of the hero's scarf, and the curtain opens once more.
/// Behind it, there is only light and a very large child, who brings the hero a dragon. Then it is morning in the square.
/// </summary>
internal static class MorningAfter
{
    /// <summary>Seconds from the bow until the curtain is closed, until the applause is over, and until the curtain opens again.</summary>
    private const float Closed = 10.5f, Quiet = 15.5f, Opens = Opening.EncoreAt + 0.8f;

    /// <summary>Seconds from the bow until the child laughs about the dragon.</summary>
    private const float Laughs = Opens + 8.8f;

    /// <summary>Seconds from the bow until the screen is black.</summary>
    private const float Dark = Opens + Opening.Encore;

    /// <param name="call">The curtain call, after which this scene starts.</param>
    /// <param name="opening">The component that controls the curtain and the game's name.</param>
    /// <param name="night">The component that controls the time of day, which changes to sunrise.</param>
    /// <param name="waltz">The square's usual music, which starts again.</param>
    /// <param name="opensWaysOut">The orders that unblock the exits of the square.</param>
    public static void MorningAfterCall(this Scenery town, CurtainCall call, Opening opening, PassingNight night, Band waltz,
        Order[] opensWaysOut)
    {
        var scene = Machine.Part<PingableRelay>(null, "After the bow");
        call.Bows.Then(Order.To(scene));
        var bows = new Signal(scene.targets).Then(Order.Switch(opening, true).After(0.8f));
        Order[] breaksOff = [Order.Reset(scene), Thread(town, bows), Visitor(town, bows)];

        var dark = Machine.Part<ScreenFadePingable>(null, "Black");
        bows.Then(Order.Switch(dark, true).After(Dark - 1.2f), Order.Switch(dark, false).After(Dark + 0.6f));
        // The ending only counts as seen when the child has laughed. If the player leaves before that, the hero can bow once more.
        bows.Then(call.HasSeenIt.After(Laughs));
        call.ComesBack.Then(breaksOff);
        // The orders that make it morning in the square. They are also sent each time the hero returns after the ending.
        Order[] morning = [night.Sunrise, OffDuty(town), .. waltz.All(play: true),
            .. opensWaysOut, town.Objective("EMPTY", 51, spokenAfter: 1f)[0]];
        night.Brings("It is morning", [Variable.PhoneDefeatState.Is(CurtainCall.Over)], [.. breaksOff, .. call.IsOver, .. morning]);
        // The sun rises while the curtain is closed, and the town appears again while the screen is black.
        bows.Then(night.Sunrise.After(Closed));
        foreach (var comes in morning) bows.Then(comes.After(Dark));
        foreach (var leaves in call.IsOver) bows.Then(leaves.After(Closed));
    }

    /// <summary>Adds the thread that leads from the hero's scarf to a child's hand at the edge of the screen, which pulls it.</summary>
    /// <returns>The order that hides the thread.</returns>
    private static Order Thread(Scenery town, Signal bows)
    {
        var card = new Card { Fineness = 0.6f }.Paint(new Color(0.86f, 0.16f, 0.16f));
        Vector3 On(int i) => new(i * 0.5f, 0.92f + 0.004f * i * i + 0.05f * MathF.Sin(i * 0.9f), -5.25f);
        for (var i = 0; i < 18; i++) card.Beam(On(i), On(i + 1), 0.035f);
        var thread = town.Place("Loose thread", card, default);
        var hand = town.Hand("A small hand", On(18) + new Vector3(0.3f, 0.2f, -0.05f));
        hand.Transform.LocalScale = Vector3.One * 0.55f;
        hand.Transform.LocalRotation = Quaternion.Euler(0f, 0f, -64f);
        var both = new SceneObject("Thread and hand");
        foreach (var part in (SceneObject[])[thread, hand]) part.Transform.SetParent(both.Transform);
        var tugs = new Moving(both, new Vector3(0.5f, 0.1f, 0f), there: 0.5f, back: 0.4f);
        var (comes, leaves) = town.Later("Somebody pulls", both);
        // The door creaks before the thread appears, and a hidden object can't play sounds. The creak therefore has its own object.
        var door = new SceneObject("Door of the child's room") { Transform = { Position = hand.Transform.Position } };
        bows.Then(door.Voice("DoorCreak").Play.After(Quiet), comes.After(Quiet + 2f), tugs.Open.After(Quiet + 2.8f),
            tugs.Close.After(Quiet + 3.4f),
            tugs.Open.After(Quiet + 3.9f), leaves.After(Opens + 1.2f));
        return leaves;
    }

    /// <summary>Adds bright light in place of the town, the silhouette of a child, and the dragon.</summary>
    /// <returns>The order that hides the light, the silhouette and the dragon.</returns>
    private static Order Visitor(Scenery town, Signal bows)
    {
        var light = new Card { Fineness = 4f }.Paint(new Color(1f, 0.95f, 0.76f))
            .Side(new(-28f, -0.5f), new(-28f, 26f), new(28f, 26f), new(28f, -0.5f));
        var sheet = town.Place("Morning light", light, new Vector3(0f, 0f, -4.66f));
        var shade = new Card { Fineness = 4f }.Paint(new Color(0.86f, 0.62f, 0.46f));
        // A silhouette with a round head, a tuft of hair and narrow shoulders.
        shade.Cutout(0f, new(-5.4f, -0.5f), new(-4.6f, 4.2f), new(-3f, 5.5f), new(3f, 5.5f), new(4.6f, 4.2f), new(5.4f, -0.5f));
        shade.Cutout(0f, new(-1f, 5.2f), new(-1f, 7f), new(1f, 7f), new(1f, 5.2f));
        shade.At(0f, 8.6f, 0f).Cutout(0f, RoundCards.Disc(30, 2.7f));
        foreach (var (x, turn) in ((float, float)[])[(-0.5f, 12f), (0.2f, -6f), (0.8f, -24f)])
            shade.At(new Vector3(x, 10.9f, 0f), Quaternion.Euler(0f, 0f, turn)).Cutout(0f, new(-0.35f, 0f), new(0f, 1.3f), new(0.35f, 0f));
        var child = town.Place("Somebody very young", shade, new Vector3(2.5f, 0f, -4.7f));
        var leans = child.Add<Swaying>();
        leans.way = new Vector3(0.2f, 0.1f, 0f);
        leans.degrees = new Vector3(0f, 0f, 1.5f);
        leans.seconds = 6f;

        var brings = new SceneObject("Brings a dragon") { Transform = { Position = new Vector3(1.7f, 18f, -5.1f) } };
        var hand = town.Hand("The same hand", brings.Transform.Position + new Vector3(0f, 1.15f, 0.05f));
        var dragon = town.Dragon("New dragon", brings.Transform.Position);
        foreach (var part in (SceneObject[])[hand, dragon]) part.Transform.SetParent(brings.Transform);
        var down = new Moving(brings, Vector3.Down * 18f, there: 3f);
        var lets = new Moving(hand, Vector3.Up * 18f, there: 2.4f);

        var (comes, leaves) = town.Later("Light and visitor", sheet, child, brings);
        bows.Then(comes.After(Closed), down.Open.After(Opens + 2.5f), lets.Open.After(Opens + 5.9f),
            dragon.Voice("DragonRoar").Play.After(Opens + 7.4f), dragon.Voice("ChildLaugh").Play.After(Laughs), leaves.After(Dark));
        return leaves;
    }

    /// <summary>Adds a crayon dragon, as drawn by a six-year-old, with one wing not coloured yet.</summary>
    public static SceneObject Dragon(this Scenery town, string name, Vector3 at)
    {
        Color green = new(0.36f, 0.72f, 0.36f), paper = new(0.99f, 0.97f, 0.90f), red = new(0.92f, 0.30f, 0.20f),
            ink = new(0.20f, 0.18f, 0.28f);
        var card = new Card { Fineness = 0.4f };
        // A white margin around the drawing, because children don't cut exactly along the line.
        card.Paint(paper).At(0f, 0f, 0.03f).Cutout(0.02f, new(-0.62f, -0.02f), new(-0.72f, 0.5f), new(-0.3f, 1.26f), new(0.3f, 1.3f),
            new(0.66f, 0.7f),
            new(0.6f, -0.02f));
        card.At(0f, 0f, 0f).Paint(green).Cutout(0.02f, new(-0.42f, 0f), new(-0.46f, 0.46f), new(-0.2f, 0.74f), new(0.26f, 0.7f),
            new(0.4f, 0.3f), new(0.34f, 0f));
        card.Cutout(0.02f, new(-0.5f, 0.74f), new(-0.46f, 1.08f), new(-0.16f, 1.18f), new(0.1f, 1.04f), new(0.08f, 0.66f),
            new(-0.2f, 0.56f));
        card.Paint(red).At(0f, 0f, -0.01f);
        for (var i = 0; i < 4; i++)
            card.Cutout(0.01f, new(0.06f + i * 0.09f, 0.98f - i * 0.13f), new(0.2f + i * 0.09f, 1.08f - i * 0.12f),
                new(0.14f + i * 0.09f, 0.86f - i * 0.13f));
        // One wing of the dragon is red; the other wing is only an outline.
        card.Cutout(0.01f, new(0.02f, 0.4f), new(0.36f, 0.98f), new(0.58f, 0.72f), new(0.3f, 0.34f));
        card.Paint(ink);
        Vector3[] wing = [new(-0.12f, 0.42f, -0.02f), new(-0.54f, 0.66f, -0.02f), new(-0.6f, 0.36f, -0.02f), new(-0.14f, 0.3f, -0.02f)];
        for (var i = 0; i < wing.Length; i++) card.Beam(wing[i], wing[(i + 1) % wing.Length], 0.02f);
        card.Block(-0.32f, 0.94f, -0.02f, 0.06f, 0.08f, 0.02f).Beam(new Vector3(-0.46f, 0.78f, -0.02f), new Vector3(-0.2f, 0.74f, -0.02f),
            0.02f);
        foreach (var x in (float[])[-0.26f, 0.2f]) card.Paint(green).Block(x, -0.02f, -0.06f, 0.16f, 0.1f, 0.2f);
        var dragon = town.Place(name, card.At(0f, 0f, 0f), at);
        var breathes = dragon.Add<Swaying>();
        (breathes.degrees, breathes.seconds) = (new Vector3(0f, 6f, 2.5f), 2.6f);
        return dragon;
    }

    /// <summary>
    /// Adds the former enemies in their time off: rats carry bread, a tentacle stands by the flowers, and the toad sits at the river. The
    /// dragon sits on the quay. Returns the order that shows them.
    /// </summary>
    private static Order OffDuty(Scenery town)
    {
        const float street = 0.8f;
        var bread = new Card { Fineness = 0.4f }.Paint(new Color(0.86f, 0.60f, 0.30f))
            .At(new Vector3(-0.42f, 0.08f, 0f), Quaternion.Euler(0f, 0f, -90f))
            .Cone(8, 0.1f, 0.15f, 0f, 0.3f).Cone(8, 0.15f, 0.08f, 0.3f, 0.84f).At(default, Quaternion.Identity);
        var rats = new SceneObject[2];
        for (var i = 0; i < 2; i++)
        {
            var rat = town.Extra($"Rat with bread {i + 1}", Foes.Rat(), default, 0f, "Targeting", size: 0.8f);
            town.Place($"Bread {i + 1}", bread, new Vector3(0f, 1.12f, 0.1f), 0f, rat.Transform);
            var counter = new Vector3(-7.9f + i * 1.1f, street, 3.3f - i * 0.3f);
            rats[i] = Baker(rat, counter, i == 0 ? new Vector3(5.6f, 0f, -2.9f) : new Vector3(5.8f, street, 2.6f), counter);
        }

        var gardener = town.Extra("Gardener", Foes.Tentacle(), new Vector3(9.4f, 0f, -4.6f), 240f, "Idle", size: 0.5f);
        var toad = town.Extra("Toad at the river", Foes.Boss(), new Vector3(-1.9f, -0.25f, -0.62f), 180f, "Landed", "OnGround", 0.72f);
        return town.Later("Off duty", [.. rats, gardener, toad, town.Dragon("Dragon on the quay", new Vector3(1.35f, 0f, -1.25f))]).Come;
    }

    /// <summary>Makes a rat carry bread from the bakery to the given positions.</summary>
    private static SceneObject Baker(SceneObject rat, Vector3 from, params Vector3[] places)
    {
        var boy = new SceneObject($"{rat.Name} on its way") { Transform = { Position = from, Rotation = Quaternion.Euler(0f, 170f, 0f) } };
        rat.Transform.SetParent(boy.Transform, keepWorldPlacement: false);
        var legs = boy.Add<ManualNavMeshAgent>();
        (legs.controlledTransform, legs.navMeshAgent) = (boy.AddManaged<ControlledTransform>(), boy.Add<NavigationAgent>());
        legs.MovementSpeed = 1.2f;
        legs.RotationSpeed = 240f;
        legs.StoppingDistance = 0.3f;
        legs.navMeshAgent.Radius = 0.3f;
        var errand = boy.Add<Errand>();
        errand.legs = legs;
        errand.body = rat.Transform;
        errand.places = places;
        return boy;
    }
}
