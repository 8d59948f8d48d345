using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>The boss's animation clips. In the crush attacks, it lands on its feet after 0.9 s, or on its back after 0.8486 s.</summary>
internal sealed class BossMoves(BossRig rig)
{
    private const float Above = 15f;

    /// <summary>
    /// Animation event for the moment when the boss hits the ground. The component for weapon trails receives it and shows a ring of dust.
    /// </summary>
    private const string Thud = nameof(PlayerWeaponTrail.WeaponTrailAnimationHandler);

    private readonly ClipMaker film = new(rig.Puppet);

    private static BossPose Sit => BossPose.Sit;

    private static BossPose Falling => Sit with
    {
        HipsTurn = new(10f, 0f, 0f), Head = new(16f, 0f, 0f), Held = new(1f, 0f, 0f), Mouth = new(22f, 0.2f, 0f),
        LeftHand = new(1.30f, 0.55f, 0.20f), RightHand = new(1.30f, 0.55f, 0.20f), LeftFoot = new(0.95f, 0.10f, 0.40f),
        RightFoot = new(0.95f, 0.10f, 0.40f),
    };

    private static BossPose Squashed => Sit with
    {
        Hips = new(0f, -0.16f, 0f), Chest = new(10f, 0f, 0f), Head = new(-6f, 0f, 0f), Mouth = new(2f, 0f, 0f),
        LeftHand = new(1.25f, -0.62f, 0.36f), RightHand = new(1.25f, -0.62f, 0.36f), LeftFoot = new(1.16f, 0f, 0.40f),
        RightFoot = new(1.16f, 0f, 0.40f),
    };

    // The pose in which the boss lies on its back, with the belly, the bright mark and the feet upwards.
    private static BossPose OnBack => Sit with
    {
        Hips = new(0f, 0.10f, 0.30f), HipsTurn = new(-112f, 0f, 0f), Chest = new(16f, 0f, 0f), Head = new(34f, 0f, 0f),
        Held = new(1f, 0f, 0f), Mouth = new(14f, 0.3f, 0f),
        LeftHand = new(1.28f, 0.10f, 0.10f), RightHand = new(1.28f, 0.10f, 0.10f), LeftFoot = new(0.95f, 0.08f, 0.46f),
        RightFoot = new(0.95f, 0.08f, 0.46f),
    };

    public AnimationClip Hidden() => film.Film("Hidden", 0.5f, true, null, _ => rig.Show(Falling with { Hips = new(0f, Above, 0f) }));

    public AnimationClip Land() => Play("Landing", 1.5f, new Score<BossPose>()
        .At(0f, Falling with { Hips = new(0f, Above, 0f) })
        .At(0.62f, Falling with { Hips = new(0f, 0.9f, 0f) })
        .At(0.72f, Squashed with { Hips = new(0f, -0.20f, 0f) })
        .At(0.95f, Sit with { Hips = new(0f, 0.06f, 0f), Chest = new(-6f, 0f, 0f) })
        .At(1.20f, Sit with
        {
            Chest = new(24f, 0f, 0f), Head = new(16f, 0f, 0f), LeftHand = new(0.30f, 0.05f, 0.95f), RightHand = new(1.35f, 0.20f, 0.10f)
        })
        .At(1.5f, Sit));

    public AnimationClip Landed() => Loop("Landed", 2.4f, static time =>
    {
        var (breath, late) = (MathF.Sin(time / 2.4f * MathF.Tau), MathF.Sin(time / 2.4f * MathF.Tau - 0.8f));
        return Sit with
        {
            Hips = new(0f, 0.02f * breath, 0f), Chest = new(-2f * breath, 0f, 0f),
            Head = new(2f * late, 5f * MathF.Sin(time / 2.4f * MathF.Tau + 1f), 0f), Mouth = new(3f, 0.35f + 0.35f * late, 0f)
        };
    });

    public AnimationClip Talk() => Loop("Talk", 2f, static time =>
    {
        var at = time / 2f * MathF.Tau;
        return Sit with
        {
            Hips = new(0f, 0.015f * MathF.Sin(at * 2f), 0f), Chest = new(4f + 4f * MathF.Sin(at), 7f * MathF.Sin(at + 0.6f), 0f),
            Head = new(-6f + 5f * MathF.Sin(at * 3f), 9f * MathF.Sin(at), 4f * MathF.Cos(at * 2f)),
            Mouth = new(13f + 12f * MathF.Sin(at * 5f), 0.3f, 0f),
            RightHand = new(0.95f + 0.15f * MathF.Sin(at * 2f), 0.05f + 0.22f * MathF.Sin(at), 0.80f),
            LeftHand = new(1.05f, -0.35f + 0.10f * MathF.Sin(at + 2f), 0.55f),
        };
    });

    /// <summary>Clip in which the boss sings. It sways to each side for two beats, with the chest out.</summary>
    public AnimationClip Sing() =>
        film.Film("Sing", 4f, true, static time => new Vector3(0.5f * Sway(time), 0f, 0f), time => rig.Show(Sung(time)));

    private static float Sway(float time) => MathF.Sin(time / 4f * MathF.Tau);

    private static BossPose Sung(float time)
    {
        var (sway, beat, swell) = (Sway(time), MathF.Abs(MathF.Sin(time * MathF.PI)),
            0.5f + 0.5f * MathF.Sin(time / 2f * MathF.Tau));
        return Sit with
        {
            Hips = new(0.10f * sway, 0.05f * beat, 0f), HipsTurn = new(-5f, 8f * sway, -5f * sway),
            Chest = new(-12f - 6f * swell, 6f * sway, -4f * sway), Head = new(-16f - 8f * swell, -8f * sway, 5f * sway),
            Mouth = new(24f + 14f * swell, 0.5f + 0.5f * swell, 0f),
            RightHand = new(1.28f, 0.30f + 0.30f * swell, 0.45f),
            LeftHand = new(0.42f + 0.85f * swell, 0.10f + 0.35f * swell, 0.85f - 0.35f * swell),
        };
    }

    public AnimationClip CrushToStanding() => Play("CrushToStanding", 1f, new Score<BossPose>()
        .At(0f, Falling with { Hips = new(0f, Above, 0f) })
        .At(0.35f, Falling with { Hips = new(0f, Above * 0.84f, 0f), HipsTurn = new(20f, 0f, 0f) })
        .At(0.65f, Falling with { Hips = new(0f, Above * 0.44f, 0f) })
        .At(0.9f, Sit with { Hips = new(0f, 0f, 0f), Mouth = new(2f, 0f, 0f) })
        .At(0.94f, Squashed with { Hips = new(0f, -0.24f, 0f) })
        .At(1f, Squashed)).Call(0.9f, Thud, 1, 1f);

    /// <summary>Clip in which the boss falls, turns over in the air by mistake and lands on its back.</summary>
    public AnimationClip CrushToBack() => Play("CrushToBack", 1.867f, new Score<BossPose>()
        .At(0f, Falling with { Hips = new(0f, Above, 0f) })
        .At(0.33f, Falling with { Hips = new(0f, Above * 0.84f, 0f), HipsTurn = new(6f, 0f, 0f) })
        .At(0.61f, Falling with
        {
            Hips = new(0f, Above * 0.44f, 0f), HipsTurn = new(-50f, 0f, 0f), LeftHand = new(1.1f, 0.85f, 0.4f),
            RightHand = new(1.1f, 0.85f, 0.4f)
        })
        .At(0.8486f, OnBack)
        .At(0.90f, OnBack with
        {
            Hips = new(0f, -0.06f, 0.30f), Mouth = new(36f, 0f, 0f), LeftFoot = new(1.15f, -0.05f, 0.60f),
            RightFoot = new(1.15f, -0.05f, 0.60f)
        })
        .At(1.12f, OnBack with { Hips = new(0f, 0.42f, 0.30f), HipsTurn = new(-120f, 0f, 10f) })
        .At(1.32f, OnBack with { Hips = new(0f, 0.06f, 0.30f), HipsTurn = new(-110f, 0f, -6f) })
        .At(1.5f, OnBack with { Hips = new(0f, 0.16f, 0.30f) })
        .At(1.867f, OnBack)).Call(0.8486f, Thud, 1, 1f);

    public AnimationClip LieOnBack() => Loop("CrushVulnerable", 1.6f, static time =>
    {
        var at = time / 1.6f * MathF.Tau;
        Vector3 Kick(float phase) =>
            new(0.06f * MathF.Sin(at * 2f + phase), 0.12f * MathF.Sin(at * 2f + phase), 0.14f * MathF.Cos(at * 2f + phase));
        return OnBack with
        {
            HipsTurn = new(-112f + 3f * MathF.Sin(at * 2f), 0f, 8f * MathF.Sin(at)),
            Head = new(34f + 6f * MathF.Sin(at * 2f), 10f * MathF.Sin(at), 0f), Mouth = new(12f + 8f * MathF.Sin(at * 2f), 0.3f, 0f),
            LeftFoot = OnBack.LeftFoot + Kick(0f), RightFoot = OnBack.RightFoot + Kick(2.2f), LeftHand = OnBack.LeftHand + Kick(1f),
            RightHand = OnBack.RightHand + Kick(3.4f),
        };
    });

    public AnimationClip GetUp() => Play("CrushGetUp", 1.3f, new Score<BossPose>()
        .At(0f, OnBack)
        .At(0.28f, OnBack with { HipsTurn = new(-134f, 0f, 0f), Chest = new(34f, 0f, 0f) })
        .At(0.55f, OnBack with
        {
            Hips = new(0f, 0.20f, 0.20f), HipsTurn = new(-60f, 0f, 0f), LeftHand = new(1.1f, -0.4f, 0.9f),
            RightHand = new(1.1f, -0.4f, 0.9f)
        })
        .At(0.74f, Sit with { Hips = new(0f, 0.16f, 0.04f), HipsTurn = new(14f, 0f, 0f), Held = new(0.3f, 0f, 0f) })
        .At(0.88f, Squashed)
        .At(1.05f, Sit with { Head = new(0f, 22f, 0f) })
        .At(1.18f, Sit with { Head = new(0f, -22f, 0f) })
        .At(1.3f, Sit));

    /// <summary>Clip in which the boss crouches and leaps up, out of sight.</summary>
    public AnimationClip LeapAway(string name) => Play(name, 1.2f, new Score<BossPose>()
        .At(0f, Squashed)
        .At(0.22f, Sit with { Hips = new(0f, 0.03f, 0f), Head = new(-16f, 0f, 0f) })
        .At(0.46f, Squashed with { Hips = new(0f, -0.26f, -0.05f), Chest = new(16f, 0f, 0f), Head = new(-26f, 0f, 0f) })
        .At(0.58f, Sit with
        {
            Hips = new(0f, 0.80f, 0f), HipsTurn = new(-8f, 0f, 0f), Chest = new(-10f, 0f, 0f), Head = new(-24f, 0f, 0f),
            Held = new(0.9f, 0f, 0f), LeftFoot = new(0.60f, -0.55f, -0.10f), RightFoot = new(0.60f, -0.55f, -0.10f),
            LeftHand = new(1.05f, -0.75f, 0f), RightHand = new(1.05f, -0.75f, 0f)
        })
        .At(1.1f, Sit with { Hips = new(0f, Above, 0f), Chest = new(-6f, 0f, 0f), Head = new(-16f, 0f, 0f), Held = new(1f, 0f, 0f),
            LeftFoot = new(0.62f, -0.55f, -0.20f), RightFoot = new(0.62f, -0.55f, -0.20f), LeftHand = new(1.05f, -0.75f, 0f),
            RightHand = new(1.05f, -0.75f, 0f) }));

    private AnimationClip Play(string name, float length, Score<BossPose> score) =>
        film.Film(name, length, false, null, time => rig.Show(score.Read(time)));
    private AnimationClip Loop(string name, float length, Func<float, BossPose> pose) =>
        film.Film(name, length, true, null, time => rig.Show(pose(time)));
}
