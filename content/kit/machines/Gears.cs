using System;
using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content;

/// <summary>Wheels whose teeth meet: one turns all.</summary>
public sealed class Gears : Machine
{
    /// <summary>From tooth to tooth, and how high they are.</summary>
    private const float Pitch = 0.36f, Tooth = 0.16f;

    private const float TeethPerSecond = 4f;

    private readonly (SustainedRotationAroundAxisPingable Wheel, float Speed)[] wheels;
    private readonly (Order Play, Order Stop) hum;

    internal Gears(Scenery scenery, string name, Vector3 at, ReadOnlySpan<(float Degrees, int Teeth)> train)
        : base(new SceneObject(name) { Transform = { Position = at } })
    {
        wheels = new (SustainedRotationAroundAxisPingable, float)[train.Length];
        var (place, turned, before) = (default(Vector3), 0f, 0f);
        for (var i = 0; i < train.Length; i++)
        {
            var (degrees, teeth) = train[i];
            var radius = RadiusOf(teeth);
            var way = Quaternion.Euler(0f, degrees, 0f) * Vector3.Forward;
            if (i > 0)
            {
                place += way * (before + radius);
                // A tooth of one lies in a gap of the other.
                turned = degrees + 180f + (degrees - turned) * train[i - 1].Teeth / teeth;
            }

            before = radius;
            wheels[i] = (Wheel(scenery, $"{name} {i + 1}", place, turned, teeth), (i % 2 == 0 ? 1f : -1f) * TeethPerSecond * 360f / teeth);
        }

        hum = Object.Voice("GearTurn");
    }

    /// <summary>All begin to turn.</summary>
    public Order[] Turn => Tell(static speed => speed, hum.Play);

    /// <summary>All stand still.</summary>
    public Order[] Rest => Tell(static _ => 0f, hum.Stop);

    private static float RadiusOf(int teeth) => teeth * Pitch / MathF.Tau;

    private Order[] Tell(Func<float, float> speed, Order sound) =>
        [.. Array.ConvertAll(wheels, wheel => Order.Amount(wheel.Wheel, speed(wheel.Speed))), sound];

    private SustainedRotationAroundAxisPingable Wheel(Scenery scenery, string name, Vector3 at, float degrees, int teeth)
    {
        var palette = scenery.Palette;
        var radius = RadiusOf(teeth);
        var color = teeth % 2 == 0 ? palette.Gold : Color.Lerp(palette.Gold, palette.Cloth, 0.45f);
        var card = new Card { Fineness = 0.5f }.Gear(color, Color.Lerp(color, Color.White, 0.4f), teeth, radius, Tooth, 0.12f);
        card.At(0f, 0.006f, 0f).Paint(Color.Lerp(color, Color.Black, 0.22f)).Ring(radius * 0.34f, radius * 0.72f, 4, 8f, 82f)
            .Ring(radius * 0.34f, radius * 0.72f, 4, 98f, 172f).Ring(radius * 0.34f, radius * 0.72f, 4, 188f, 262f)
            .Ring(radius * 0.34f, radius * 0.72f, 4, 278f, 352f).At(0f, 0f, 0f).Paint(palette.Cloth).Cone(8, 0.1f, 0.07f, 0f, 0.12f);
        var wheel = scenery.Place(name, card, at + Vector3.Up * 0.16f, degrees, Transform);
        var turns = wheel.Add<SustainedRotationAroundAxisPingable>();
        (turns.controlledTransform, turns.axis) = (wheel.Add<ControlledTransform>(), Axis.YAxis);
        return turns;
    }
}
