using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>The hero's movement clips: standing, walking, running, dodging, jumping, sliding, pushing and dying.</summary>
internal static class HeroMoves
{
    /// <summary>
    /// Speed in metres per second of the clips for pushing and pulling. At higher speeds, they are played faster.
    /// </summary>
    public const float PushSpeed = 2f;

    private static HeroPose Ready => HeroPose.Ready;
    private static HeroPose Easy => HeroPose.Easy;

    /// <summary>Clip in which the hero stands and breathes, with slight movements of the knees and the blade.</summary>
    public static AnimationClip Stand(HeroStage stage, bool isArmed) => stage.Loop(isArmed ? "StandArmed" : "Stand", 1.8f, time =>
    {
        var (rise, late) = (MathF.Sin(time / 1.8f * MathF.Tau), MathF.Sin(time / 1.8f * MathF.Tau - 0.9f));
        var pose = isArmed ? Ready : Easy;
        return pose with
        {
            Hips = pose.Hips + new Vector3(0f, 0.011f * rise, 0f),
            Chest = pose.Chest + new Vector3(-2.6f * rise, 0f, 0f),
            Look = pose.Look + new Vector3(1.6f * late, 0f, 0f),
            RightArm = pose.RightArm + new Vector3(1.8f * late, 2.2f * late, 0f),
            LeftArm = pose.LeftArm + new Vector3(1.8f * late, 2.2f * late, 0f),
            Blade = pose.Blade + new Vector3(0f, 3f * late, 0f),
        };
    });

    public static AnimationClip Go(HeroStage stage, HeroGait gait, string name, bool isArmed) =>
        // The clip contains two cycles, so that the coat and the hat needn't swing in the same way at every step.
        stage.Loop(isArmed ? name + "Armed" : name, gait.Round * 2f, time => gait.At(time, isArmed), gait.Speed)
            .Call(0f, "StepHandler", 0)
            .Call(gait.Round * 0.5f, "StepHandler", 1)
            .Call(gait.Round, "StepHandler", 0)
            .Call(gait.Round * 1.5f, "StepHandler", 1);

    /// <summary>Clip in which the hero stretches out like a paper plane, flies along close to the ground and lands on his feet.</summary>
    public static AnimationClip Dodge(HeroStage stage)
    {
        const float way = 3.1f;
        var dart = Ready with
        {
            Hips = new(0f, -0.10f, -0.10f), HipsTurn = new(74f, 0f, 0f), Chest = new(4f, 0f, 0f), Look = new(-46f, 0f, 0f),
            Tuck = new(1f, 0f, 0f),
            RightArm = new(52f, -16f, 1f), Blade = new(44f, -14f, 0f), LeftArm = new(52f, -16f, 1f),
            LeftFoot = new(-0.07f, 0.03f, 0.02f), RightFoot = new(0.07f, 0.06f, -0.04f), LeftSole = new(64f, 0f, 0f),
            RightSole = new(64f, 0f, 0f),
        };
        var landing = Ready with
        {
            Hips = new(0f, -0.22f, -0.05f), HipsTurn = new(4f, 14f, 0f), Chest = new(22f, 4f, 0f),
            RightArm = new(58f, 10f, 0.95f), Blade = new(70f, 60f, 0f), LeftArm = new(50f, 60f, 0.9f),
            LeftFoot = Ready.LeftFoot + Vector3.Forward * way, RightFoot = Ready.RightFoot + Vector3.Forward * way,
        };
        return stage.Play("Dodge", 0.42f, new Score<HeroPose>()
            .At(-0.03f, Ready)
            .At(0.02f, Ready with
            {
                Hips = new(0f, -0.17f, 0.02f), HipsTurn = new(26f, 0f, 0f), RightArm = new(40f, -10f, 0.9f), Blade = new(68f, 10f, 0f),
                LeftArm = new(40f, -10f, 0.9f)
            })
            .At(0.08f, dart)
            .At(0.21f, dart with { HipsTurn = new(66f, 0f, 0f), Hips = new(0f, -0.14f, -0.06f) })
            .At(0.29f, landing)
            .At(0.34f, landing with { Hips = new(0f, -0.20f, 0.01f) })
            .At(0.42f, landing with
            {
                Hips = Ready.Hips, HipsTurn = Ready.HipsTurn, Chest = Ready.Chest, RightArm = Ready.RightArm, Blade = Ready.Blade,
                LeftArm = Ready.LeftArm
            }),
            new Score<Vector3>().At(-0.02f, new(0f, 0f, -0.085f)).At(0.03f, new(0f, 0f, 0.27f)).At(0.22f, new(0f, 0f, 2.52f))
                .At(0.36f, new(0f, 0f, way)));
    }

    private static HeroPose Flying => Easy with
    {
        Hips = new(0f, 0.02f, 0f), HipsTurn = new(8f, 0f, 0f), Chest = new(6f, 0f, 0f), Look = new(10f, 0f, 0f), Tuck = new(1f, 0f, 0f),
        RightArm = new(62f, 96f, 0.92f), Blade = new(70f, 100f, 0f), LeftArm = new(66f, 92f, 0.92f),
        LeftFoot = new(-0.10f, 0.17f, 0.20f), RightFoot = new(0.11f, 0.12f, -0.22f), LeftSole = new(12f, 4f, 0f),
        RightSole = new(62f, 4f, 0f),
    };

    public static AnimationClip TakeOff(HeroStage stage) => stage.Play("JumpStart", 0.22f, new Score<HeroPose>()
        .At(0f, Easy with
        {
            Hips = new(0f, -0.17f, 0f), HipsTurn = new(22f, 0f, 0f), RightArm = new(24f, -34f, 0.95f), LeftArm = new(24f, -34f, 0.95f),
            Blade = new(66f, 30f, 0f)
        })
        .At(0.08f, Flying with
        {
            Hips = new(0f, 0.05f, 0f), HipsTurn = new(4f, 0f, 0f), LeftFoot = new(-0.09f, 0f, 0.02f),
            RightFoot = new(0.09f, -0.02f, -0.08f), LeftSole = new(50f, 0f, 0f), RightArm = new(40f, 130f, 1f), LeftArm = new(40f, 130f, 1f)
        })
        .At(0.22f, Flying), carried: new(0f, 2f, 3f));

    public static AnimationClip Fly(HeroStage stage) => stage.Loop("JumpAir", 0.6f, static time =>
    {
        var paddle = MathF.Sin(time / 0.6f * MathF.Tau);
        return Flying with
        {
            RightArm = Flying.RightArm + new Vector3(6f * paddle, 10f * paddle, 0f),
            LeftArm = Flying.LeftArm + new Vector3(6f * paddle, -10f * paddle, 0f),
            LeftFoot = Flying.LeftFoot + new Vector3(0f, 0f, 0.03f * paddle),
            RightFoot = Flying.RightFoot - new Vector3(0f, 0f, 0.03f * paddle),
        };
    }, carried: new(0f, -1f, 3.5f));

    /// <summary>Clip for the end of a jump: the last eight frames, at 30 per second, before the hero touches the ground.</summary>
    public static AnimationClip ReachDown(HeroStage stage) => stage.Play("JumpEnd", 8f / 30f, new Score<HeroPose>()
        .At(0f, Flying)
        .At(8f / 30f, Flying with
        {
            Hips = new(0f, -0.02f, -0.02f), HipsTurn = new(2f, 0f, 0f), LeftFoot = new(-0.12f, 0.01f, 0.10f),
            RightFoot = new(0.12f, 0.02f, 0.02f), LeftSole = new(-8f, 4f, 0f), RightSole = new(4f, 4f, 0f), RightArm = new(70f, 70f, 0.95f),
            LeftArm = new(70f, 70f, 0.95f)
        }),
        carried: new(0f, -3f, 3f));

    public static AnimationClip Land(HeroStage stage)
    {
        var feet = Easy with { LeftFoot = new(-0.12f, 0f, 0.10f), RightFoot = new(0.12f, 0f, 0.02f) };
        return stage.Play("Landed", 0.42f, new Score<HeroPose>()
            .At(0f, feet with
            {
                Hips = new(0f, -0.05f, 0f), RightArm = new(70f, 70f, 0.95f), LeftArm = new(70f, 70f, 0.95f), Blade = new(70f, 90f, 0f)
            })
            .At(0.09f, feet with
            {
                Hips = new(0f, -0.24f, -0.03f), HipsTurn = new(18f, 0f, 0f), Chest = new(22f, 0f, 0f), RightArm = new(44f, 10f, 0.95f),
                LeftArm = new(44f, 10f, 0.95f), Blade = new(60f, 60f, 0f)
            })
            .At(0.26f, feet with { Hips = new(0f, 0f, 0f), Chest = new(-2f, 0f, 0f) })
            .At(0.42f, feet));
    }

    /// <summary>Clip in which the hero slides down a slope in a sitting position.</summary>
    public static AnimationClip Slide(HeroStage stage) => stage.Loop("Slide", 0.7f, static time =>
    {
        var (joy, late) = (MathF.Sin(time / 0.7f * MathF.Tau), MathF.Cos(time / 0.7f * MathF.Tau));
        return Easy with
        {
            Hips = new(0.01f * joy, -0.43f + 0.012f * late, -0.08f), HipsTurn = new(-24f, 0f, 4f * joy), Chest = new(14f, 0f, -6f * joy),
            Look = new(-2f, 0f, 0f),
            RightArm = new(58f, 128f + 10f * joy, 0.95f), LeftArm = new(58f, 128f - 10f * joy, 0.95f), Blade = new(60f, 140f, 0f),
            LeftFoot = new(-0.12f, 0.04f + 0.02f * late, 0.38f), RightFoot = new(0.12f, 0.10f - 0.02f * late, 0.30f),
            LeftSole = new(-34f, 10f, 0f), RightSole = new(-26f, 14f, 0f),
        };
    }, carried: new(0f, -1f, 5f));

    /// <summary>Clip in which the hero leans with both hands against an object and walks with it: 1 forwards, -1 backwards.</summary>
    public static AnimationClip Push(HeroStage stage, int way)
    {
        var gait = HeroGait.Walk with { Speed = PushSpeed, Round = 0.5f, Stance = 0.62f, Lift = 0.06f };
        return stage.Loop(way > 0 ? "PushWalk" : "PullWalk", gait.Round * 2f, time =>
        {
            var steps = gait.At(way * time, false);
            return steps with
            {
                Hips = new(0f, -0.13f + 0.008f * MathF.Sin(time / gait.Round * MathF.Tau), -0.02f),
                HipsTurn = new(24f, steps.HipsTurn.y * 0.5f, 0f), Chest = new(14f, 0f, 0f), Look = new(18f, 0f, 0f),
                RightArm = new(2f, 112f, 0.84f), LeftArm = new(2f, 112f, 0.84f),
            };
        }, way * gait.Speed)
            .Call(0f, "StepHandler", 0)
            .Call(gait.Round * 0.5f, "StepHandler", 1)
            .Call(gait.Round, "StepHandler", 0)
            .Call(gait.Round * 1.5f, "StepHandler", 1);
    }

    /// <summary>Clip in which the hero folds up and lies on the ground like a sheet of paper.</summary>
    public static AnimationClip Die(HeroStage stage)
    {
        var knees = Easy with
        {
            Hips = new(0f, -0.30f, 0.05f), HipsTurn = new(-8f, 10f, 6f), Chest = new(26f, 10f, 8f), Look = new(34f, 12f, 10f),
            RightArm = new(24f, 10f, 0.95f), LeftArm = new(24f, 16f, 0.95f), Blade = new(50f, 60f, 0f),
            LeftFoot = new(-0.14f, 0f, -0.14f), RightFoot = new(0.14f, 0f, -0.20f), LeftSole = new(60f, 4f, 0f),
            RightSole = new(64f, 4f, 0f),
        };
        return stage.Play("Death", 1.3f, new Score<HeroPose>()
            .At(0f, Easy)
            .At(0.12f, Easy with
            {
                Hips = new(0f, 0.01f, -0.06f), HipsTurn = new(-12f, 0f, 0f), Chest = new(-20f, 12f, 0f), Look = new(-24f, 8f, 0f),
                RightArm = new(60f, 80f, 0.95f), LeftArm = new(60f, 80f, 0.95f)
            })
            .At(0.45f, knees)
            .At(0.62f, knees with { HipsTurn = new(-2f, 12f, 6f) })
            .At(0.95f, knees with
            {
                Hips = new(0f, -0.49f, 0.10f), HipsTurn = new(78f, 16f, 0f), Chest = new(8f, 8f, 0f), Look = new(70f, 26f, 0f),
                RightArm = new(40f, 150f, 0.95f), LeftArm = new(60f, 120f, 0.9f), Blade = new(30f, 170f, 0f),
                LeftFoot = new(-0.13f, 0.02f, -0.44f), RightFoot = new(0.16f, 0.02f, -0.38f), LeftSole = new(80f, 8f, 0f),
                RightSole = new(80f, 8f, 0f),
            }));
    }
}
