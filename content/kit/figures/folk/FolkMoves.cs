/*
 * Builds a person's animator controller, whose clips are made from poses computed over time. Make
 * creates one HeroStage, which all clips share, and connects three states: Stand, Go and Speak.
 * Every pose passes through the Bearing of the clothes before it reaches a clip, so a special
 * posture holds in all states.
 */
using System;
using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content;

/// <summary>The animation clips and controller of persons: standing, walking, turning on the spot, and a gesture for speaking.</summary>
internal static class FolkMoves
{
    public const string Walk = "Walk", Speak = "Speak", Turn = "TurnOnSpot";

    /// <summary>Speed of turning on the spot, in degrees per second.</summary>
    private const float TurnPace = 120f;

    public static AnimatorController Make(HeroRig rig, Clothes worn)
    {
        var stage = new HeroStage(rig);
        // Saves store the parameters by index, so their order matters.
        var person = new AnimatorController(worn.Name).Bool(Walk).Trigger(Speak).Float(Turn);
        var body = person.Layer("Body");
        // Turn ranges from -1 for left to 1 for right; at 0 the person just stands.
        var stands = body.State("Stand", StateMotion.Blend(Turn, (-1f, Turning(stage, worn, -1f)), (0f, Stand(stage, worn)),
            (1f, Turning(stage, worn, 1f))));
        var goes = body.State("Go", Go(stage, worn));
        var speaks = body.State("Speak", Speaking(stage, worn));
        stands.To(goes).When(Walk).Over(0.15f);
        goes.To(stands).When(Walk, false).Over(0.15f);
        // Go has no transition to Speak, so the gesture starts only while standing. Walking
        // interrupts it.
        stands.To(speaks).When(Speak).Over(0.1f);
        speaks.To(goes).When(Walk).Over(0.1f);
        speaks.To(stands).After(0.9f).Over(0.1f);
        return person;
    }

    private static AnimationClip Stand(HeroStage stage, Clothes worn) => stage.Loop("Stand", 2.4f, time =>
    {
        // The body rises twice and sways once in 2.4 seconds. Both waves are back at 0 at the end,
        // so the loop has no jump.
        var (rise, sway) = (MathF.Sin(time / 1.2f * MathF.Tau), MathF.Sin(time / 2.4f * MathF.Tau));
        return worn.Bearing(HeroPose.Easy with
        {
            Hips = HeroPose.Easy.Hips + new Vector3(0.012f * sway, 0.008f * rise, 0f), Chest = new(1f - 1.6f * rise, 0f, -1.5f * sway),
            Look = new(1.5f * rise, 6f * sway, 2f * sway),
        });
    });

    private static AnimationClip Go(HeroStage stage, Clothes worn) =>
        stage.Loop("Go", worn.Gait.Round * 2f, time => worn.Bearing(worn.Gait.At(time, false)), worn.Gait.Speed);

    private static AnimationClip Turning(HeroStage stage, Clothes worn, float side)
    {
        var steps = HeroGait.Walk with { Speed = 0f, Lift = 0.05f };
        var clip = stage.Loop(side < 0f ? "TurnLeft" : "TurnRight", steps.Round * 2f, time => worn.Bearing(steps.At(time, false)));
        // Both slopes equal the total angle divided by the length, so the heading changes at a
        // constant 120 degrees per second, also across the loop's seam.
        clip.root.heading = new Curve(new CurveKey(0f, 0f, 0f, side * TurnPace), new CurveKey(clip.length, side * TurnPace * clip.length,
            side * TurnPace, 0f));
        return clip;
    }

    /// <summary>Clip of a hand gesture and a nod that accompany speech.</summary>
    private static AnimationClip Speaking(HeroStage stage, Clothes worn)
    {
        var says = HeroPose.Easy with { LeftArm = new(34f, 74f, 0.8f), Chest = new(5f, 8f, 0f), Look = new(8f, 6f, 5f) };
        // The keys must be in ascending order, since Score doesn't sort them, and the last one
        // matches the clip's length. The gesture begins and ends in the easy pose around which
        // Stand moves, which keeps the transitions small.
        return stage.Play("Speak", 1.8f, new Score<HeroPose>()
            .At(0f, worn.Bearing(HeroPose.Easy))
            .At(0.25f, worn.Bearing(says))
            .At(0.6f, worn.Bearing(says with { LeftArm = new(48f, 60f, 0.95f), Look = new(-4f, -6f, -5f) }))
            .At(1.1f, worn.Bearing(says))
            .At(1.8f, worn.Bearing(HeroPose.Easy)));
    }
}
