using System;
using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content.W02;

/// <summary>Builds the props of gear street.</summary>
public static class StreetParts
{
    /// <summary>Adds an open clock tower, in which a planetary gear like a small model of the street moves a clock hand.</summary>
    /// <returns>The order that moves the clock on by one step.</returns>
    public static Order StreetTower(this Scenery street, Vector3 at)
    {
        var p = street.Palette;
        var tower = street.Place("Tower", new Card { Fineness = 0.6f }.Paint(p.Walls[0]).Block(-1.7f, -1f, 0f, 0.5f, 4.6f, 0.8f)
            .Block(1.7f, -1f, 0f, 0.5f, 4.6f, 0.8f).Paint(TownPaint.Soot).Block(0f, -1f, 0.4f, 3.2f, 4.4f, 0.1f)
            .Paint(Color.Lerp(TownPaint.Verdigris, TownPaint.Ink, 0.25f))
            .Side(new(-2.3f, 3.4f, -0.6f), new(0f, 4.5f, 0f), new(2.3f, 3.4f, -0.6f)), at);
        // The gears lean back towards the camera, like all round objects in the town.
        var axle = tower.Below("Axle", new Vector3(0f, 1.75f, -0.75f)).Transform;
        axle.LocalRotation = Views.Rotation;
        var ring = Wheel("Ring", axle, default, 0f, new Card { Fineness = 0.6f }.At(default, Upright)
            .Gear(p.Gold, p.Wood, 27, 1.32f, 0.15f, 0.1f)
            .At(new Vector3(0f, 0f, -0.02f), Upright).Paint(TownPaint.Soot).Ring(0f, 1.08f, 30));
        var sun = Wheel("Sun", axle, default, 0.06f, new Card { Fineness = 0.6f }.At(default, Upright)
            .Gear(TownPaint.Cream, p.Wood, 9, 0.33f, 0.09f, 0.04f));
        var carrier = Wheel("Hand", axle, default, 0.14f, new Card { Fineness = 0.6f }.At(default, Quaternion.AngleAxis(45f, Vector3.Back))
            .Paint(TownPaint.Signal).Cutout(0.02f, new(-0.1f, -0.2f), new(-0.05f, 1.0f), new(0f, 1.25f), new(0.05f, 1.0f),
                new(0.1f, -0.2f)));
        var gears = axle.Object.Add<PlanetaryGears>();
        gears.ringGearTeeth = 54;
        gears.planetGearTeeth = 18;
        gears.sunGearTeeth = 18;
        gears.ringGear = ring;
        gears.sunGear = sun;
        gears.planetCarrier = carrier;
        gears.planetGears = Array.ConvertAll([0f, 120f, 240f], angle => Wheel($"Planet {angle:0}", carrier.Transform,
            new Vector3(MathF.Sin(Angles.ToRadians(angle)) * 0.70f, MathF.Cos(Angles.ToRadians(angle)) * 0.70f, 0f), -0.06f,
            new Card { Fineness = 0.6f }.At(default, Upright).Gear(p.Blossom, p.Wood, 9, 0.33f, 0.09f, 0.04f)));

        var hours = ring.Object.Add<StepRotatorPingable>();
        hours.target = ring;
        hours.axis = Vector3.Back;
        hours.space = Space.Self;
        hours.speed = 85f;
        hours.steps = [new() { angle = 0f }, new() { angle = 120f }, new() { angle = 240f }];
        return Order.To(hours);

        ControlledTransform Wheel(string name, Transform under, Vector3 place, float near, Card card) =>
            street.Place(name, card, place + Vector3.Back * near, 0f, under).Add<ControlledTransform>();
    }

    /// <summary>Adds a gear with spokes and dark gaps.</summary>
    public static SceneObject DeepGear(this Scenery street, Vector3 at, float radius, Color color, Color dark)
    {
        var card = new Card { Fineness = 1f }.Gear(color, Color.Lerp(color, dark, 0.6f), (int)(radius * 7f), radius, 0.3f, 0.2f)
            .At(0f, 0.01f, 0f).Paint(dark);
        const int spokes = 5;
        for (var i = 0; i < spokes; i++)
            card.Ring(radius * 0.28f, radius * 0.74f, 6, (i + 0.14f) * 360f / spokes, (i + 0.86f) * 360f / spokes);
        card.At(0f, 0.02f, 0f).Paint(street.Palette.Gold).Ring(0f, radius * 0.08f, 12).At(0f, 0f, 0f);
        return street.Place($"Deep gear {at.x:0}", card, at);
    }

    private static Quaternion Upright { get; } = Quaternion.Euler(-90f, 0f, 0f);

    /// <summary>Adds a railway signal. The returned movement lowers its arm, which means that the wind-up man can come.</summary>
    public static Moving Signal(this Scenery street, string name, Vector3 at)
    {
        var mast = street.Place(name + " mast", new Card { Fineness = 0.5f }.Paint(street.Palette.Wood).Block(0f, 0f, 0f, 0.12f, 2f, 0.12f),
            at);
        var arm = new Card { Fineness = 0.5f }.Paint(TownPaint.Signal).Box(new Vector3(0f, -0.08f, -0.05f), new Vector3(0.9f, 0.08f, 0.05f))
            .Paint(TownPaint.Cream).Box(new Vector3(0.62f, -0.09f, -0.06f), new Vector3(0.72f, 0.09f, 0.06f));
        return new Moving(street.Place(name, arm, new Vector3(0f, 1.85f, -0.08f), 0f, mast.Transform), default, new Vector3(0f, 0f, -42f),
            0.4f);
    }
}
