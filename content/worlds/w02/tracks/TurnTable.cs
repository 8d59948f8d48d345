using System;
using Engine;

namespace Vimbrel.Content.W02;

/// <summary>A turntable, which stops the wind-up man and rotates him towards another track.</summary>
public sealed class TurnTable : Machine
{
    private readonly TurnTableTrack table;

    /// <param name="at">Centre of the turntable, at the height of the rails.</param>
    /// <param name="radius">Distance from the centre of the turntable to the points where the adjacent tracks begin.</param>
    /// <param name="notches">Angles at which the turntable can stop, in degrees.</param>
    internal TurnTable(Scenery scenery, string name, Vector3 at, float radius, params ReadOnlySpan<float> notches)
        : base(Build(scenery, name, at, radius))
    {
        Wheel = Object.Add<StepRotatorActivatable>();
        Wheel.speed = 45f;
        Wheel.steps = new Step[notches.Length];
        for (var i = 0; i < notches.Length; i++) Wheel.steps[i] = new Step { angle = notches[i] };

        Vector3 half = Vector3.Right * radius;
        table = Object.Add<TurnTableTrack>();
        (table.stepRotator, table.path) = (Wheel, Tracks.Lay(Object, [at + half, at, at - half]));
        table.stopPoint = table.path[1];
        table.controlledAnimator = Tracks.Animate(Object, Clamps());
    }

    /// <summary>Rotates the table. After it has been switched off, the table still rotates to the next notch.</summary>
    public StepRotatorActivatable Wheel { get; }

    /// <summary>Sent when the wind-up man has arrived on the table or at another stop.</summary>
    public Signal Arrived => new(table.arrivalTargets);

    private static SceneObject Build(Scenery scenery, string name, Vector3 at, float radius)
    {
        var palette = scenery.Palette;
        var card = new Card { Fineness = 0.5f }.Gear(palette.PathAccent, palette.Gold, 18, radius - 0.12f, 0.14f, 0.2f);
        card.Paint(palette.Gold).Box(new Vector3(-radius, 0f, -0.55f), new Vector3(radius, 0.06f, -0.45f))
            .Box(new Vector3(-radius, 0f, 0.45f), new Vector3(radius, 0.06f, 0.55f));
        var thing = scenery.Place(name, card, at + Vector3.Up * 0.06f);
        foreach (var (side, z) in ((string, float)[])[("Near clamp", -0.9f), ("Far clamp", 0.9f)])
            scenery.Place(side, new Card { Fineness = 0.5f }.Paint(palette.Cloth).Block(0f, 0f, 0f, 0.5f, 0.3f, 0.16f),
                new Vector3(0f, 0f, z), 0f, thing.Transform);
        return thing;
    }

    /// <summary>Returns the animation of the clamps, which close around the wind-up man's feet when he arrives.</summary>
    private static AnimatorController Clamps()
    {
        var controller = new AnimatorController("Turn table").Float("Clamp", 1f);
        controller.Layer("Body").State("Clamps", StateMotion.Blend("Clamp", (0f, At("Closed", 0.62f)), (1f, At("Open", 1.1f))));
        return controller;

        static AnimationClip At(string name, float away) =>
            new AnimationClip(name, 1f, loops: true).Move("Near clamp", (0f, new Vector3(0f, 0f, -away)))
                .Move("Far clamp", (0f, new Vector3(0f, 0f, away)));
    }
}
