using Engine;

namespace Vimbrel.Content;

/// <summary>The stoker's skeleton: a long coat, two arms, and a shovel that moves with the right hand.</summary>
internal sealed class StokerRig
{
    public StokerRig()
    {
        Puppet.Bone("Hips", "", 0f, 0.08f, 0f).Bone("Chest", "Hips", 0f, 0.98f, 0f).Bone("Head", "Chest", 0f, 0.40f, 0.02f);
        foreach (var (side, out_) in ((string, float)[])[("Left", -1f), ("Right", 1f)])
            Puppet.Bone(side + "Arm", "Chest", 0.30f * out_, 0.24f, 0f).Bone(side + "Hand", side + "Arm", 0.06f * out_, -0.62f, 0.06f);
    }

    public Puppet Puppet { get; } = new();

    public void Show(in StokerPose pose)
    {
        Puppet.Shift("Hips", pose.Hips);
        Puppet.Turn("Hips", pose.Turn);
        Puppet.Turn("Chest", pose.Chest);
        // The stoker looks up, so that the brim of his hat doesn't hide his eyes.
        Puppet.Turn("Head", pose.Head + new Vector3(-20f, 0f, 0f));
        Puppet.Turn("LeftArm", new Vector3(-pose.LeftArm.x, 0f, -pose.LeftArm.y));
        Puppet.Turn("RightArm", new Vector3(-pose.RightArm.x, 0f, pose.RightArm.y));
    }
}
