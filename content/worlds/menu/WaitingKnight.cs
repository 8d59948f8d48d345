using System;
using Engine;

namespace Vimbrel.Content.Menu;

/// <summary>
/// Creates the knight of the main menu, who sits on a reel of thread with his back to the camera. He can walk through the gap in the
/// curtain, or hang on its cord.
/// </summary>
internal static class WaitingKnight
{
    public const string Goes = nameof(Goes), Hangs = nameof(Hangs);

    /// <summary>Colour of the knight. It is dark, because the light is behind him.</summary>
    private static readonly Color Shade = new(0.30f, 0.26f, 0.38f);

    private static HeroPose Seated => HeroPose.Easy with
    {
        Hips = new(0f, 0.13f, 0f), HipsTurn = new(-4f, 0f, 0f), Chest = new(12f, 0f, 0f), Look = new(-14f, 0f, 0f),
        RightArm = new(24f, -14f, 0.96f), LeftArm = new(24f, -14f, 0.96f), LeftFoot = new(-0.12f, 0.20f, 0.40f),
        RightFoot = new(0.12f, 0.20f, 0.40f), LeftSole = new(16f, 6f, 0f), RightSole = new(16f, 6f, 0f),
    };

    public static SceneObject Add(Vector3 at)
    {
        var knight = Hero.Build();
        knight.Object.Name = "Knight";
        knight.Object.Transform.Position = at;
        knight.Animator.Controller = Moves();
        var dark = knight.Skin.SharedMaterial!.Copy();
        (dark.Name, dark.Color) = ("Knight before the light", Shade);
        knight.Skin.SharedMaterial = dark;
        knight.Point("Sword").Get<MeshRenderer>()!.SharedMaterial = dark;
        return knight.Object;
    }

    private static AnimatorController Moves()
    {
        var stage = new HeroStage(new HeroRig());
        var moves = new AnimatorController("Waiting knight").Trigger(Goes).Trigger(Hangs);
        var body = moves.Layer("Body");
        var sits = body.State("Sits", Sit(stage));
        sits.To(body.State(Goes, GoThrough(stage))).When(Goes).Over(0.05f);
        sits.To(body.State(Hangs, HangOnCord(stage))).When(Hangs).Over(0.05f);
        return moves;
    }

    /// <summary>
    /// Creates the clip of the sitting knight. He dangles his legs, and sometimes his head follows a movement behind the curtain.
    /// </summary>
    private static AnimationClip Sit(HeroStage stage)
    {
        const float round = 6f;
        return stage.Loop("Sits", round, static time =>
        {
            var turn = time / round * MathF.Tau;
            float breath = MathF.Sin(turn * 2f), leg = MathF.Sin(turn * 4f), gaze = MathF.Sin(turn) + 0.4f * MathF.Sin(turn * 3f);
            var pose = Seated;
            return pose with
            {
                Chest = pose.Chest + new Vector3(-2f * breath, 3f * gaze, 0f),
                Look = pose.Look + new Vector3(2f * breath, 16f * gaze, 5f * gaze),
                LeftFoot = pose.LeftFoot + new Vector3(0f, 0.02f * leg, 0.07f * leg),
                RightFoot = pose.RightFoot - new Vector3(0f, 0.02f * leg, 0.07f * leg),
            };
        });
    }

    /// <summary>Creates the clip in which the knight stands up, dusts off his knees and walks into the light in two steps.</summary>
    private static AnimationClip GoThrough(HeroStage stage)
    {
        var dusting = At(0.62f) with
        {
            Hips = new(0f, -0.12f, 0.56f), HipsTurn = new(20f, 0f, 0f), Chest = new(42f, 0f, 0f), Look = new(44f, 0f, 0f),
            RightArm = new(8f, 26f, 1f), LeftArm = new(8f, 26f, 1f),
        };
        var running = At(1.3f) with
        {
            Hips = new(0f, -0.06f, 1.3f), HipsTurn = new(20f, -8f, 0f), Chest = new(8f, 14f, 0f), RightArm = new(16f, 66f, 0.7f),
            LeftArm = new(16f, -50f, 0.75f), LeftFoot = new(-0.1f, 0f, 1.72f), RightFoot = new(0.1f, 0.14f, 0.84f),
            RightSole = new(56f, 0f, 0f),
        };
        return stage.Play(Goes, 0.8f, new Score<HeroPose>()
            .At(0f, Seated)
            .At(0.12f, At(0.6f) with { Hips = new(0f, -0.16f, 0.52f), HipsTurn = new(22f, 0f, 0f), Chest = new(16f, 0f, 0f) })
            .At(0.22f, dusting)
            .At(0.30f, dusting with { RightArm = new(14f, 62f, 1f), LeftArm = new(14f, 62f, 1f), Look = new(30f, 0f, 0f) })
            .At(0.44f, running)
            .At(0.62f, running with
            {
                Hips = new(0f, -0.06f, 2f), HipsTurn = new(20f, 8f, 0f), Chest = new(8f, -14f, 0f), RightArm = new(16f, -50f, 0.75f),
                LeftArm = new(16f, 66f, 0.7f), LeftFoot = new(-0.1f, 0.14f, 1.54f), RightFoot = new(0.1f, 0f, 2.42f),
                LeftSole = new(56f, 0f, 0f), RightSole = default,
            })
            .At(0.8f, running with
            {
                Hips = new(0f, -0.06f, 2.7f), LeftFoot = new(-0.1f, 0f, 3.12f), RightFoot = new(0.1f, 0.14f, 2.24f)
            }));
    }

    /// <summary>
    /// Creates the clip in which the knight jumps up to the cord next to the gap in the curtain, and hangs on the cord with his knees
    /// pulled up.
    /// </summary>
    private static AnimationClip HangOnCord(HeroStage stage)
    {
        var hanging = HeroPose.Easy with
        {
            Hips = new(0.98f, 1.02f, 0.62f), HipsTurn = new(-6f, 0f, 4f), Chest = new(-4f, 0f, 0f), Look = new(-34f, 0f, 0f),
            Tuck = new(1f, 0f, 0f), RightArm = new(-10f, 176f, 1f), LeftArm = new(-14f, 168f, 0.92f), LeftFoot = new(-0.12f, 0.10f, -0.1f),
            RightFoot = new(0.12f, 0.04f, 0.06f), LeftSole = new(50f, 0f, 0f), RightSole = new(40f, 0f, 0f),
        };
        var heavy = hanging with
        {
            Hips = new(0.98f, 0.62f, 0.62f), HipsTurn = new(-14f, 0f, -5f), LeftFoot = new(-0.13f, 0.34f, 0.22f),
            RightFoot = new(0.13f, 0.32f, 0.24f),
        };
        return stage.Play(Hangs, 0.9f, new Score<HeroPose>()
            .At(0f, Seated)
            .At(0.10f, At(0.4f) with { Hips = new(0.2f, -0.2f, 0.4f), HipsTurn = new(24f, 30f, 0f), Chest = new(16f, 0f, 0f) })
            .At(0.26f, hanging)
            .At(0.48f, heavy)
            .At(0.62f, heavy with { Hips = new(0.98f, 0.66f, 0.62f), HipsTurn = new(-10f, 0f, 5f) })
            .At(0.9f, heavy with { Hips = new(0.98f, 0.44f, 0.62f) }));
    }

    /// <summary>Returns a standing pose at the given distance in front of the reel of thread on which the knight sat.</summary>
    private static HeroPose At(float ahead) => HeroPose.Easy with
    {
        Hips = new(0f, -0.02f, ahead), LeftFoot = new(-0.13f, 0f, ahead), RightFoot = new(0.13f, 0f, ahead)
    };
}
