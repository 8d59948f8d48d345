using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content.W02;

/// <summary>A large rotating gear that carries a part of the town, and the hero while he stands on it.</summary>
internal sealed class StreetGear : Machine
{
    private const float Radius = 4f;

    /// <summary>The colour of the gears, which are high enough to be in the evening sun.</summary>
    private static readonly Color Sunlit = new(0.98f, 0.80f, 0.56f);

    /// <summary>
    /// The layout of all three gears in their initial rotation, from the front to the back, one metre per character: houses (h), bells (i),
    /// a hedge (%), a lane behind a gate (:) and other streets (.).
    /// </summary>
    private static readonly string[] Map =
    [
        "  h..h    h::h    h..h  ",
        " hh..hh  hh::hh  hh..hh ",
        "hhh..hhhhhh::hhhhhh..ihh",
        "hhi..hhhhhi........%....",
        "hhh..hhhhhh.........%...",
        "hhh..hhhhhh..hhhhhi..hhh",
        " hh..hh  hh..hh  hh..hh ",
        "  h..h    h..h    h..h  ",
    ];

    private readonly StepRotatorPingable wheel;

    public StreetGear(Scenery street, int number)
        : base(street.Place($"Gear {number + 1}", Top(street, number), new Vector3(8f + number * 8f, 0f, 8f)))
    {
        Ground(street);
        Town(street, number);
        Tracks.Lay(Object, [Transform.Position + new Vector3(0f, 0.02f, -Radius + 0.05f),
            Transform.Position + new Vector3(0f, 0.02f, Radius - 0.05f)]);

        wheel = Object.Add<StepRotatorPingable>();
        (wheel.target, wheel.speed) = (Object.Add<ControlledTransform>(), 64f);
        wheel.target.rigidbody = Object.Add<RigidBody>();
        wheel.target.rigidbody.IsKinematic = true;
        // Adjacent gears rotate in opposite directions.
        wheel.direction = number == 1 ? RotationDirection.CounterClockwise : RotationDirection.Clockwise;
        wheel.steps = [new() { angle = 0f }, new() { angle = 90f }, new() { angle = 180f }, new() { angle = 270f }];
    }

    public List<Signal> Bells { get; } = [];
    public Order Turn => Order.To(wheel);
    public Order TurnTo(int quarter) => Order.Number(wheel, quarter);

    /// <summary>Returns the signal that is sent when the gear has reached the given quarter turn (0 to 3).</summary>
    public Signal Reaches(int quarter) => new(wheel.steps[quarter].triggers);

    private static Card Top(Scenery street, int number)
    {
        var p = street.Palette;
        var top = Color.Lerp(Sunlit, number switch { 0 => p.Gold, 1 => p.Blossom, _ => TownPaint.Verdigris }, 0.45f);
        return new Card { Fineness = 0.6f }.Gear(top, p.Wood, 24, Radius - 0.02f, 0.34f, 0.6f).At(0f, 0.012f, 0f)
            .Paint(Color.Lerp(top, Color.White, 0.35f)).Ring(3.55f, 3.66f);
    }

    /// <summary>
    /// Adds a round collider on which the hero can stand, and a navmesh for the same area. The navmesh needn't rotate with the gear,
    /// because a rotated circle covers the same area.
    /// </summary>
    private void Ground(Scenery street)
    {
        const int corners = 24;
        var rim = new Vector3[corners];
        for (var i = 0; i < corners; i++) rim[i] = Quaternion.Euler(0f, i * 360f / corners, 0f) * Vector3.Forward * Radius;
        var triangles = new int[(corners - 2) * 3];
        for (var i = 0; i < corners - 2; i++)
        {
            triangles[i * 3] = 0;
            triangles[i * 3 + 1] = i + 1;
            triangles[i * 3 + 2] = i + 2;
        }
        Object.Add<MeshCollider>().Mesh = new Mesh(Object.Name + " ground") { Vertices = rim, Triangles = triangles };
        Object.MadeOf(SubstanceType.Wood);
        street.Walkable.Walk(Object.Name, 0, Array.ConvertAll(rim, corner => Transform.Position + corner * 0.93f));
    }

    private void Town(Scenery street, int number)
    {
        var p = street.Palette;
        var (paving, houses) = (new Card { Fineness = 0.6f }, new Card { Fineness = 0.6f });
        var random = new RandomSource(3 + number);
        for (var row = 0; row < 8; row++)
        {
            for (var column = 0; column < 8; column++)
            {
                var at = new Vector3(column - 3.5f, 0f, row - 3.5f);
                var sign = Map[row][number * 8 + column];
                if (sign == ' ' || at.Length > 3.75f) continue;
                if (sign == 'h')
                {
                    houses.TinyHouse(p, at * 0.94f, new Vector3(0.74f, random.Range(0.42f, 0.78f), 0.74f), random.Range(0, 6), turns: true);
                    Shut(at * 0.94f, new Vector3(0.94f, 1.6f, 0.94f));
                    continue;
                }

                paving.Paint(Color.Lerp(Sunlit, p.Blossom, random.Value * 0.3f))
                    .Box(at + new Vector3(-0.47f, 0f, -0.47f), at + new Vector3(0.47f, 0.03f, 0.47f));
                if (sign == 'i') Bells.Add(street.TownBell($"Bell on gear {number + 1} {row}", at, TownPaint.Verdigris, Transform));
            }
        }

        Vane(street, new Vector3(number == 0 ? -2.4f : -1.4f, 1.25f, number == 0 ? 0.5f : 1.4f));
        if (number == 1) Gate(houses);
        // A hedge across the third gear, which separates its two streets.
        for (var i = -3; i <= 3 && number == 2; i++) Bush(houses, p, new Vector3(i * 0.5f, 0f, i * 0.5f));
        paving.Paint(p.Gold).Box(new Vector3(-0.54f, 0.03f, -3.9f), new Vector3(-0.46f, 0.06f, 3.9f))
            .Box(new Vector3(0.46f, 0.03f, -3.9f), new Vector3(0.54f, 0.06f, 3.9f));
        street.Place("Streets", paving, default, 0f, Transform);
        street.Place("Houses", houses, default, 0f, Transform);
    }

    /// <summary>Adds a weathervane that always points in the same direction, whatever the gear's rotation.</summary>
    private void Vane(Scenery street, Vector3 at)
    {
        var vane = street.Place("Vane", new Card { Fineness = 0.4f }.Paint(street.Palette.Gold).Cone(6, 0.035f, 0.02f, 0f, 0.62f)
            .Beam(new Vector3(-0.36f, 0.56f, 0.1f), new Vector3(0.3f, 0.56f, -0.1f), 0.05f)
                .At(new Vector3(-0.02f, 0.56f, 0f), Quaternion.Euler(0f, 16f, 0f))
            .Cutout(0.03f, new(0.2f, -0.12f), new(0.2f, 0.12f), new(0.5f, 0f)).Cutout(0.03f, new(-0.5f, -0.14f), new(-0.5f, 0.2f),
                new(-0.28f, 0.06f),
                new(-0.28f, -0.06f)).At(0f, 0f, 0f), at, 0f, Transform);
        var holds = vane.Add<TransformLockVimbrel>();
        (holds.TargetRotation, holds.updateConstraint) = (Quaternion.Identity, TransformLockVimbrel.UpdateConstraint.AlwaysUpdate);
        var shines = vane.Add<SetMaterialPropertyBlock>();
        shines.matData = MaterialDataType.Float;
        shines.propertyName = "_GlowAmt";
        shines._float = 0.25f;
    }

    private void Bush(Card card, Palette p, Vector3 at)
    {
        card.At(at, Quaternion.Identity).Paint(p.Leaves).Cone(7, 0.34f, 0.28f, 0f, 0.3f).Cone(7, 0.28f, 0f, 0.3f, 0.5f).At(0f, 0f, 0f);
        Shut(at, new Vector3(0.5f, 1.6f, 0.5f));
    }

    /// <summary>Adds a barrier to the lane that only the wind-up man uses.</summary>
    private void Gate(Card card)
    {
        card.At(0f, 0f, -1.4f).Paint(TownPaint.Signal).Block(0f, 0.3f, 0f, 1.9f, 0.1f, 0.08f).Paint(TownPaint.Cream)
            .Block(-0.9f, 0f, 0f, 0.12f, 0.5f, 0.12f).Block(0.9f, 0f, 0f, 0.12f, 0.5f, 0.12f).At(0f, 0f, 0f);
        Shut(new Vector3(0f, 0f, -1.4f), new Vector3(2f, 1.6f, 0.2f));
    }

    private void Shut(Vector3 at, Vector3 size) => Barriers.Shut(Object, at with { y = size.y / 2f }, size);
}
