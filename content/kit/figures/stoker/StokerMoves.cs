using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>The stoker's animation clips for standing, spinning with the shovel, and being dizzy.</summary>
internal sealed class StokerMoves(StokerRig rig)
{
    private readonly ClipMaker film = new(rig.Puppet);

    private static StokerPose Standing => new() { LeftArm = new(8f, 14f, 0f), RightArm = new(26f, 16f, 0f) };

    private static StokerPose Swinging => Standing with { LeftArm = new(10f, 84f, 0f), RightArm = new(10f, 88f, 0f),
        Chest = new(8f, 0f, 0f) };

    /// <summary>Clip in which the stoker shifts restlessly from one foot to the other.</summary>
    public AnimationClip Idle() => Loop("Idle", 1.6f, static round =>
    {
        var (sin, cos) = MathF.SinCos(round * MathF.Tau);
        return Standing with
        {
            Hips = new(0.03f * sin, 0f, 0f), Turn = new(0f, 6f * sin, -3f * sin), Chest = new(3f + 3f * cos, 0f, 3f * sin),
            Head = new(0f, -8f * sin, 0f), RightArm = new(26f + 8f * cos, 16f, 0f)
        };
    });

    /// <summary>Clip in which the stoker spins four times, faster and faster, with the arms and the shovel stretched out.</summary>
    public AnimationClip Spin() => Play("SpinAttack", 1.2f, new Score<StokerPose>()
        .At(0f, Standing).At(0.14f, Swinging with { Turn = new(0f, -50f, 0f), Chest = new(14f, -20f, 0f) })
        .At(0.34f, Swinging with { Turn = new(6f, 130f, 0f) }).At(0.50f, Swinging with { Turn = new(6f, 400f, 0f) })
        .At(0.66f, Swinging with { Turn = new(4f, 690f, 0f) }).At(0.82f, Swinging with { Turn = new(0f, 980f, 6f) })
        .At(1.0f, Swinging with { Turn = new(-4f, 1260f, 8f) }).At(1.2f, Reeling(0f) with { Turn = new(0f, 1440f, 8f) }));

    public AnimationClip Dizzy() => Loop("Dizzy", 1.6f, static round => Reeling(round));

    /// <summary>Clip in which the stoker stands still, takes off his mask, looks up and holds the mask out to the hero.</summary>
    public AnimationClip Unmasks()
    {
        StokerPose tired = Standing with { Chest = new(20f, 0f, 0f), Head = new(18f, 0f, 0f) },
            reaches = Standing with { Chest = new(10f, 0f, 0f), Head = new(12f, 0f, 0f), LeftArm = new(128f, -24f, 0f) },
            gives = Standing with { Chest = new(6f, 0f, 0f), Head = new(-6f, 0f, 0f), LeftArm = new(66f, 10f, 0f) };
        return Play("Unmasks", 8f, new Score<StokerPose>().At(0f, Reeling(0f)).At(0.9f, tired).At(1.6f, tired).At(2.4f, reaches)
            .At(2.8f, reaches).At(3.6f, gives).At(5f, gives with { Head = new(-10f, 0f, 6f) }).At(6.6f, gives).At(7.2f, Standing)
            .At(8f, Sitting(0f)));
    }

    /// <summary>Clip in which the stoker sits and looks at the town.</summary>
    public AnimationClip Sits() => Loop("Sits", 3.2f, static round => Sitting(round));

    private static StokerPose Sitting(float round)
    {
        var (sin, cos) = MathF.SinCos(round * MathF.Tau);
        return new StokerPose
        {
            Hips = new(0f, -0.42f, 0f), Turn = new(0f, 128f, 0f), Chest = new(6f + 1.5f * sin, 0f, 0f), Head = new(-4f, 5f * cos, 0f),
            LeftArm = new(34f, 6f, 0f), RightArm = new(30f, 20f, 0f)
        };
    }

    private static StokerPose Reeling(float round)
    {
        var (sin, cos) = MathF.SinCos(round * MathF.Tau);
        return new StokerPose
        {
            Hips = new(0.10f * sin, 0f, 0.06f * cos), Turn = new(7f * sin, 14f * cos, 8f * cos),
                Chest = new(16f + 6f * sin, 10f * sin, 6f * cos),
            Head = new(14f + 8f * cos, 16f * sin, 12f * sin), LeftArm = new(14f + 14f * sin, 20f + 10f * cos, 0f),
            RightArm = new(-6f + 10f * cos, 18f + 6f * sin, 0f)
        };
    }

    private AnimationClip Loop(string name, float length, Func<float, StokerPose> pose) =>
        film.Film(name, length, true, null, time => rig.Show(pose(time / length)));
    private AnimationClip Play(string name, float length, Score<StokerPose> score) =>
        film.Film(name, length, false, null, time => rig.Show(score.Read(time)));
}
