using Engine;

namespace Vimbrel.Content;

/// <summary>
/// The hero's attack clips. Each attack draws back, swings within a few frames and follows through: from right to left, from left to right,
/// down from above, and once all around.
/// </summary>
internal static class HeroFight
{
    private static HeroPose Ready => HeroPose.Ready;

    // The pose in which the first attack ends and the second one starts.
    private static HeroPose OverLeft => Ready with
    {
        Hips = new(0.02f, -0.085f, 0.05f), HipsTurn = new(8f, -26f, 0f), Chest = new(8f, -40f, 4f),
        RightArm = new(-46f, 82f, 0.86f), Blade = new(-118f, 86f, 0f), LeftArm = new(48f, -22f, 0.85f),
    };

    public static AnimationClip First(HeroStage stage)
    {
        const float way = 0.45f;
        var step = Ready with
        {
            LeftFoot = new(-0.12f, 0f, 0.09f + way), RightFoot = new(0.15f, 0f, -0.08f), RightSole = new(28f, 30f, 0f)
        };
        var drawn = step with
        {
            Hips = new(0.02f, -0.07f, -0.03f), HipsTurn = new(2f, 40f, 0f), Chest = new(0f, 42f, -5f),
            RightArm = new(62f, 104f, 0.80f), Blade = new(128f, 78f, 0f), LeftArm = new(8f, 74f, 0.90f),
            LeftFoot = new(-0.12f, 0.07f, 0.24f), LeftSole = new(-12f, 8f, 0f), RightSole = new(4f, 30f, 0f),
        };
        var through = step with
        {
            Hips = new(0f, -0.10f, 0.06f), HipsTurn = new(9f, 4f, 0f), Chest = new(10f, -2f, 0f),
            RightArm = new(16f, 84f, 1f), Blade = new(10f, 86f, 0f), LeftArm = new(40f, 10f, 0.85f),
        };
        var out_ = OverLeft with { LeftFoot = step.LeftFoot, RightFoot = step.RightFoot, RightSole = new(40f, 30f, 0f) };
        var end = Ready with { LeftFoot = Ready.LeftFoot + Vector3.Forward * way, RightFoot = Ready.RightFoot + Vector3.Forward * way };
        // The clip starts 0.03 s into the movement, so that the first frame after the button press already shows the hero moving.
        return stage.Play("Attack01", 0.46f, new Score<HeroPose>()
            .At(-0.03f, Ready)
            .At(0.045f, drawn)
            .At(0.065f, drawn with { HipsTurn = new(4f, 34f, 0f), LeftFoot = step.LeftFoot, LeftSole = new(0f, 8f, 0f) })
            .At(0.115f, through)
            .At(0.160f, out_)
            .At(0.26f, out_ with { Blade = new(-132f, 78f, 0f), Chest = new(7f, -46f, 4f) })
            .At(0.35f, end with
            {
                Hips = new(0f, -0.05f, 0f), RightFoot = end.RightFoot + new Vector3(0f, 0.05f, -0.12f), RightArm = new(6f, 52f, 0.8f),
                Blade = new(-40f, 84f, 0f)
            })
            .At(0.46f, end),
            new Score<Vector3>().At(0f, default).At(0.13f, new(0f, 0f, way * 0.92f)).At(0.22f, new(0f, 0f, way)));
    }

    public static AnimationClip Second(HeroStage stage)
    {
        const float way = 0.40f;
        var step = Ready with { RightFoot = new(0.14f, 0f, 0.20f + way), RightSole = new(0f, 16f, 0f), LeftSole = new(30f, 20f, 0f) };
        var drawn = OverLeft with
        {
            HipsTurn = new(4f, -36f, 0f), Chest = new(4f, -50f, 6f), RightArm = new(-52f, 96f, 0.74f), Blade = new(-140f, 92f, 0f),
            RightFoot = new(0.14f, 0.07f, 0.15f)
        };
        var through = step with
        {
            Hips = new(0f, -0.10f, 0.05f), HipsTurn = new(9f, 0f, 0f), Chest = new(8f, 0f, 0f),
            RightArm = new(0f, 86f, 1f), Blade = new(-8f, 92f, 0f), LeftArm = new(36f, 30f, 0.8f),
        };
        var out_ = step with
        {
            Hips = new(0.02f, -0.08f, 0.05f), HipsTurn = new(4f, 30f, 0f), Chest = new(2f, 36f, -6f),
            RightArm = new(68f, 92f, 0.98f), Blade = new(112f, 100f, 0f), LeftArm = new(30f, 56f, 0.75f),
        };
        var end = Ready with { LeftFoot = Ready.LeftFoot + Vector3.Forward * way, RightFoot = Ready.RightFoot + Vector3.Forward * way };
        return stage.Play("Attack02", 0.46f, new Score<HeroPose>()
            .At(-0.03f, OverLeft)
            .At(0.045f, drawn)
            .At(0.065f, drawn with { HipsTurn = new(6f, -28f, 0f), RightFoot = step.RightFoot })
            .At(0.115f, through)
            .At(0.160f, out_)
            .At(0.26f, out_ with { Blade = new(126f, 96f, 0f), Chest = new(2f, 42f, -6f) })
            .At(0.35f, end with
            {
                RightFoot = end.RightFoot + new Vector3(0f, 0.05f, 0.12f), RightArm = new(44f, 52f, 0.85f), Blade = new(58f, 82f, 0f)
            })
            .At(0.46f, end),
            new Score<Vector3>().At(0f, default).At(0.13f, new(0f, 0f, way * 0.92f)).At(0.22f, new(0f, 0f, way)));
    }

    /// <summary>Clip of the final attack: a leap, then a swing down from above with both hands.</summary>
    public static AnimationClip Final(HeroStage stage)
    {
        const float way = 0.85f;
        var crouch = Ready with
        {
            Hips = new(0f, -0.17f, -0.03f), HipsTurn = new(16f, 10f, 0f), Chest = new(14f, 14f, 0f), Look = new(-6f, 0f, 0f),
            RightArm = new(30f, 40f, 0.7f), Blade = new(70f, 20f, 0f), LeftArm = new(20f, 60f, 0.7f),
        };
        var high = Ready with
        {
            Hips = new(0f, 0.42f, 0.05f), HipsTurn = new(-14f, 0f, 0f), Chest = new(-20f, 8f, 0f), Look = new(14f, 0f, 0f),
            Tuck = new(1f, 0f, 0f),
            RightArm = new(2f, 186f, 0.88f), Blade = new(4f, 268f, 0f), LeftArm = new(-16f, 178f, 0.86f),
            LeftFoot = new(-0.10f, 0.20f, 0.16f), RightFoot = new(0.11f, 0.16f, -0.20f), LeftSole = new(20f, 4f, 0f),
            RightSole = new(50f, 4f, 0f),
        };
        var landed = Ready with
        {
            Hips = new(0f, -0.20f, 0.08f), HipsTurn = new(22f, 0f, 0f), Chest = new(34f, -4f, 0f), Look = new(10f, 0f, 0f),
            RightArm = new(-4f, 84f, 1f), Blade = new(-2f, 122f, 0f), LeftArm = new(-16f, 80f, 0.95f),
            LeftFoot = new(-0.16f, 0f, way + 0.20f), RightFoot = new(0.17f, 0f, way - 0.22f), RightSole = new(34f, 20f, 0f),
        };
        var end = Ready with { LeftFoot = Ready.LeftFoot + Vector3.Forward * way, RightFoot = Ready.RightFoot + Vector3.Forward * way };
        return stage.Play("AttackFinal", 0.75f, new Score<HeroPose>()
            .At(-0.03f, Ready)
            .At(0.05f, crouch)
            .At(0.13f, high)
            .At(0.17f, high with { Hips = new(0f, 0.36f, 0.06f), Chest = new(-26f, 6f, 0f), Blade = new(4f, 282f, 0f) })
            .At(0.215f, landed with
            {
                Hips = new(0f, -0.04f, 0.08f), Chest = new(12f, 0f, 0f), RightArm = new(0f, 126f, 1f), LeftArm = new(-12f, 122f, 0.95f),
                Blade = new(0f, 152f, 0f)
            })
            .At(0.24f, landed)
            .At(0.40f, landed with { Hips = new(0f, -0.17f, 0.07f), Chest = new(30f, -4f, 0f) })
            .At(0.58f, end with
            {
                Hips = new(0f, -0.07f, 0f), RightFoot = end.RightFoot + new Vector3(0f, 0.03f, -0.04f), Blade = new(14f, 66f, 0f)
            })
            .At(0.75f, end),
            new Score<Vector3>().At(0.03f, default).At(0.22f, new(0f, 0f, way)));
    }

    private static HeroPose Coiled => Ready with
    {
        Hips = new(0.02f, -0.16f, -0.04f), HipsTurn = new(10f, 38f, 0f), Chest = new(12f, 34f, -4f), Look = new(2f, -4f, 0f),
        RightArm = new(64f, 30f, 0.92f), Blade = new(112f, 78f, 0f), LeftArm = new(-12f, 66f, 0.82f),
        LeftFoot = new(-0.19f, 0f, 0.17f), RightFoot = new(0.19f, 0f, -0.16f), RightSole = new(6f, 40f, 0f),
    };

    /// <summary>Clip of the charged pose: the hero is twisted like a spring and trembles.</summary>
    public static AnimationClip Charge(HeroStage stage) => stage.Loop("ChargeAttackReady", 0.8f, static time =>
    {
        var breath = System.MathF.Sin(time / 0.8f * System.MathF.Tau);
        var tremble = System.MathF.Sin(time / 0.8f * System.MathF.Tau * 8f);
        return Coiled with
        {
            Hips = Coiled.Hips + new Vector3(0.004f * tremble, 0.012f * breath, 0f),
            Chest = Coiled.Chest + new Vector3(2f * breath, 1.2f * tremble, 0f),
            Blade = Coiled.Blade + new Vector3(2.5f * tremble, 3f * breath, 0f),
        };
    });

    /// <summary>Clip of the charged attack: a full rotation on the ball of one foot, with the sword at arm's length.</summary>
    public static AnimationClip Spin(HeroStage stage)
    {
        var wide = Coiled with
        {
            Hips = new(0f, 0.05f, 0f), HipsTurn = new(4f, -160f, 0f), Chest = new(2f, 6f, 0f), Look = new(0f, 0f, 0f),
            Tuck = new(1f, 0f, 0f),
            RightArm = new(74f, 0f, 1f), Blade = new(62f, 0f, 0f), LeftArm = new(70f, 80f, 0.9f),
            LeftFoot = new(-0.07f, 0f, 0f), RightFoot = new(0.14f, 0.13f, -0.16f), LeftSole = new(38f, 0f, 0f),
            RightSole = new(50f, 0f, 0f),
        };
        var end = Ready with { HipsTurn = new(0f, -348f, 0f), Chest = new(6f, 6f, 0f) };
        return stage.Play("ChargeAttack", 0.65f, new Score<HeroPose>()
            .At(0f, Coiled)
            .At(0.02f, Coiled with { Hips = new(0.02f, -0.19f, -0.05f), HipsTurn = new(10f, 50f, 0f), Blade = new(124f, 76f, 0f) })
            .At(0.07f, wide with { HipsTurn = new(8f, -20f, 0f), Hips = new(0f, -0.02f, 0f) })
            .At(0.17f, wide with { HipsTurn = new(4f, -190f, 0f) })
            .At(0.27f, wide with { HipsTurn = new(6f, -352f, 0f), Hips = new(0f, 0f, 0f) })
            .At(0.31f, wide with
            {
                HipsTurn = new(8f, -372f, 0f), Hips = new(0f, -0.08f, 0f), RightArm = new(34f, 70f, 1f), Blade = new(8f, 88f, 0f)
            })
            .At(0.36f, end with
            {
                Hips = new(0f, -0.15f, 0.02f), HipsTurn = new(10f, -384f, 0f), Chest = new(14f, -30f, 0f), RightArm = new(-10f, 74f, 0.95f),
                Blade = new(-64f, 76f, 0f), LeftFoot = Coiled.LeftFoot, RightFoot = Coiled.RightFoot
            })
            .At(0.48f, end with
            {
                Hips = new(0f, -0.12f, 0.02f), HipsTurn = new(8f, -380f, 0f), RightArm = new(0f, 66f, 0.9f), Blade = new(-50f, 74f, 0f),
                LeftFoot = Coiled.LeftFoot, RightFoot = Coiled.RightFoot
            })
            .At(0.65f, end));
    }

    /// <summary>
    /// Clip in which the blade bounces off and throws the hero back on his heels. He doesn't step back, because the game would apply the
    /// movement forwards and push him into the obstacle.
    /// </summary>
    public static AnimationClip Repelled(HeroStage stage)
    {
        var thrown = Ready with
        {
            Hips = new(0f, -0.05f, -0.16f), HipsTurn = new(-16f, 24f, 0f), Chest = new(-22f, 34f, -8f), Look = new(-10f, 6f, 0f),
            RightArm = new(58f, 142f, 0.96f), Blade = new(60f, 196f, 0f), LeftArm = new(62f, 70f, 0.95f),
            LeftFoot = new(-0.14f, 0.10f, 0.02f), LeftSole = new(-30f, 8f, 0f), RightFoot = new(0.16f, 0f, -0.26f),
        };
        return stage.Play("Repelled", 0.45f, new Score<HeroPose>()
            .At(-0.02f, Ready with { RightArm = new(10f, 80f, 0.9f), Blade = new(10f, 90f, 0f) })
            .At(0.05f, thrown)
            .At(0.15f, thrown with
            {
                Hips = new(0f, -0.13f, -0.12f), HipsTurn = new(-4f, 16f, 0f), LeftFoot = new(-0.14f, 0f, 0.08f), LeftSole = default
            })
            .At(0.28f, Ready with
            {
                Hips = new(0f, -0.11f, 0.02f), HipsTurn = new(12f, 10f, 0f), Chest = new(14f, 8f, 0f), RightArm = new(48f, 60f, 0.85f),
                Blade = new(50f, 96f, 0f)
            })
            .At(0.45f, Ready));
    }
}
