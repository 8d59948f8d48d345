using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>The hero's clips for gestures, interactions and idling.</summary>
internal static class HeroGestures
{
    private const string Done = "InteractAnimationEventHandler";

    private static HeroPose Ready => HeroPose.Ready;
    private static HeroPose Easy => HeroPose.Easy;

    /// <summary>
    /// Clip in which the hero puts the sword on his back, over his shoulder. Halfway, the sword is attached to his back instead of his
    /// hand.
    /// </summary>
    public static AnimationClip Sheathe(HeroStage stage) => stage.Play("SwordSheathed", 0.56f, new Score<HeroPose>()
        .At(0f, Ready)
        .At(0.16f, Ready with { RightArm = new(18f, 160f, 0.92f), Blade = new(-10f, 250f, 0f) })
        .At(0.28f, Ready with { RightArm = new(-8f, 236f, 0.66f), Blade = new(-37f, 358f, 0f) })
        .At(0.40f, Ready with { RightArm = new(30f, 150f, 0.80f), Blade = new(10f, 280f, 0f) })
        .At(0.56f, Easy with { Blade = new(10f, 90f, 0f) }));

    public static AnimationClip Draw(HeroStage stage) => stage.Play("SwordUnsheathed", 0.50f, new Score<HeroPose>()
        .At(0f, Easy with { Blade = new(10f, 90f, 0f) })
        .At(0.12f, Easy with { RightArm = new(24f, 150f, 0.82f), Blade = new(10f, 280f, 0f) })
        .At(0.25f, Easy with { RightArm = new(-8f, 236f, 0.66f), Blade = new(-37f, 358f, 0f) })
        .At(0.35f, Ready with { RightArm = new(16f, 158f, 1f), Blade = new(-10f, 244f, 0f) })
        .At(0.50f, Ready));

    /// <summary>Clip in which the upper body flinches after a hit. The legs continue their movement.</summary>
    public static AnimationClip Flinch(HeroStage stage) => stage.Play("GetHit", 0.45f, new Score<HeroPose>()
        .At(0f, Ready)
        .At(0.06f, Ready with
        {
            Chest = new(-24f, -24f, 10f), Look = new(-20f, -14f, 12f), RightArm = new(64f, 60f, 0.9f), Blade = new(80f, 110f, 0f),
            LeftArm = new(66f, 96f, 0.8f)
        })
        .At(0.20f, Ready with
        {
            Chest = new(20f, -8f, 4f), Look = new(16f, -4f, 4f), RightArm = new(40f, 30f, 0.85f), LeftArm = new(14f, 84f, 0.62f)
        })
        .At(0.45f, Ready));

    // Idle animations. The first one exists with and without the sword in the hand.

    public static AnimationClip LookAround(HeroStage stage, bool isArmed)
    {
        var rest = isArmed ? Ready : Easy;
        return stage.Play(isArmed ? "IdleArmed" : "Idle", 3.2f, new Score<HeroPose>()
            .At(0f, rest)
            .At(0.45f, rest with
            {
                Look = new(4f, -52f, 6f), Chest = new(2f, -16f, 0f), Hips = rest.Hips + new Vector3(-0.035f, -0.01f, 0f),
                HipsTurn = new(0f, -4f, 3f)
            })
            .At(1.10f, rest with
            {
                Look = new(-8f, -56f, 8f), Chest = new(0f, -20f, 0f), Hips = rest.Hips + new Vector3(-0.04f, -0.01f, 0f),
                HipsTurn = new(0f, -6f, 3f)
            })
            .At(1.55f, rest with
            {
                Look = new(6f, 44f, -4f), Chest = new(2f, 18f, 0f), Hips = rest.Hips + new Vector3(0.035f, -0.01f, 0f),
                HipsTurn = new(0f, 12f, -3f)
            })
            .At(2.30f, rest with
            {
                Look = new(-4f, 52f, -10f), Chest = new(0f, 20f, 0f), Hips = rest.Hips + new Vector3(0.04f, -0.01f, 0f),
                HipsTurn = new(0f, 12f, -3f)
            })
            .At(2.75f, rest with { Look = new(10f, 0f, 0f) })
            .At(3.2f, rest));
    }

    /// <summary>Clip in which the hero smooths the folds of his hat and rocks on his toes.</summary>
    public static AnimationClip SmoothHat(HeroStage stage)
    {
        var hold = Easy with
        {
            RightArm = new(24f, 146f, 0.93f), LeftArm = new(24f, 146f, 0.93f), Look = new(14f, 0f, 0f), Chest = new(-4f, 0f, 0f)
        };
        var toes = Easy with
        {
            Hips = new(0f, 0.035f, 0.03f), LeftSole = new(34f, 4f, 0f), RightSole = new(34f, 12f, 0f), RightArm = new(26f, -18f, 0.95f),
            LeftArm = new(26f, -18f, 0.95f), Chest = new(-6f, 0f, 0f)
        };
        return stage.Play("IdleHat", 3.0f, new Score<HeroPose>()
            .At(0f, Easy)
            .At(0.35f, hold)
            .At(0.60f, hold with { RightArm = new(30f, 132f, 0.98f), LeftArm = new(18f, 156f, 0.93f), Look = new(10f, 0f, 9f) })
            .At(0.85f, hold with { RightArm = new(18f, 156f, 0.93f), LeftArm = new(30f, 132f, 0.98f), Look = new(10f, 0f, -9f) })
            .At(1.10f, hold)
            .At(1.50f, Easy)
            .At(1.75f, toes)
            .At(2.00f, Easy)
            .At(2.25f, toes)
            .At(2.55f, Easy)
            .At(3.0f, Easy));
    }

    /// <summary>Clip in which the hero looks along the blade and spins it once.</summary>
    public static AnimationClip TryBlade(HeroStage stage)
    {
        var along = Ready with
        {
            RightArm = new(-14f, 94f, 0.72f), Blade = new(-58f, 108f, 0f), LeftArm = new(-10f, 96f, 0.70f), Look = new(8f, -26f, 14f),
            Chest = new(0f, 10f, 0f), HipsTurn = new(0f, 6f, 0f)
        };
        return stage.Play("IdleBlade", 2.8f, new Score<HeroPose>()
            .At(0f, Ready)
            .At(0.45f, along)
            .At(1.15f, along with { Blade = new(-50f, 116f, 0f), Look = new(6f, -34f, 16f) })
            .At(1.55f, Ready with { RightArm = new(48f, 72f, 0.95f), Blade = new(40f, 90f, 0f), Look = new(4f, 24f, 0f) })
            .At(1.75f, Ready with { RightArm = new(46f, 80f, 0.95f), Blade = new(40f, 210f, 0f), Look = new(0f, 26f, 0f) })
            .At(1.95f, Ready with { RightArm = new(48f, 70f, 0.95f), Blade = new(40f, 330f, 0f), Look = new(0f, 24f, 0f) })
            .At(2.15f, Ready with { RightArm = new(44f, 62f, 0.95f), Blade = new(40f, 448f, 0f), Look = new(4f, 14f, 0f) })
            .At(2.8f, Ready with { Blade = Ready.Blade + new Vector3(0f, 360f, 0f) }));
    }

    // Clips in which the hero uses objects. Each clip calls "InteractAnimationEventHandler" at the moment at which the use takes effect.

    /// <summary>Clip in which the hero turns a crank with both hands while the button is held.</summary>
    public static AnimationClip TurnHandle(HeroStage stage) => stage.Loop("TurnHandle", 1.1f, static time =>
    {
        var (sin, cos) = MathF.SinCos(time / 1.1f * MathF.Tau);
        return Easy with
        {
            Hips = new(0.02f * cos, -0.09f - 0.03f * sin, 0.02f), HipsTurn = new(10f, 0f, 0f), Chest = new(12f - 8f * sin, 10f * cos, 0f),
            Look = new(22f, 0f, 0f),
            RightArm = new(-10f + 16f * cos, 74f + 22f * sin, 0.88f), LeftArm = new(-10f - 16f * cos, 74f + 22f * sin, 0.88f),
            LeftFoot = new(-0.15f, 0f, 0.14f), RightFoot = new(0.15f, 0f, -0.10f),
        };
    }).Call(0.3f, Done);

    /// <summary>Clip in which the hero pushes with both hands against an object that gives way slowly.</summary>
    public static AnimationClip Shove(HeroStage stage) => stage.Loop("Shove", 1f, static time =>
    {
        var strain = MathF.Sin(time * MathF.Tau);
        return Easy with
        {
            Hips = new(0f, -0.13f, -0.02f + 0.02f * strain), HipsTurn = new(24f, 0f, 0f), Chest = new(12f + 4f * strain, 0f, 0f),
            Look = new(16f, 0f, 0f),
            RightArm = new(2f, 112f, 0.86f), LeftArm = new(2f, 112f, 0.86f),
            LeftFoot = new(-0.12f, 0f, 0.14f), RightFoot = new(0.13f, 0f, -0.26f), RightSole = new(32f, 10f, 0f),
        };
    }).Call(0.3f, Done);

    public static AnimationClip Grab(HeroStage stage)
    {
        var low = Easy with
        {
            Hips = new(0f, -0.24f, -0.02f), HipsTurn = new(30f, 0f, 0f), Chest = new(34f, 10f, 0f), Look = new(44f, 0f, 0f),
            LeftArm = new(-8f, 64f, 1f), RightArm = new(24f, -20f, 0.9f), LeftFoot = new(-0.13f, 0f, 0.14f), RightSole = new(30f, 14f, 0f)
        };
        return stage.Play("Grab", 0.85f, new Score<HeroPose>()
            .At(0f, Easy)
            .At(0.28f, low)
            .At(0.40f, low with { LeftArm = new(-8f, 70f, 0.85f) })
            .At(0.60f, Easy with { Chest = new(-4f, 0f, 0f), LeftArm = new(-14f, 96f, 0.62f), Look = new(16f, -8f, 0f) })
            .At(0.85f, Easy)).Call(0.32f, Done);
    }

    public static AnimationClip Kick(HeroStage stage, bool isFast)
    {
        var pace = isFast ? 0.62f : 1f;
        var back = Easy with
        {
            Hips = new(-0.06f, -0.03f, -0.04f), HipsTurn = new(10f, 14f, 0f), Chest = new(6f, -10f, 0f),
            RightFoot = new(0.12f, 0.16f, -0.30f), RightSole = new(56f, 0f, 0f), LeftArm = new(36f, 56f, 0.9f),
            RightArm = new(44f, -24f, 0.95f), Blade = new(60f, 40f, 0f)
        };
        var hit = Easy with
        {
            Hips = new(-0.05f, -0.02f, 0.03f), HipsTurn = new(-22f, -16f, 0f), Chest = new(18f, 14f, 0f),
            RightFoot = new(0.05f, 0.34f, 0.50f), RightSole = new(-30f, 0f, 0f), LeftArm = new(50f, -30f, 0.95f),
            RightArm = new(50f, 40f, 0.95f), Blade = new(70f, 60f, 0f)
        };
        return stage.Play(isFast ? "FastKick" : "Kick", 0.85f * pace, new Score<HeroPose>()
            .At(0f, Easy)
            .At(0.24f * pace, back)
            .At(0.37f * pace, hit)
            .At(0.47f * pace, hit with { RightFoot = new(0.06f, 0.30f, 0.44f) })
            .At(0.70f * pace, Easy with { Hips = new(0f, -0.06f, 0f) })
            .At(0.85f * pace, Easy)).Call(0.36f * pace, Done);
    }

    public static AnimationClip ReachUp(HeroStage stage)
    {
        var high = Easy with
        {
            Hips = new(0f, 0.03f, 0.03f), LeftSole = new(32f, 4f, 0f), RightSole = new(32f, 12f, 0f), Chest = new(-10f, -12f, 0f),
            Look = new(-30f, 0f, 0f), RightArm = new(4f, 148f, 1f)
        };
        return stage.Play("InteractHigh", 0.95f, new Score<HeroPose>()
            .At(0f, Easy)
            .At(0.14f, Easy with { Hips = new(0f, -0.09f, 0f), Look = new(-16f, 0f, 0f) })
            .At(0.36f, high)
            .At(0.52f, high with { RightArm = new(4f, 128f, 0.92f), Hips = new(0f, 0f, 0.02f) })
            .At(0.95f, Easy)).Call(0.40f, Done);
    }

    public static AnimationClip Knock(HeroStage stage)
    {
        var near = Easy with
        {
            Hips = new(0f, -0.03f, 0.03f), Chest = new(4f, -14f, 0f), Look = new(0f, 10f, 8f), RightArm = new(0f, 112f, 0.66f)
        };
        var rap = near with { RightArm = new(-2f, 104f, 0.86f) };
        return stage.Play("Knock", 1.1f, new Score<HeroPose>()
            .At(0f, Easy).At(0.22f, near).At(0.30f, rap).At(0.40f, near).At(0.48f, rap).At(0.58f, near).At(0.66f, rap)
            .At(0.80f, near with { Look = new(0f, -20f, 12f) }).At(1.1f, Easy))
            .Call(0.66f, Done);
    }

    /// <summary>Clip in which the hero pulls the sword out of the ground and raises it.</summary>
    public static AnimationClip PickUpSword(HeroStage stage)
    {
        var grip = Ready with
        {
            Hips = new(0f, -0.22f, 0f), HipsTurn = new(22f, 0f, 0f), Chest = new(30f, -6f, 0f), Look = new(34f, 0f, 0f),
            RightArm = new(-6f, 52f, 0.95f), LeftArm = new(-10f, 54f, 0.95f), Blade = new(0f, 20f, 0f), LeftFoot = new(-0.17f, 0f, 0.10f),
            RightFoot = new(0.17f, 0f, -0.08f)
        };
        var up = Ready with
        {
            Hips = new(0f, 0.01f, 0f), Chest = new(-12f, -8f, 0f), Look = new(-34f, 8f, 0f), RightArm = new(16f, 166f, 1f),
            Blade = new(6f, 178f, 0f), LeftArm = new(30f, 24f, 0.7f), LeftFoot = grip.LeftFoot, RightFoot = grip.RightFoot
        };
        return stage.Play("SwordPickup", 2.2f, new Score<HeroPose>()
            .At(0f, Easy)
            .At(0.35f, grip)
            .At(0.62f, grip with { Hips = new(0.01f, -0.25f, -0.02f), Chest = new(34f, 6f, 0f) })
            .At(0.92f, up)
            .At(1.60f, up with { Blade = new(6f, 186f, 0f), Hips = new(0f, 0.02f, 0f) })
            .At(2.2f, Ready)).Call(0.64f, Done);
    }

    // Talking gestures, which play on separate animator layers above the body's.

    public static AnimationClip TalkWithHands(HeroStage stage) => stage.Play("TalkArms", 2.4f, new Score<HeroPose>()
        .At(0f, Easy with { LeftArm = new(26f, 62f, 0.70f), RightArm = new(22f, 52f, 0.74f), Blade = new(30f, 90f, 0f) })
        .At(0.40f, Easy with { LeftArm = new(48f, 86f, 0.78f), RightArm = new(26f, 50f, 0.74f), Blade = new(30f, 92f, 0f) })
        .At(0.85f, Easy with { LeftArm = new(14f, 74f, 0.62f), RightArm = new(30f, 60f, 0.74f), Blade = new(36f, 96f, 0f) })
        .At(1.30f, Easy with { LeftArm = new(40f, 70f, 0.84f), RightArm = new(46f, 80f, 0.80f), Blade = new(48f, 100f, 0f) })
        .At(1.85f, Easy with { LeftArm = new(20f, 84f, 0.66f), RightArm = new(18f, 64f, 0.70f), Blade = new(30f, 92f, 0f) })
        .At(2.4f, Easy with { LeftArm = new(26f, 62f, 0.70f), RightArm = new(22f, 52f, 0.74f), Blade = new(30f, 90f, 0f) }), loops: true);

    public static AnimationClip TalkWithHead(HeroStage stage) => stage.Loop("TalkHead", 1.6f, static time =>
    {
        var at = time / 1.6f * MathF.Tau;
        return Easy with { Look = new(4f * MathF.Sin(at * 3f) + 2f, 7f * MathF.Sin(at), 5f * MathF.Sin(at * 2f + 0.6f)) };
    });
}
