using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>The wind-up man's skeleton: a column of pleats that folds up flat, with a head, a hat, two feet and two arms.</summary>
internal sealed class TrainManRig
{
    /// <summary>Height of the body below the hat in metres, unfolded and folded.</summary>
    public const float Tall = 2.7f, Folded = 0.55f;

    public const int Pleats = 8;
    public const float HeadHeight = 1.0f;

    private const float Foot = 0.2f;

    public TrainManRig()
    {
        Puppet.Bone("Hips", "", 0f, Foot, 0f);
        for (var i = 1; i <= Pleats; i++) Puppet.Bone($"Pleat{i}", i == 1 ? "Hips" : $"Pleat{i - 1}", 0f, Pleat(1f), 0f);
        Puppet.Bone("Head", $"Pleat{Pleats}", 0f, 0f, 0f).Bone("Crown", "Head", 0f, HeadHeight, 0f).Bone("Hat", "Crown", 0f, 0f, 0f)
            .Bone("Key", $"Pleat{Pleats / 2}", 0f, 0f, -0.62f);
        foreach (var (side, out_) in ((string, float)[])[("Left", -1f), ("Right", 1f)])
            Puppet.Bone(side + "Foot", "", 0.42f * out_, 0f, 0f).Bone(side + "Arm", "Head", 0.70f * out_, 0f, 0f);
    }

    public Puppet Puppet { get; } = new();

    public void Show(in TrainManPose pose)
    {
        // When the body is folded, the head also sinks into the hat.
        var pleat = Pleat(pose.Stand.y) - Pleat(1f);
        for (var i = 1; i <= Pleats; i++)
        {
            Puppet.Shift($"Pleat{i}", new Vector3(pose.Stand.x / Pleats, pleat, 0f));
            Puppet.Turn($"Pleat{i}", pose.Turn / Pleats);
        }

        Puppet.Shift("Crown", new Vector3(0f, (Math.Clamp(pose.Stand.y * 1.6f, 0f, 1f) - 1f) * (HeadHeight - 0.12f), 0f));
        Puppet.Turn("Hat", pose.Hat);
        Puppet.Shift("LeftFoot", pose.LeftFoot);
        Puppet.Shift("RightFoot", pose.RightFoot);
        Puppet.Turn("LeftArm", new Vector3(-pose.LeftArm.x, 0f, -pose.LeftArm.y));
        Puppet.Turn("RightArm", new Vector3(-pose.RightArm.x, 0f, pose.RightArm.y));
    }

    private static float Pleat(float stand) => (Folded - 0.35f + (Tall - HeadHeight - Foot - Folded + 0.35f) * stand) / Pleats;
}
