using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>The lamp's animation clips for flying, hovering and talking.</summary>
internal sealed class LampMoves(LampRig rig)
{
    private readonly ClipMaker film = new(rig.Puppet, rig.Loose);

    private static LampPose Hovering => new() { Wings = new(14f, 0f, 0f) };

    /// <summary>Clip in which the lamp hovers with slow wing beats.</summary>
    public AnimationClip Hover() => Loop("Hover", 1.2f, static round =>
    {
        var (sin, cos) = MathF.SinCos(round * MathF.Tau);
        var flap = MathF.Sin(round * 2f * MathF.Tau);
        return new LampPose
        {
            Body = new(0f, 0.035f * sin, 0f), Turn = new(2f * cos, 0f, 3f * cos), Wings = new(14f + 22f * flap, 0.008f * sin, 0f),
            Hat = new(-3f * cos, 0f, 0f)
        };
    });

    /// <summary>Clip in which the lamp leans into its direction of flight.</summary>
    public AnimationClip Fly() => Loop("Fly", 0.4f, static round =>
    {
        var flap = MathF.Sin(round * MathF.Tau);
        return new LampPose
        {
            Body = new(0f, -0.015f * flap, 0f), Turn = new(24f, 0f, 0f), Wings = new(10f + 42f * flap, 0.012f, 0f), Hat = new(-8f, 0f, 0f)
        };
    });

    /// <summary>Clip in which the lamp talks and moves its whole body.</summary>
    public AnimationClip Talk() => Loop("Talk", 0.9f, static round =>
    {
        var (sin, cos) = MathF.SinCos(round * MathF.Tau);
        return new LampPose
        {
            Body = new(0f, 0.03f * MathF.Abs(sin), 0f), Turn = new(-6f + 5f * cos, 7f * sin, 4f * sin),
            Wings = new(24f + 26f * MathF.Sin(round * 2f * MathF.Tau), 0.016f * MathF.Abs(cos), 0f),
            Hat = new(-10f * MathF.Abs(cos), 0f, 0f)
        };
    });

    /// <summary>Clip in which the lamp looks left and right, and once behind itself.</summary>
    public AnimationClip LookRound() => Play("LookRound", 2.2f, new Score<LampPose>()
        .At(0f, Hovering).At(0.35f, Hovering with { Turn = new(0f, -50f, 6f) })
        .At(0.8f, Hovering with { Turn = new(0f, -55f, 6f), Wings = new(-10f, 0f, 0f) })
        .At(1.2f, Hovering with { Turn = new(-8f, 48f, -6f), Wings = new(30f, 0.01f, 0f) })
        .At(1.7f, Hovering with { Turn = new(6f, 52f, -6f), Wings = new(0f, 0f, 0f) }).At(2.2f, Hovering));

    /// <summary>Clip in which the lamp yawns: its pleated body stretches and folds up again.</summary>
    public AnimationClip Yawn() => Play("Yawn", 2f, new Score<LampPose>()
        .At(0f, Hovering).At(0.3f, Hovering with { Wings = new(-20f, -0.035f, 0f), Turn = new(8f, 0f, 0f) })
        .At(0.9f, Hovering with { Wings = new(60f, 0.08f, 0f), Turn = new(-20f, 0f, 4f), Hat = new(-18f, 0f, 0f) })
        .At(1.3f, Hovering with { Wings = new(55f, 0.075f, 0f), Turn = new(-18f, 0f, -4f), Hat = new(-16f, 0f, 0f) })
        .At(1.6f, Hovering with { Wings = new(-8f, -0.03f, 0f), Turn = new(6f, 0f, 0f) }).At(2f, Hovering));

    private AnimationClip Loop(string name, float length, Func<float, LampPose> pose) =>
        film.Film(name, length, true, null, time => rig.Show(pose(time / length)));
    private AnimationClip Play(string name, float length, Score<LampPose> score) =>
        film.Film(name, length, false, null, time => rig.Show(score.Read(time)));
}
