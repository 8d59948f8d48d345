using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>How the stoker stands, shovels, spins with his shovel held out, and reels.</summary>
internal sealed class StokerMoves(StokerRig rig)
{
    private readonly ClipMaker film = new(rig.Puppet);

    private static StokerPose Standing => new() { LeftArm = new(8f, 14f, 0f), RightArm = new(26f, 16f, 0f) };

    private static StokerPose Swinging => Standing with { LeftArm = new(10f, 84f, 0f), RightArm = new(10f, 88f, 0f),
        Chest = new(8f, 0f, 0f) };

    /// <summary>From one foot to the other, as somebody who has much to do.</summary>
    public AnimationClip Idle() => Loop("Idle", 1.6f, static round =>
    {
        var (sin, cos) = MathF.SinCos(round * MathF.Tau);
        return Standing with
        {
            Hips = new(0.03f * sin, 0f, 0f), Turn = new(0f, 6f * sin, -3f * sin), Chest = new(3f + 3f * cos, 0f, 3f * sin),
            Head = new(0f, -8f * sin, 0f), RightArm = new(26f + 8f * cos, 16f, 0f)
        };
    });

    /// <summary>Four times round, faster and faster, with his arms and the shovel held out.</summary>
    public AnimationClip Spin() => Play("SpinAttack", 1.2f, new Score<StokerPose>()
        .At(0f, Standing).At(0.14f, Swinging with { Turn = new(0f, -50f, 0f), Chest = new(14f, -20f, 0f) })
        .At(0.34f, Swinging with { Turn = new(6f, 130f, 0f) }).At(0.50f, Swinging with { Turn = new(6f, 400f, 0f) })
        .At(0.66f, Swinging with { Turn = new(4f, 690f, 0f) }).At(0.82f, Swinging with { Turn = new(0f, 980f, 6f) })
        .At(1.0f, Swinging with { Turn = new(-4f, 1260f, 8f) }).At(1.2f, Reeling(0f) with { Turn = new(0f, 1440f, 8f) }));

    /// <summary>He doesn't know where up is.</summary>
    public AnimationClip Dizzy() => Loop("Dizzy", 1.6f, static round => Reeling(round));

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
