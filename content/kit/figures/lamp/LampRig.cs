using Engine;

namespace Vimbrel.Content;

/// <summary>The lamp's skeleton: both ends of the pleated body, two wings, and a swinging tassel.</summary>
internal sealed class LampRig
{
    public LampRig()
    {
        Puppet.Bone("Body", "", 0f, 0f, 0f).Bone("Crown", "Body", 0f, 0.15f, 0f).Bone("Foot", "Body", 0f, -0.15f, 0f)
            .Bone("LeftWing", "Crown", -0.12f, -0.02f, -0.04f).Bone("RightWing", "Crown", 0.12f, -0.02f, -0.04f)
            .Bone("Mouth", "Body", 0f, -0.055f, 0f)
            .Bone("Tassel1", "Foot", 0f, -0.02f, 0f).Bone("Tassel2", "Tassel1", 0f, -0.07f, 0f);
        Loose = [new LooseBones(Puppet,
            new Streamer(new Vector3(0f, -0.07f, 0f), new Vector3(0f, -0.09f, 0f)) { Stiffness = 40f, Weight = 5f, Air = 0.004f,
                Flutter = 3f }, "Tassel1", "Tassel2")];
    }

    public Puppet Puppet { get; } = new();
    public LooseBones[] Loose { get; }

    public void Show(in LampPose pose)
    {
        Puppet.Shift("Body", pose.Body);
        // The lamp looks up slightly, so that the camera sees its face from above.
        Puppet.Turn("Body", pose.Turn + new Vector3(-16f, 0f, 0f));
        Puppet.Shift("Crown", new Vector3(0f, pose.Wings.y, 0f));
        Puppet.Shift("Foot", new Vector3(0f, -pose.Wings.y, 0f));
        Puppet.Turn("Crown", pose.Hat);
        Puppet.Turn("LeftWing", new Vector3(0f, 0f, -pose.Wings.x));
        Puppet.Turn("RightWing", new Vector3(0f, 0f, pose.Wings.x));
    }
}
