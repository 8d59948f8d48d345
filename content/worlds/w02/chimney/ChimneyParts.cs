using System;
using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content.W02;

/// <summary>
/// Builds the stoker and the wall of the chimney. During the fight, the wall sinks past the floor, so that the hero seems to rise.
/// </summary>
internal static class ChimneyParts
{
    /// <summary>Height of a storey, and height of its windows above the storey's base, in metres.</summary>
    public const float Storey = 9f, Sill = 3f;

    private static readonly Color Soot = new(0.17f, 0.14f, 0.20f), Glow = new(0.66f, 0.18f, 0.06f),
        Copper = new(0.80f, 0.46f, 0.28f);

    /// <summary>Adds the three storeys of the wall: bricks with fire behind them, pipes, and the rim below the sky.</summary>
    public static void Storeys(this Scenery scenery, Transform wall, ReadOnlySpan<float> windows)
    {
        var palette = scenery.Palette;
        for (var storey = 0; storey < 3; storey++)
        {
            var height = storey == 2 ? Sill : Storey;
            var chance = Scenery.ChanceOf("Storey", new Vector3(storey, 0f, 0f));
            Color brick = Color.Lerp(palette.Walls[0], Soot, storey == 0 ? 0.42f : 0.2f);
            var card = new Card { Fineness = 2f }.Paint(Color.Lerp(brick, Soot, 0.4f))
                .Side(new(-8f, 0f, 0.1f), new(-8f, height, 0.1f), new(28f, height, 0.1f), new(28f, 0f, 0.1f));
            for (var row = 0; row * 0.6f < height - 0.1f; row++)
                for (var x = -8f + row % 2 * 0.6f; x < 27f; x += 1.2f)
                    card.Paint(Color.Lerp(brick, Color.White, chance.Range(0f, 0.14f)))
                        .Side(new(x, row * 0.6f, 0.05f), new(x, row * 0.6f + 0.54f, 0.05f), new(x + 1.12f, row * 0.6f + 0.54f, 0.05f),
                            new(x + 1.12f, row * 0.6f, 0.05f));
            if (storey < 2)
                foreach (var x in windows)
                {
                    card.Paint(Soot).Block(x, Sill - 0.4f, 0f, 2.2f, 2.3f, 0.1f).Shine(storey == 0 ? Glow : palette.Window)
                        .Block(x, Sill - 0.2f, -0.07f, 1.8f, 1.9f, 0.06f);
                    if (storey == 0) Flames(card, x, chance);
                    else
                        card.Paint(Soot).Block(x, Sill - 0.2f, -0.12f, 0.08f, 1.9f, 0.04f)
                            .Block(x, Sill + 0.7f, -0.12f, 1.8f, 0.08f, 0.04f);
                    card.Paint(palette.Stone).Block(x, Sill - 0.55f, -0.2f, 2.5f, 0.2f, 0.5f);
                }
            else card.Paint(palette.Stone).Box(new Vector3(-8f, Sill - 0.1f, -0.3f), new Vector3(28f, Sill + 0.15f, 0.6f));
            if (storey == 1)
                for (var pipe = 0; pipe < 6; pipe++)
                {
                    float x = -1.2f + pipe * 4f, bend = 5.9f + pipe % 3 * 0.6f;
                    card.Paint(Color.Lerp(Copper, Color.White, pipe % 2 * 0.15f))
                        .Beam(new Vector3(x, 0f, -0.25f), new Vector3(x, bend, -0.25f), 0.34f)
                        .Beam(new Vector3(x, bend, -0.25f), new Vector3(x + 3f, bend, -0.25f), 0.34f).Paint(Soot)
                        .Block(x, 2f, -0.25f, 0.46f, 0.16f, 0.46f);
                    // A gauge whose needle points to the red line.
                    Dial(card, new Vector3(x + 1.4f, bend + 0.1f, -0.5f), palette.Gold);
                }

            // Placed on a layer on which no puddles are drawn. Otherwise, puddles would appear on the window sills when these sink past the
            // floor.
            scenery.Place($"Storey {storey + 1}", card, new Vector3(0f, storey * Storey, 0f), 0f, wall).Layer = GameLayers.Agent;
        }
    }

    private static void Dial(Card card, Vector3 at, Color rim)
    {
        Card On(int layer, float degrees) => card.At(at + Views.Rotation * Vector3.Back * (0.02f * layer),
            Views.Rotation * Quaternion.AngleAxis(degrees, Vector3.Back));
        On(0, 0f).Paint(rim).Cutout(0.06f, RoundCards.Disc(18, 0.46f));
        On(1, 0f).Paint(TownPaint.Cream).Cutout(0f, RoundCards.Disc(18, 0.38f));
        On(2, 70f).Paint(TownPaint.Signal).Cutout(0f, new(-0.16f, 0.22f), new(-0.2f, 0.34f), new(0.2f, 0.34f), new(0.16f, 0.22f));
        On(3, 66f).Paint(TownPaint.Ink).Cutout(0f, new(-0.04f, -0.08f), new(0f, 0.32f), new(0.04f, -0.08f));
        card.At(0f, 0f, 0f);
    }

    /// <summary>Adds flames behind a window.</summary>
    private static void Flames(Card card, float x, RandomSource chance)
    {
        for (var layer = 0; layer < 2; layer++)
        {
            card.At(x, Sill - 0.2f, -0.11f - layer * 0.01f)
                .Shine(layer == 0 ? new Color(0.80f, 0.34f, 0.10f) : new Color(0.96f, 0.62f, 0.24f));
            for (var i = 0; i < 4; i++)
            {
                float left = -0.9f + i * 0.45f, high = chance.Range(0.7f, 1.4f) * (layer == 0 ? 1.15f : 0.6f);
                card.Cutout(0f, new(left, 0f), new(left + 0.04f, high * 0.5f), new(left + 0.28f, high), new(left + 0.45f, high * 0.36f),
                    new(left + 0.45f, 0f));
            }
        }

        card.At(0f, 0f, 0f);
    }

    /// <summary>Adds the stoker. Ribbons fly from his hands while he spins, and stars circle around his head while he is dizzy.</summary>
    /// <returns>The stoker, a function that returns the order for one of his animations, the orders that take off his mask, and the order
    /// that hides the mask in his hand.</returns>
    public static (SceneObject Thing, Func<string, Order> Plays, Order[] Unmasks, Order Gives) Stoker(this Scenery scenery, string name,
        Vector3 at, Transform? under = null)
    {
        var figure = Foes.Stoker();
        var stoker = figure.Object;
        stoker.Name = name;
        stoker.Transform.SetParent(under, keepWorldPlacement: false);
        (stoker.Transform.LocalPosition, stoker.Transform.LocalRotation) = (at, Quaternion.Euler(0f, 180f, 0f));
        var animator = stoker.Add<ControlledAnimator>();
        animator.animator = figure.Animator;
        var ribbons = stoker.Add<FearOfLossSpinTrails>();
        ribbons.animator = animator;
        ribbons.trailTemplate = Bursts.Trail;
        ribbons.trailParents = [figure.Point("LeftHand"), figure.Point("RightHand")];
        Stars(figure, animator);
        RendererPingable mask = Wears("Mask", "Head", StokerBody.Mask()), face = Wears("Face", "Head", StokerBody.Face()),
            taken = Wears("Mask in his hand", "LeftHand", StokerBody.Mask());
        taken.Transform.LocalPosition = new Vector3(0f, -0.3f, 0.1f);
        mask.active = true;
        return (stoker, Plays, [Order.Switch(mask, false), Order.Switch(face, true), Order.Switch(taken, true)],
            Order.Switch(taken, false));

        RendererPingable Wears(string what, string where, Card card) =>
            scenery.Place($"{name}: {what}", card, default, 0f, figure.Point(where)).Add<RendererPingable>();

        Order Plays(string state)
        {
            var plays = Machine.Part<AnimatorStatePingable>(stoker.Transform, $"{name}: {state}");
            (plays.controlledAnimator, plays.state) = (animator, state);
            return Order.To(plays);
        }
    }

    private static void Stars(Figure figure, ControlledAnimator animator)
    {
        var ring = figure.Point("Head").Object.Below("Stars", new Vector3(0f, 0.62f, 0f));
        var turns = ring.Add<SustainedRotationAroundAxisPingable>();
        turns.controlledTransform = ring.Add<ControlledTransform>();
        turns.axis = Axis.YAxis;
        turns.rotationSpeed = 300f;
        DizzyStars.Add(ring, figure.Object, animator, FearOfLossDizzy.DizzyState, count: 5, radius: 0.62f);
    }
}
